/*
 * Makes the text and field styles of the forms from a palette. They are functions because palette
 * and writing direction are read at the time of the call; a result kept from earlier doesn't
 * follow a later change of either.
 */
import { StyleSheet } from 'react-native';
import { noOutline } from '#/design/accessibility';
import { Colors, type LegacyPalette } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import { getWritingDirection } from '#/foundation/texts/layout-direction';

/** Colour of a field's placeholder: paler than what the rider types, and readable on dark grounds too. */
export const placeholderColor = () => inkOn(Colors.colors.BACKGROUND, Colors.colors.GRAY);

export function stylesHeadings({ COLORMODE, GRAY_700, SURFACE_80, WHITE }: LegacyPalette) {
  const writingDirection = getWritingDirection();
  // With `COLORMODE` set, headings and paragraphs are both WHITE; only without it is the paragraph
  // the quieter GRAY_700.
  const color = COLORMODE ? WHITE : SURFACE_80;
  const quiet = COLORMODE ? WHITE : GRAY_700;
  // `as const` keeps 'bold' a literal type, which the style types ask for instead of any string.
  const HeadingONE = { fontSize: 28, fontWeight: 'bold', color } as const;
  return StyleSheet.create({
    HeadingONE,
    HeadingTwo: { fontSize: 22, fontWeight: '500', color },
    HeadingThree: { fontSize: 16, fontWeight: '500', color },
    paragraph: { fontSize: 15, fontWeight: '400', lineHeight: 23, color: quiet, writingDirection },
  });
}

export function stylesForm({ BACKGROUND, BLACK, COLORMODE, GRAY, WHITE }: LegacyPalette) {
  const color = COLORMODE ? WHITE : BLACK;
  const writingDirection = getWritingDirection();
  // Only `inputText` spreads this box; `inputTextNoBorder` sets its own size and drops the
  // outline.
  const field = {
    width: '100%',
    height: 50,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: GRAY,
    borderRadius: 8,
    paddingHorizontal: 14,
  } as const;
  return StyleSheet.create({
    inputText: { ...field, fontWeight: 'bold', color, backgroundColor: BACKGROUND },
    inputTextNoBorder: {
      width: '100%',
      minHeight: 44,
      ...noOutline,
      fontSize: 22,
      fontWeight: '400',
      color,
      writingDirection,
    },
  });
}
