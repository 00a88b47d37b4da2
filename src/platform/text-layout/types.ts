import type { TextProps } from 'react-native';

export interface TextLine {
  /** Distance from the top of the text, in points. */
  y: number;
  height: number;
}

export interface TextLayout {
  /** Height of the whole text, with the space around its lines. */
  height: number;
  lines: TextLine[];
}

/**
 * Properties for a text that report how it is laid out, at first and after each change. Height and lines can
 * come one after the other.
 */
export type ObserveTextLayout = (
  report: (layout: Partial<TextLayout>) => void,
) => Pick<TextProps, 'onLayout' | 'onTextLayout'>;
