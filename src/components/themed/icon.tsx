import type { StyleProp, TextStyle } from 'react-native';
import { Icon as Glyph, type IconProps } from '../icon-font';
import { type ColorToken, resolveInk } from './colors';
import { useTheme } from './theme';

/** Sizes of icons in points. */
export enum IconSizes {
  xs = 12,
  sm = 16,
  md = 24,
  lg = 32,
  xl = 40,
  xxl = 60,
  xxxl = 80,
}
export type IconSize = keyof typeof IconSizes;

interface Props extends Pick<IconProps, 'name' | 'mirrors'> {
  size?: IconSize | number;
  color?: ColorToken;
  style?: StyleProp<TextStyle>;
}

export function Icon({ size = 'md', color = 'text.950', style, ...glyph }: Props) {
  const { colors } = useTheme();
  const points = typeof size === 'number' ? size : IconSizes[size];
  // An icon is as high as it is wide, so that a round frame around it is round.
  const square = { lineHeight: points };
  return <Glyph {...glyph} size={points} color={resolveInk(colors, color)} style={[square, style]} />;
}
