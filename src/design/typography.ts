/*
 * Creates the app's text styles for one font family, grouped by use. The family is fixed for the
 * whole result, so another font needs another call.
 */
import { FontWeight } from './tokens/metrics';

export interface TypeScaleEntry {
  fontSize: number;
  lineHeight: number;
  /** The font's name; without one the phone's own font draws the text. */
  fontFamily?: string;
  fontWeight: (typeof FontWeight)[keyof typeof FontWeight];
}

export function createTypography(fontFamily?: string) {
  // Takes the weight first and returns a function for the sizes: medium(56, 64) gives font size
  // 56, line height 64 and weight '500'. Without a family the key is still there, holding
  // undefined.
  const write =
    (fontWeight: TypeScaleEntry['fontWeight']) =>
    (fontSize: number, lineHeight: number): TypeScaleEntry => ({
      fontSize,
      lineHeight,
      fontFamily,
      fontWeight,
    });
  const medium = write(FontWeight.medium);
  const normal = write(FontWeight.normal);
  // Labels and paragraphs share their sizes and differ in weight, '500' against '400'.
  return {
    title: {
      h1: medium(56, 64),
      h2: medium(48, 56),
      h3: medium(40, 48),
      h4: medium(32, 40),
      h5: medium(24, 32),
      h6: medium(20, 28),
    },
    label: {
      xLarge: medium(24, 32),
      large: medium(18, 24),
      medium: medium(16, 24),
      small: medium(14, 20),
      xSmall: medium(12, 16),
    },
    paragraph: {
      xLarge: normal(24, 32),
      large: normal(18, 24),
      medium: normal(16, 24),
      small: normal(14, 20),
      xSmall: normal(12, 16),
    },
    subheading: {
      medium: medium(16, 24),
      small: medium(14, 20),
      xSmall: medium(12, 16),
      xxSmall: medium(11, 12),
    },
  };
}
export type Typography = ReturnType<typeof createTypography>;
