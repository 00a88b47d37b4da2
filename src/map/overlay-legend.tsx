import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Path, Svg } from 'react-native-svg';
import { StyleSheet, Text, useStyles } from '#/design';
import { stringsWithPrices } from '#/foundation/texts/prices';
import { strings } from '#/foundation/texts/translations';

interface Legend {
  type: string;
  /** Percent. */
  discount?: number;
  value?: number;
  /** The area's own words. */
  description?: string | null;
  currency?: string;
}

/** What a special area on the map means for the rider. */
export function mapOverlayLegend(
  type: Legend['type'],
  discount?: Legend['discount'],
  description?: Legend['description'],
  value?: Legend['value'],
  currency?: Legend['currency'],
) {
  switch (type) {
    case 'mapOverlayProhibited':
      return {
        info: strings('MapOverlay.Prohibited'),
        description: strings('MapOverlay.ProhibitedDescription'),
      };
    case 'mapOverlayDiscount':
      return {
        info: strings('MapOverlay.Discount'),
        description:
          description || strings('MapOverlay.DiscountDescription', { discount: Math.round(discount ?? 0) }),
      };
    case 'mapOverlaySurcharge':
      return {
        info: strings('MapOverlay.Surcharge'),
        description: description || stringsWithPrices('MapOverlay.SurchargeDescription', currency, { value }),
      };
    default:
      return { info: strings('MapOverlay.Warning'), description: strings('MapOverlay.WarningDescription') };
  }
}

const AREA = 'M5 9.5 13.5 2 24 5.5 33 3.5 30.5 17 32.5 26 20 30 11.5 26.5 3 28.5 6 18.5Z';
const OUTLINE = `${AREA} M7.4 10.4 8 18.8 5.9 25.6 11.8 24.4 20.2 27.8 30 24.7 28.5 17 30.5 5.9 24 7.5 14 4.4Z`;

/** A piece of the map in the area's colour. */
export const MapZoneSVG = ({ fillColor, opacity }: { fillColor: string; opacity?: number }) => (
  <Svg width={30} height={30} viewBox="0 0 35 32">
    <Path d={AREA} fill={fillColor} fillOpacity={opacity || 0.22} />
    <Path d={OUTLINE} fill={fillColor} fillOpacity={0.46} fillRule="evenodd" />
  </Svg>
);

interface Props extends Legend {
  titleColor: string;
  opacity?: number;
}

/** Explains the area that the rider has tapped, over the top of the screen. */
export function MapOverlayLegend({
  type,
  discount,
  value,
  description,
  currency,
  titleColor,
  opacity,
}: Props) {
  const styles = useStyles(sheet);
  const { top } = useSafeAreaInsets();
  const legend = mapOverlayLegend(type, discount, description, value, currency);
  return (
    <View style={[styles.panel, { paddingTop: top + 12 }]} accessibilityLiveRegion="polite">
      <View style={styles.icon}>
        <MapZoneSVG fillColor={titleColor} opacity={opacity} />
      </View>
      <View style={styles.text}>
        <Text variant="label.large">{legend.info}</Text>
        <Text variant="paragraph.medium" color="text.sub">
          {legend.description}
        </Text>
      </View>
    </View>
  );
}

const sheet = StyleSheet.create(({ colors, spacing, shadows }) => ({
  panel: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    zIndex: 1000,
    flexDirection: 'row',
    alignItems: 'flex-end',
    paddingBottom: spacing['5'],
    backgroundColor: colors.bg.white,
    ...shadows.raised,
  },
  icon: { width: 65, alignItems: 'center', alignSelf: 'center' },
  text: { flex: 1, gap: spacing['1'], paddingEnd: spacing['5'] },
}));
