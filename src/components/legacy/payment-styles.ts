import { StyleSheet } from 'react-native';
import type { LegacyPalette } from '#/design/theming/legacy-palette';
import { getWritingDirection } from '#/foundation/texts/layout-direction';
import { cardShadow } from './shadows';

/** Styles that the wallet and the lists of payment methods share. */
export function styles(colors: LegacyPalette) {
  const { BACKGROUND, BLACK, BLACK_100, COLORMODE, DANGER, GRAY, SUCCESS, SUCCESS_100, WHITE } = colors;
  const writingDirection = getWritingDirection();
  const ink = COLORMODE ? WHITE : BLACK;

  const row = { flexDirection: 'row', alignItems: 'center' } as const;
  const spread = { ...row, justifyContent: 'space-between' } as const;
  const face = { height: 48, borderRadius: 8, backgroundColor: WHITE, ...cardShadow, shadowColor: BLACK_100 };
  const listed = { ...face, ...spread, paddingStart: 10, paddingEnd: 15 };
  const words = { fontSize: 16, fontWeight: '500', color: BLACK, writingDirection } as const;
  const modalButton = { borderWidth: 1, borderRadius: 8 };
  const modalLabel = { fontSize: 16, fontWeight: '600', textAlign: 'center' } as const;

  return StyleSheet.create({
    // The page and its parts
    payment: { flex: 1, backgroundColor: BACKGROUND },
    container: { flex: 1, paddingHorizontal: 25, backgroundColor: BACKGROUND },
    headerTitle: { fontSize: 18, lineHeight: 22, fontWeight: '700', color: ink },
    backgroundSpace: { height: 20, backgroundColor: BACKGROUND },
    paymentSection: { marginTop: 20 },
    allPaymentSection: { marginTop: 20, marginBottom: 40 },
    paymentTitle: { fontSize: 18, fontWeight: '700', marginBottom: 15, color: ink, writingDirection },
    cardsInfoWrapper: { marginBottom: 20 },
    cardsInfoTitle: { fontSize: 18, fontWeight: '600', color: ink, writingDirection },
    cardsInfoDescription: { fontSize: 14, marginTop: 5, color: GRAY, writingDirection },

    // Methods in a list
    cards: { width: '100%' },
    cardsContainer: { width: '100%', marginBottom: 20 },
    recurringPaymentsContainer: { width: '100%', marginTop: 20 },
    card: { ...listed, marginBottom: 20 },
    cardSignUp: { ...listed, width: '100%', marginBottom: 20, shadowColor: cardShadow.shadowColor },
    cardText: row,
    cardNumber: { fontSize: 14, marginStart: 10, color: BLACK },
    paymentOptionText: words,
    textButton: words,
    walletListButton: { ...listed, marginTop: 20 },
    walletListButtonLeft: { ...row, flexShrink: 1 },
    walletListButtonText: { ...words, marginStart: 10, flexShrink: 1 },
    walletListButtonRightWrapper: row,
    walletListButtonRight: { ...row, marginStart: 10 },
    walletListButtonCount: { fontSize: 16, color: GRAY },

    // Brands
    creditCardBrand: { width: 50, marginTop: -2 },
    amexCardBrand: { width: 40, height: 40, marginTop: -2 },
    creditCardBrandPaypal: { width: 25, height: 25, marginStart: 5 },
    creditCardBrandPaypalMini: { width: 18, height: 18 },
    applePayIcon: { height: 50 },
    paymentOptionLogo: { width: 32, height: 32 },
    idealSofort: { width: 20, height: 25 },
    cardLogo: { width: 20, height: 20 },
    defaultPaymentIcon: { width: 20, height: 20 },

    // The mark of the method that pays unless the rider says otherwise
    containerIndicator: row,
    defaultIndicatorWrapper: { ...row, marginEnd: 10 },
    defaultIndicator: { width: 4, height: 30, borderRadius: 2, backgroundColor: SUCCESS },
    voucherIndicator: { width: 4, height: 30, borderRadius: 2, backgroundColor: SUCCESS },
    icon: { width: 16, height: 16, borderRadius: 8, borderWidth: 1.5, borderColor: SUCCESS_100 },

    // Adding a method
    addPaymentButton: { ...row, marginTop: 20 },
    newButton: { ...face, ...row, justifyContent: 'center', width: '100%', marginVertical: 20 },
    addCardContainer: { ...row, marginVertical: 20 },
    addCardText: { ...words, marginStart: 10 },
    buttonWrapperDisabled: {
      ...face,
      ...row,
      justifyContent: 'center',
      width: '100%',
      backgroundColor: GRAY,
    },

    // The dialog of a PayPal account
    paypalModalContainer: { paddingHorizontal: 25, paddingBottom: 20 },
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
