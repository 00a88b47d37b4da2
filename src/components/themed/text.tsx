/*
 * Wraps the native Text so that type, size, colour and alignment select a themed style. The four
 * go through a memoized record to stylesFn, and the caller's style is laid over the result.
 */
import { type Ref, useMemo } from 'react';
import { Text as NativeText, type TextProps as NativeTextProps, type TextStyle } from 'react-native';
import { createWithTheme } from '#/design/theming/themed-styles';
import { getTextAlign } from '#/foundation/texts/layout-direction';
import { type ColorToken, resolveInk } from './colors';
import { useThemedStyles } from './theme';

/**
 * Ties the sizes to the type, so that caps with size 5 doesn't compile. Without a type, the
 * paragraph sizes apply.
 */
type Step =
  | { type: 'heading'; size?: 1 | 2 | 3 | 4 | 5 | 6 }
  | { type?: 'paragraph'; size?: 1 | 2 | 3 | 4 | 5 }
  | { type: 'caps'; size?: 1 | 2 | 3 };

export type TextProps = Omit<NativeTextProps, 'role'> &
  Step & { color?: ColorToken; textAlign?: TextStyle['textAlign']; ref?: Ref<NativeText> };

/**
 * The default size 3 serves all three types; for caps it is also the largest.
 */
export function Text({
  type = 'paragraph',
  size = 3,
  color = 'text.950',
  textAlign = getTextAlign(),
  style,
  ...props
}: TextProps) {
  const look = useMemo(() => ({ type, size, color, textAlign }), [type, size, color, textAlign]);
  const { text } = useThemedStyles(stylesFn, look);
  return <NativeText {...props} style={[text, style]} />;
}

interface Look {
  type: 'heading' | 'paragraph' | 'caps';
  size: number;
  color: ColorToken;
  textAlign: TextStyle['textAlign'];
}

/**
 * Colour and alignment follow the typography entry and so override its own.
 */
const stylesFn = createWithTheme(({ typography, colors }, { type, size, color, textAlign }: Look) => ({
  text: {
    ...(typography[type] as Record<number, TextStyle>)[size],
    color: resolveInk(colors, color),
    textAlign,
    ...(type === 'caps' && { textTransform: 'uppercase', letterSpacing: 1 }),
  } satisfies TextStyle,
}));
