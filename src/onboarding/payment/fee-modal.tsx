import { useState } from 'react';
import { ModalBottom, ModalElements } from '#/components/legacy';
import { Images } from '#/design/images';
import { APPLEPAY, GOOGLEPAY, PAYPAL } from '#/foundation/constants';
import type { PaymentSource } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { getPriceWithCurrency } from '#/foundation/texts/prices';
import { limitTextLength } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';
import type { PaidByApple } from '#/payment/buying/apple-pay';
import { ApplePayButton } from '#/payment/buying/apple-pay-button';
import { isApplePayCard, PUSH_METHODS } from '#/payment/buying/paying-methods';
import { describeConsent, pickPayer } from './fee-offer';

interface SignUpFeeModalProps {
  isOpen: boolean;
  closeModal(): void;
  /** The fee is the ride pass, not any package. */
  isSignupFeePaymentSourceAsync: boolean;
  /** The payment method that was chosen before. */
  provider?: string;
  price?: number;
  currency?: string;
  /** Buys what is shown. `paid` is what Apple's sheet gave, where that pays. */
  buttonOnPress(paid?: PaidByApple): void;
  inProgress: boolean;
}

function PaymentRow({ provider, card }: { provider?: string; card?: PaymentSource }) {
  const push = PUSH_METHODS.find(({ method }) => method === provider);
  if (push) return <ModalElements.CardIcon icon={Images[push.logo]} text={strings(push.label)} />;
  if (card?.type === PAYPAL) {
    return <ModalElements.CardIcon icon={Images.paypal} text={limitTextLength(card.owner, 35)} />;
  }
  if (card?.type === APPLEPAY) {
    return <ModalElements.CardIcon icon={Images.applePay} text={strings('Payment.applePay')} />;
  }
  if (card?.type === GOOGLEPAY) {
    return <ModalElements.CardIcon icon={Images.googlePay} text={strings('Payment.googlePay')} />;
  }
  return <ModalElements.Card card={card} />;
}

/** The sheet before a new rider pays: the price, and what pays it. */
export function SignUpFeeModal({
  isOpen,
  closeModal,
  isSignupFeePaymentSourceAsync: isSignUp,
  provider,
  price,
  currency,
  buttonOnPress,
  inProgress,
}: SignUpFeeModalProps) {
  const cards = useAppSelector(({ payment }) => payment.creditCards.cards);
  const { pushMethod, card } = pickPayer(provider, cards);
  const consent = describeConsent(pushMethod, card);
  const [hasApplePay, setHasApplePay] = useState(true);
  // The operator can't charge a card of Apple Pay by itself. On other phones it may still try.
  const isPaidByApple = hasApplePay && isApplePayCard(card);
  const label = strings(isSignUp ? 'Payment.buy' : 'Packages.buy');
  return (
    <ModalBottom
      isOpen={isOpen}
      backButtonClose
      closeModal={closeModal}
      hasButton={!isPaidByApple}
      buttonText={label}
      buttonOnPress={() => buttonOnPress()}
      buttonDisabled={inProgress}
      buttonInProgress={inProgress}
    >
      <ModalElements.Header
        headerText={strings(isSignUp ? 'Profile.signUpFee' : 'Packages.package')}
        additionalHeader={getPriceWithCurrency(price, currency)}
      />
      <ModalElements.Separator hasLine />
      <PaymentRow provider={pushMethod} card={card} />
      <ModalElements.Separator hasLine />
      {consent ? <ModalElements.Text isParagraph text={consent} /> : null}
      {isPaidByApple && (
        <ApplePayButton
          isMain
          currency={currency}
          price={price}
          label={strings(isSignUp ? 'Profile.signUpFee' : 'Packages.package')}
          customButtonLabel={label}
          inProgress={inProgress}
          onApplePayNotEnabled={() => setHasApplePay(false)}
          onPaymentSuccess={buttonOnPress}
        />
      )}
    </ModalBottom>
  );
}
