import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { selectClosestBranch, selectNavigation, selectPayment } from '#/backend/auth/selectors';
import { FormScreen } from '#/components/forms/form-screen';
import { ProgressBar } from '#/components/legacy';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { useBackButton } from '#/components/use-back-button';
import { Images } from '#/design/images';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation } from '#/foundation/navigation';
import type { OnboardingStep } from '#/foundation/records';
import { calculateProgressBar } from '#/foundation/state/sign-up-stages';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { addApplePay, openPaypal } from '#/payment/actions';
import { ApplePayButton } from '#/payment/buying/apple-pay-button';
import { MethodRow } from '#/payment/buying/method-row';
import { PUSH_METHODS } from '#/payment/buying/paying-methods';
import { PaymentMethodsTestID } from '#/payment/buying/payment-method-list';
import { getPackages } from '#/payment/products/packages';
import { OnboardingTestID } from '../test-ids';

declare module '#/foundation/navigation' {
  interface RouteParams {
    SignUpAllPayment: { step?: OnboardingStep } | undefined;
  }
}

/** How a new rider wants to pay, among what the operator takes. */
export function SignUpAllPayment() {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  const payment = useAppSelector(selectPayment);
  const takesCards = useAppSelector((state) => selectNavigation(state).wallet);
  const currency = useAppSelector((state) => selectClosestBranch(state)?.currency);
  const [hasApplePay, setHasApplePay] = useState(true);
  const stages = useAppSelector(calculateProgressBar);

  useBackButton(() => navigation.navigate('Map'));
  useEffect(() => {
    track(AnalyticsEvent.SignupStepViewed, { step: 'payment_signup_fee' });
    // The sign-up fee is one of the packages.
    dispatch(getPackages());
  }, []);

  return (
    <FormScreen footer={null}>
      <ProgressBar title={strings('Profile.method')} state={2} length={stages} />
      <View testID={OnboardingTestID.paymentStep}>
        {takesCards && (
          <MethodRow
            label={strings('Payment.creditCard')}
            onPress={() => navigation.navigate('AddCreditCard', { routeName: 'SignUpAllPayment' })}
            testID={PaymentMethodsTestID.creditCardRow}
          />
        )}
        {payment.applePay && hasApplePay && currency && (
          <ApplePayButton
            currency={currency}
            price={0}
            label={strings('Payment.addApplePay')}
            customButtonLabel={strings('Payment.addApplePay')}
            onApplePayNotEnabled={() => setHasApplePay(false)}
            onPaymentSuccess={({ token }) => dispatch(addApplePay({ token, signupContext: true }))}
          />
        )}
        {payment.paypal && (
          <MethodRow
            logo={Images.paypal}
            label={strings('Payment.payPal')}
            onPress={() => dispatch(openPaypal({}))}
          />
        )}
        {PUSH_METHODS.filter(({ setting }) => payment[setting]).map(({ method, logo, label }) => (
          <MethodRow
            key={method}
            logo={Images[logo]}
            label={strings(label)}
            onPress={() => navigation.navigate('SignUpFee', { payment: method })}
          />
        ))}
      </View>
    </FormScreen>
  );
}

export const signUpAllPaymentNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({
    title: 'Login.signUp',
    back: { onPress: () => navigation.navigate('Map'), testID: OnboardingTestID.closeButton },
  }),
  gestureEnabled: false,
});
