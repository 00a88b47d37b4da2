import type { Ref } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Path, Svg } from 'react-native-svg';
import { IconName } from './icons/paths';
import { useTheme } from './theme-provider';
import { type Color, resolveInk } from './token-paths';
import { spacing } from './tokens/metrics';

export type IconSize = '3' | '4' | '5' | '6' | number;

export interface IconProps {
  name: IconName;
  /** A step of the spacing scale, or points. */
  size?: IconSize;
  color?: Color;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  ref?: Ref<Svg>;
}

export function Icon({ name, size = '6', color = 'icon.strong', style, testID, ref }: IconProps) {
  const theme = useTheme();
  const points = typeof size === 'number' ? size : spacing[size];
  return (
    <Svg
      ref={ref}
      aria-hidden
      testID={testID}
      viewBox="0 0 1000 1000"
      width={points}
      height={points}
      color={resolveInk(theme, color)}
      style={[styles.firm, style]}
    >
      <Path d={IconName[name]} fill="currentColor" />
    </Svg>
  );
}

// An icon keeps its size in a row that is too narrow; the text beside it gives way.
const styles = StyleSheet.create({ firm: { flexShrink: 0 } });
