import { ButtonSubmit } from '#/components/legacy';
import { Images } from '#/design/images';
import { strings } from '#/foundation/texts/translations';
import { type PaidByApple, useApplePay } from './apple-pay';
import { MethodRow } from './method-row';

interface ApplePayButtonProps {
  currency?: string;
  price?: number;
  /** The text in Apple's sheet that says what is paid. */
  label: string;
  inProgress?: boolean;
  isDisabled?: boolean;
  customButtonLabel?: string;
  /** Draws a button for the foot of the screen, not a row among the ways to pay. */
  isMain?: boolean;
  /** Apple's sheet says that it is paid as soon as the rider agrees: whatever else is to be asked comes before. */
  confirm?(): Promise<boolean>;
  onApplePayNotEnabled?(): void;
  onPaymentSuccess(paid: PaidByApple): void;
}

export function ApplePayButton({
  inProgress = false,
  isDisabled = false,
  customButtonLabel = strings('Payment.applePay'),
  isMain = false,
  ...wish
}: ApplePayButtonProps) {
  const { isOpen, pay } = useApplePay(wish);
  const isBusy = inProgress || isOpen;
  return isMain ? (
    <ButtonSubmit text={customButtonLabel} call={pay} disabled={isBusy || isDisabled} inProgress={isBusy} />
  ) : (
    <MethodRow
      logo={Images.applePay}
      label={customButtonLabel}
      isDisabled={isDisabled}
      isPaying={isBusy}
      onPress={pay}
    />
  );
}
