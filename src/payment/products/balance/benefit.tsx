/*
 * Holds the colours that an operator may set for its products and the ticked lines built with
 * them. A screen reads the colours through `selectProductColors` and passes them down;
 * `productColor` then picks one by key, or the caller's fallback.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { selectAllSettings } from '#/backend/auth/selectors';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { labelOn } from '#/design/tokens/colors';
import { checkIfValueIsHexColor } from '#/foundation/colors';
import type { PACKAGES_MEMBERSHIPS_SCREEN_CUSTOM_COLORS } from '#/foundation/constants';
import type { RootState } from '#/foundation/store';

/** The operator's colours for what it sells. */
export type ProductColors = { [Key in keyof typeof PACKAGES_MEMBERSHIPS_SCREEN_CUSTOM_COLORS]?: unknown };

/**
 * A constant, so that the selector returns the same reference each time; a new object would make
 * `useAppSelector` render again after every store change.
 */
const noColors: ProductColors = {};
/**
 * Dark mode reads a separate setting, whose key ends in '.dark'. If that one is absent the result
 * is empty; the light colours are not used in its place.
 */
export const selectProductColors = (state: RootState): ProductColors =>
  (selectAllSettings(state)[
    `theme.colors.packages.memberships${Colors.colors.COLORMODE ? '.dark' : ''}`
  ] as ProductColors) ?? noColors;

/**
 * The values are untyped settings, so each is checked before it reaches a style.
 */
export const productColor = (colors: ProductColors, key: keyof ProductColors, fallback: string) =>
  checkIfValueIsHexColor(colors[key]) || fallback;

/**
 * The tick takes 0.7 of the circle: 12.6 at the usual size of 18.
 */
export function CheckCircle({ color = Colors.colors.SUCCESS, size = 18 }: { color?: string; size?: number }) {
  return (
    <View style={[styles.circle, { width: size, height: size, backgroundColor: color }]}>
      <Icon name="check" size={size * 0.7} color={labelOn(color, '#ffffff')} />
    </View>
  );
}

interface BenefitBulletPointProps {
  text: ReactNode;
  customThemeColors?: ProductColors;
}

/** One line that speaks for an offer. */
export function BenefitBulletPoint({ text, customThemeColors = {} }: BenefitBulletPointProps) {
  return (
    <View style={styles.point}>
      <CheckCircle color={productColor(customThemeColors, 'BULLET_POINT_ICON', Colors.colors.SUCCESS)} />
      <Text style={[styles.text, { color: ink() }]}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  circle: { borderRadius: 99, alignItems: 'center', justifyContent: 'center' },
  point: { flexDirection: 'row', alignItems: 'flex-start', gap: 10 },
  text: { flex: 1, fontSize: 14, lineHeight: 19 },
});
