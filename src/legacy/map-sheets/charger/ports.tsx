/*
 * Lists a charger's ports, each as a row with a plug icon, the plug's name and power, and a
 * coloured status. The list holds only whether it is expanded; the ports come from its parent, so
 * a refresh can replace them without folding the list. Lookup tables turn the raw status and plug
 * codes into words and icons.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { ScrollView } from 'react-native-gesture-handler';
import { Button, Icon, type IconName, StyleSheet, Text, useStyles } from '#/design';
import { strings } from '#/foundation/texts/translations';
import { Separator } from '../station-info';

export interface Port {
  status?: string;
  /** The port's plugs. There are none where somebody has torn them off. */
  connectors?: { typePretty?: string; power?: string; ocpiType?: string }[];
}

/** What riders read for each state of a port, the same in every language. */
const portStatus: Record<string, string> = {
  VACANT: 'Available',
  OCCUPIED: 'Occupied',
  OUT_OF_ORDER: 'Out of order',
};

const portIcons: Record<string, IconName> = {
  IEC_62196_T1: 'Iec62196T1',
  TESLA_S: 'TeslaS',
  IEC_62196_T2: 'Iec62196T2',
  IEC_62196_T1_COMBO: 'Iec62196T1Combo',
  CHADEMO: 'Chademo',
  IEC_62196_T2_COMBO: 'Iec62196T2Combo',
  GBT_DC: 'GbtDc',
  DOMESTIC_G: 'DomesticG',
};
/**
 * A missing type becomes an empty string, and a code without an entry in the table gets the
 * general icon, so a row has an icon in either case.
 */
const getPortIcon = (type = '') => portIcons[type] ?? 'Electric';

/** The charger's ports: the first one, and all after a tap. */
export function ChargingPorts({ ports }: { ports: Port[] }) {
  const styles = useStyles(sheet);
  const [isExpanded, setExpanded] = useState(false);
  if (!ports.length) return null;
  // Both cases give an array, so the same mapping draws them: of three ports one row shows at
  // first, and three after the tap.
  const shown = isExpanded ? ports : ports.slice(0, 1);
  return (
    <>
      <Separator />
      <ScrollView nestedScrollEnabled style={styles.list}>
        {shown.map((port, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: ports have no name of their own
          <PortRow key={place} port={port} />
        ))}
      </ScrollView>
      {ports.length > 1 && (
        <Button
          title={strings(isExpanded ? 'PointsOfInterest.showLess' : 'PointsOfInterest.showMore')}
          variant="secondary"
          size="small"
          onPress={() => setExpanded(!isExpanded)}
          style={styles.more}
        />
      )}
    </>
  );
}

function PortRow({ port: { status = '', connectors } }: { port: Port }) {
  const styles = useStyles(sheet);
  // A row describes the first plug only. A missing or empty list falls back to an empty object,
  // which leaves the three values undefined. Filtering before the join avoids a stray dash: "Type
  // 2" and "22 kW" give "TYPE 2 – 22 KW", while a plug without power gives just "TYPE 2".
  const { typePretty, power, ocpiType } = connectors?.[0] ?? {};
  return (
    <View style={styles.row}>
      <Icon name={getPortIcon(ocpiType)} size={24} />
      <View style={styles.plug}>
        <Text variant="label.small">{[typePretty, power].filter(Boolean).join(' – ').toUpperCase()}</Text>
        {ocpiType && (
          <Text variant="paragraph.xSmall" color="text.soft">
            {ocpiType.toUpperCase()}
          </Text>
        )}
      </View>
      <Text variant="label.small" color={status === 'VACANT' ? 'state.success.base' : 'state.error.base'}>
        {portStatus[status]}
      </Text>
    </View>
  );
}

/**
 * Without growth the list is as tall as its rows, up to 260, beyond which it scrolls inside the
 * sheet.
 */
const sheet = StyleSheet.create(({ spacing }) => ({
  list: { maxHeight: 260, flexGrow: 0 },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing['3'], minHeight: spacing['14'] },
  plug: { flex: 1 },
  more: { alignSelf: 'center' },
}));
