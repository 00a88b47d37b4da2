/*
 * Draws the two kinds of search result, stations and addresses, on one shared row. The row lays
 * out the picture, title, distance and whatever its caller puts below or beside them; the two
 * items turn their record into those parts and give the whole record back when pressed. Station
 * rows add badges with the numbers of vehicles and parking spots.
 */
import type { ReactNode } from 'react';
import { TouchableOpacity, View } from 'react-native';
import type { AddressEntry } from '#/backend/queries';
import { Icon, Image, Loader, StyleSheet, Text, useColorScheme, useStyles } from '#/design';
import type { DockingStation } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import {
  type DockingIcon,
  DS_ICONS,
  resolveStationPinTypes,
  useDockingStationPinTypes,
} from '../docking-stations';
import { StationSearchTestID } from './test-ids';

interface RowProps {
  picture: ReactNode;
  title: string;
  /**
   * Longer titles are cut off after this many lines: one for stations, two for addresses.
   */
  titleLines: number;
  /** Kilometres. */
  distance?: number;
  isDisabled?: boolean;
  onPress(): void;
  /** What stands below the title. */
  children?: ReactNode;
  RightElement?: ReactNode;
  testID?: string;
}

/**
 * The distance is left out only when it is null or undefined. A distance of 0 is shown as 0.0, and
 * 1.26 as 1.3.
 */
function Row(props: RowProps) {
  const { picture, title, titleLines, distance, isDisabled, onPress, children, RightElement, testID } = props;
  const styles = useStyles(sheet);
  return (
    <TouchableOpacity
      accessibilityRole="button"
      activeOpacity={0.7}
      disabled={isDisabled}
      onPress={onPress}
      style={styles.row}
      testID={testID}
    >
      <View style={styles.picture}>{picture}</View>
      <View style={styles.texts}>
        <View style={styles.heading}>
          <Text variant="label.medium" numberOfLines={titleLines} style={styles.title}>
            {title}
          </Text>
          {distance != null && (
            <Text variant="paragraph.small" color="text.sub" style={styles.figure}>
              {strings('StationSearch.distanceKm', { distance: distance.toFixed(1) })}
            </Text>
          )}
        </View>
        {children}
      </View>
      {RightElement}
    </TouchableOpacity>
  );
}

interface AddressProps {
  address: AddressEntry;
  onPress(address: AddressEntry): void;
  /** An address is being looked up, be it this one or another. */
  isLoading: boolean;
}

export function AddressResultItem({ address, onPress, isLoading }: AddressProps) {
  // Without the location switched on, the address's distance is withheld from the row, even if the
  // entry has one.
  const hasLocation = useAppSelector(({ map }) => map.isEnabledLocation);
  return (
    <Row
      picture={<Icon name="MapPinFill" size={14} color="icon.strong" />}
      title={address.place_name ?? ''}
      titleLines={2}
      distance={hasLocation ? address.distance : undefined}
      isDisabled={isLoading}
      onPress={() => onPress(address)}
      RightElement={isLoading && <Loader size={20} />}
    />
  );
}

interface StationProps {
  station: DockingStation;
  onPress(station: DockingStation): void;
}

export function StationResultItem({ station, onPress }: StationProps) {
  const styles = useStyles(sheet);
  const { name, info, availability, appIcons, distanceFromLocation } = station;
  // The pin types depend on the station's own icons and on what the hook gives. The vehicle type
  // is used twice, for the large picture and for the vehicles badge, so the two match.
  const { vehiclePinType, parkingPinType } = resolveStationPinTypes(appIcons, useDockingStationPinTypes());
  // The two counts treat a missing value differently. Without availability the row says 0 vehicles
  // but has no parking badge at all; a known count of 0 spots does get its badge.
  const { totalAvailableVehiclesCount: vehicles = 0, totalAvailableParkingCount: spots } = availability ?? {};
  return (
    <Row
      picture={<StationIcon name={vehiclePinType} size={26} />}
      title={name}
      titleLines={1}
      distance={distanceFromLocation as number | undefined}
      onPress={() => onPress(station)}
      testID={StationSearchTestID.stationRow}
    >
      <Text variant="paragraph.small" color="text.sub" numberOfLines={1}>
        {info?.address ?? ''}
      </Text>
      <View style={styles.badges}>
        <Badge icon={vehiclePinType} text={strings('StationSearch.vehiclesCount', { count: vehicles })} />
        {spots != null && (
          <Badge icon={parkingPinType} text={strings('StationSearch.spotsCount', { count: spots })} />
        )}
      </View>
    </Row>
  );
}

/**
 * The figures have a fixed width, so numbers in rows below each other line up.
 */
function Badge({ icon, text }: { icon: DockingIcon; text: string }) {
  const styles = useStyles(sheet);
  return (
    <View style={styles.badge}>
      <StationIcon name={icon} size={16} />
      <Text variant="label.small" style={styles.figure}>
        {text}
      </Text>
    </View>
  );
}

function StationIcon({ name, size }: { name: DockingIcon; size: number }) {
  // The ink is the opposite of the colour scheme: light icons on a dark screen, dark ones
  // otherwise, also when no scheme is known.
  const ink = useColorScheme() === 'dark' ? 'light' : 'dark';
  return (
    <Image
      source={DS_ICONS[name][ink]}
      resizeMode="contain"
      showLoader={false}
      style={{ width: size, height: size }}
    />
  );
}

/**
 * Width and height of the round area behind the picture. The icons inside are smaller, 26 for a
 * station and 14 for an address, and are centred in it.
 */
const PICTURE = 48;

/**
 * The texts and the title both take the space that is left, which pushes the distance and the
 * right element to the end of the row. Badges wrap onto a further line when they don't fit.
 */
const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing['3'] },
  picture: {
    width: PICTURE,
    height: PICTURE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: borderRadius.round,
    backgroundColor: colors.bg.soft,
  },
  texts: { flex: 1, gap: spacing['0.5'] },
  heading: { flexDirection: 'row', alignItems: 'baseline', gap: spacing['2'] },
  title: { flex: 1 },
  figure: { fontVariant: ['tabular-nums'] },
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing['2'], marginTop: spacing['1'] },
  badge: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing['1'],
    paddingVertical: spacing['0.5'],
    paddingHorizontal: spacing['2'],
    borderRadius: borderRadius.round,
    backgroundColor: colors.bg.soft,
  },
}));
