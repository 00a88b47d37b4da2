/*
 * Turns a palette and a height into one style sheet. Most colours come from the palette passed in,
 * while placeholder colours and the text direction are looked up by helpers as the function runs.
 * Nothing is kept between calls, so a sheet made before a change of palette, direction or height
 * goes on showing the old values until the function is called again.
 */
import { StyleSheet } from 'react-native';
import { noOutline, placeholderColor } from '#/components/forms';
import { customLoginOptionsComponentStyle, customLoginTextColor } from '#/components/legacy/build-look';
import type { LegacyPalette } from '#/design/theming/legacy-palette';
import { getRowDirection, getWritingDirection } from '#/foundation/texts/layout-direction';

/**
 * Headline, content text, form and, unless its override says otherwise, the logo share this
 * distance, which keeps their edges in one line.
 */
const EDGE = 30;

/** Styles of the login options, and of the screens that ask for a number or an address. */
export function loginStyles(colors: LegacyPalette, height: number) {
  const writingDirection = getWritingDirection();
  // Without "as const", 'center' would widen to string, which the style types refuse.
  const inputRow = {
    flexDirection: getRowDirection(),
    alignItems: 'center',
    width: '100%',
    height: 50,
  } as const;
  // Order matters where styles are spread: the values for the logo come last and win over the 50
  // by 50 box and its margins, while the font size and colour of the code input follow noOutline
  // and win over it. The height serves only the label's margin: 800 gives 0.015 * 800 = 12.
  return StyleSheet.create({
    container: { flex: 1, backgroundColor: colors.BACKGROUND },
    imageContainer: { flex: 1, overflow: 'hidden' },
    // The picture's lower part is made for the texts on it, so a low screen cuts it at the top.
    image: { top: 'auto', width: '100%', height: 'auto', minHeight: '100%', aspectRatio: 390 / 560 },
    imageBackground: { flex: 1, justifyContent: 'flex-end', paddingBottom: 24 },
    headline: {
      marginHorizontal: EDGE,
      fontSize: 16,
      fontWeight: '600',
      lineHeight: 22,
      color: customLoginTextColor(colors),
      writingDirection,
    },
    logo: {
      width: 50,
      height: 50,
      marginHorizontal: EDGE,
      marginVertical: 12,
      ...customLoginOptionsComponentStyle().logo,
    },
    contentText: {
      marginHorizontal: EDGE,
      fontSize: 17,
      fontWeight: '500',
      lineHeight: 22,
      color: customLoginTextColor(colors),
      writingDirection,
    },
    form: { padding: EDGE, gap: 30 },
    contentWrapper: { minHeight: 55 },
    loginOptionsInputLabel: {
      marginBottom: 0.015 * height,
      fontSize: 16,
      fontWeight: '500',
      color: colors.COLORMODE ? colors.WHITE : colors.BLACK_100,
      writingDirection,
    },
    loginOptionsInput: inputRow,
    emailOTPText: { fontSize: 18, fontWeight: '400', color: placeholderColor() },
    placeholderPhone: { marginStart: 12, fontSize: 18, fontWeight: '400', color: placeholderColor() },
    emailOTPInputText: {
      width: '100%',
      height: 50,
      ...noOutline,
      fontSize: 18,
      color: colors.COLORMODE ? colors.WHITE : colors.BLACK,
      writingDirection,
    },
    loginOptionsUsageText: { marginVertical: 12, fontSize: 13, lineHeight: 18, writingDirection },
    authButtonsWrapper: { flexDirection: 'row', justifyContent: 'space-between' },
    loginButton: { backgroundColor: colors.WHITE, borderWidth: 1, borderColor: colors.GRAY_900 },
    loginButtonText: { color: colors.BLACK },
    switchTenantLabelContainer: {
      marginHorizontal: 20,
      width: 26,
      height: 26,
      borderRadius: 13,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.WHITE,
    },
    switchTenantLabel: { fontWeight: 'bold', color: colors.BLACK },
    headerRightButton: {
      width: 26,
      height: 26,
      borderRadius: 13,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.COLORMODE ? colors.BACKGROUND : colors.WHITE,
    },
  });
}
