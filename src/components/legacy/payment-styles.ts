/*
 * Builds a style sheet from a palette and the current writing direction. Both are read at the time
 * of the call, so a caller sees a change of either only after calling again. A few shared objects
 * are spread into many entries, and a change to one of them reaches each entry that uses it.
 */
import { StyleSheet } from 'react-native';
import type { LegacyPalette } from '#/design/theming/legacy-palette';
import { getWritingDirection } from '#/foundation/texts/layout-direction';
import { cardShadow } from './shadows';

/** Styles that the wallet and the lists of payment methods share. */
export function styles(colors: LegacyPalette) {
  const { BACKGROUND, BLACK, BLACK_100, COLORMODE, DANGER, GRAY, SUCCESS_100, WHITE } = colors;
  const writingDirection = getWritingDirection();
  // For text that stands on the page itself. Text on a `face` uses `BLACK` instead, because the
  // face is `WHITE` in either mode.
  const ink = COLORMODE ? WHITE : BLACK;

  // `as const` keeps 'row' and 'center' as literal types; widened to `string`, they would not fit
  // the style types.
  const row = { flexDirection: 'row', alignItems: 'center' } as const;
  const spread = { ...row, justifyContent: 'space-between' } as const;
  // `shadowColor` must follow the spread to replace the one in `cardShadow`. `cardSignUp` puts
  // that one back in the same way.
  const face = { height: 48, borderRadius: 8, backgroundColor: WHITE, ...cardShadow, shadowColor: BLACK_100 };
  // Entries built on this add their own values after the spread, where the later value wins.
  const listed = { ...face, ...spread, paddingStart: 10, paddingEnd: 15 };
  const words = { fontSize: 16, fontWeight: '500', color: BLACK, writingDirection } as const;
  const modalButton = { borderWidth: 1, borderRadius: 8 };
  const modalLabel = { fontSize: 16, fontWeight: '600', textAlign: 'center' } as const;

  // Each call creates a new sheet, so entries from two calls are equal in content but not the same
  // objects. `CreditCardIcon` calls this whenever it draws a picture.
  return StyleSheet.create({
    // The page and its parts
    payment: { flex: 1, backgroundColor: BACKGROUND },
    headerTitle: { fontSize: 18, lineHeight: 22, fontWeight: '700', color: ink },
    cardsInfoTitle: { fontSize: 18, fontWeight: '600', color: ink, writingDirection },
    cardsInfoDescription: { fontSize: 14, marginTop: 5, color: GRAY, writingDirection },

    // Methods in a list
    cards: { width: '100%' },
    card: { ...listed, marginBottom: 20 },
    cardSignUp: { ...listed, width: '100%', marginBottom: 20, shadowColor: cardShadow.shadowColor },
    cardText: row,
    paymentOptionText: words,
    walletListButton: { ...listed, marginTop: 20 },
    walletListButtonLeft: { ...row, flexShrink: 1 },
    walletListButtonText: { ...words, marginStart: 10, flexShrink: 1 },
    walletListButtonRight: { ...row, marginStart: 10 },
    walletListButtonCount: { fontSize: 16, color: GRAY },

    // Brands
    creditCardBrand: { width: 50, marginTop: -2 },
    amexCardBrand: { width: 40, height: 40, marginTop: -2 },
    creditCardBrandPaypal: { width: 25, height: 25, marginStart: 5 },

    // The mark of the method that pays unless the rider says otherwise
    icon: { width: 16, height: 16, borderRadius: 8, borderWidth: 1.5, borderColor: SUCCESS_100 },

    // The dialog of a PayPal account
    paypalModalHeader: row,
    paypalModalImage: { width: 25, height: 25, marginEnd: 10 },
    paypalModalText: { fontSize: 18, fontWeight: '700', color: ink, writingDirection },
    paypalOwnerText: { fontSize: 14, marginTop: 10, color: ink, writingDirection },
    paypalModalButtons: { ...spread, marginTop: 40 },
    paypalModalButton: { width: '48%', height: 50, alignItems: 'center', justifyContent: 'center' },
    paypalModalRemove: { ...modalButton, borderColor: DANGER },
    paypalModalDefault: { ...modalButton, borderColor: BLACK, backgroundColor: BLACK },
    paypalModalRemoveText: { ...modalLabel, color: DANGER },
    paypalModalDefaultText: { ...modalLabel, color: WHITE },
  });
}
