/*
 * Builds the style sheet for entering a code from the palette it is given. Each call reads the
 * writing direction and creates a new sheet, so a change of colours or language direction shows at
 * the next call. Texts follow that direction, except the recipient, which stays left to right
 * because phone numbers and email addresses are read that way.
 */
import { StyleSheet } from 'react-native';
import type { LegacyPalette } from '#/design/theming/legacy-palette';
import { getWritingDirection } from '#/foundation/texts/layout-direction';

/** Styles of the screens on which a code is entered, that of the business accounts included. */
export function styles({ ACTIVE, BACKGROUND, BLACK, COLORMODE, GRAY, GRAY_700, WHITE }: LegacyPalette) {
  const writingDirection = getWritingDirection();
  // COLORMODE picks white for the main text and GRAY for the lesser one; without it they are black
  // and GRAY_700.
  const color = COLORMODE ? WHITE : BLACK;
  const quiet = COLORMODE ? GRAY : GRAY_700;
  return StyleSheet.create({
    container: { flex: 1, backgroundColor: BACKGROUND },
    codeContainer: { alignItems: 'center' },
    recipient: { marginBottom: 8, fontSize: 22, fontWeight: '700', color, writingDirection: 'ltr' },
    title: { fontSize: 16, fontWeight: '500', color, textAlign: 'center', writingDirection },
    codeWrapper: { gap: 14, marginVertical: 24 },
    cellWrapper: {
      width: 40,
      height: 50,
      alignItems: 'center',
      justifyContent: 'center',
      borderBottomWidth: 2,
      borderBottomColor: GRAY,
    },
    codeInput: { fontSize: 28, color },
    isFocused: { color: ACTIVE, borderBottomColor: ACTIVE },
    description: { fontSize: 14, color: quiet, textAlign: 'center', writingDirection },
    resendContainer: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 44, marginTop: 12 },
    resendText: { fontSize: 16, fontWeight: '600', writingDirection },
    resendTimerContainer: { width: '100%' },
    resendDescription: { fontSize: 13, color: quiet, textAlign: 'center', writingDirection },
    businessCodeDesc: { fontSize: 14, lineHeight: 20, color: quiet, writingDirection },
  });
}
