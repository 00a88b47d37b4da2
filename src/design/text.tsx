import type { Ref } from 'react';
import {
  Text as NativeText,
  type TextProps as NativeTextProps,
  type TextStyle,
  useWindowDimensions,
} from 'react-native';
import { getTextAlign } from '#/foundation/texts/layout-direction';
import { useTheme } from './theme-provider';
import {
  type Color,
  resolveFontWeight,
  resolveInk,
  resolveTextVariant,
  type TextVariant,
  type WeightName,
} from './token-paths';

export interface TextProps extends NativeTextProps {
  variant?: TextVariant;
  color?: Color;
  fontWeight?: WeightName;
  textAlign?: TextStyle['textAlign'];
  ref?: Ref<NativeText>;
}

export function Text({
  variant = 'paragraph.medium',
  color = 'text.strong',
  fontWeight,
  textAlign = getTextAlign(),
  style,
  ...props
}: TextProps) {
  const theme = useTheme();
  return (
    <NativeText
      {...props}
      style={[
        resolveTextVariant(theme, variant),
        { color: resolveInk(theme, color), textAlign },
        fontWeight && { fontWeight: resolveFontWeight(fontWeight) },
        style,
      ]}
    />
  );
}

const LEAST_PADDING = 8;

/** The height of a control with one line of text: more than drawn when the phone is set to large text. */
export function useControlHeight(height: number, lineHeight: number) {
  const { fontScale } = useWindowDimensions();
  return Math.max(height, Math.ceil(lineHeight * fontScale) + LEAST_PADDING);
}
