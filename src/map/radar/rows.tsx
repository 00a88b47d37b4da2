import type { Dayjs } from 'dayjs';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import {
  getContrastingTextColor,
  Icon,
  type IconProps,
  StyleSheet,
  Text,
  useStyles,
  useTheme,
} from '#/design';
import { MAXIMUM_RADAR_RADIUS } from '#/foundation/constants';
import { strings } from '#/foundation/texts/translations';
import { Slider } from '#/platform/slider';

interface RowProps {
  icon: IconProps['name'];
  /** The colour of the icon's tile; a quiet one by default. */
  color?: string;
  children: ReactNode;
  testID?: string;
}

export function RadarRow({ icon, color, children, testID }: RowProps) {
  const styles = useStyles(sheet);
  return (
    <View style={styles.row} testID={testID}>
      <View style={[styles.tile, color !== undefined && { backgroundColor: color }]}>
        <Icon name={icon} size={28} color={color ? getContrastingTextColor(color) : 'icon.strong'} />
      </View>
      <View style={styles.content}>{children}</View>
    </View>
  );
}

export const RadarLabel = ({ children }: { children: string }) => (
  <Text variant="label.xSmall" color="text.sub">
    {children.toLocaleUpperCase()}
  </Text>
);

export const formatRadarTime = (date: Dayjs) => date.format(strings('Radar.timePickerDateFormat') || 'lll');

interface RadiusProps {
  /** Metres. */
  radius: number;
  radiusColor: string;
  onUpdateRadius(radius: number): void;
}

export function RadarRadiusPicker({ radius, radiusColor, onUpdateRadius }: RadiusProps) {
  const { colors } = useTheme();
  return (
    <RadarRow icon="Radar" color={radiusColor}>
      <RadarLabel>{strings('Radar.radius')}</RadarLabel>
      <Text variant="label.medium">{`${radius} m`}</Text>
      <Slider
        value={radius}
        minimum={1}
        maximum={MAXIMUM_RADAR_RADIUS}
        color={radiusColor}
        restColor={colors.stroke.soft}
        onChange={(value) => onUpdateRadius(Math.round(value))}
        accessibilityLabel={strings('Radar.radius')}
      />
    </RadarRow>
  );
}

const TILE = 60;

const sheet = StyleSheet.create(({ colors, spacing }) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing['4'], minHeight: TILE },
  tile: {
    width: TILE,
    height: TILE,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.bg.soft,
  },
  content: { flex: 1 },
}));
