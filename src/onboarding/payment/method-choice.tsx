import { type ReactNode, useEffect } from 'react';
import { Image, StyleSheet, TouchableOpacity, View } from 'react-native';
import { selectNavigation, selectPayment } from '#/backend/auth/selectors';
import { authHeader, type ScreenProps } from '#/components/forms/form-header';
import { FormScreen } from '#/components/forms/form-screen';
import { Icon } from '#/components/icon-font';
import { ProgressBar, Text } from '#/components/legacy';
import { brandInk } from '#/components/legacy/ink';
import { styles as paymentStyles } from '#/components/legacy/payment-styles';
import { useBackButton } from '#/components/use-back-button';
import { Images } from '#/design/images';
import { Colors } from '#/design/theming/legacy-palette';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { isRtlSet } from '#/foundation/layout-direction';
import { useAppNavigation } from '#/foundation/navigation';
import type { OnboardingStep } from '#/foundation/records';
import { calculateProgressBar } from '#/foundation/sign-up-stages';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/translations';
import { openPaypal } from '#/payment/actions';
import { getPackages } from '#/payment/products/packages';
import { PUSH_METHODS } from '#/payment/products/paying-methods';
import { PaymentMethodsTestID } from '#/payment/products/payment-method-list';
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
  const stages = useAppSelector(calculateProgressBar);

  useBackButton(() => navigation.navigate('Map'));
  useEffect(() => {
    track(AnalyticsEvent.SignupStepViewed, { step: 'payment_signup_fee' });
    // The sign-up fee is one of them.
    dispatch(getPackages());
  }, []);

  return (
    <FormScreen footer={null}>
      <ProgressBar title={strings('Profile.method')} state={2} length={stages} />
      <View testID={OnboardingTestID.paymentStep}>
        {takesCards && (
          <Method
            picture={<Icon name="credit-card" size={20} color={Colors.colors.BLACK} />}
            label={strings('Payment.creditCard')}
            onPress={() => navigation.navigate('AddCreditCard', { routeName: 'SignUpAllPayment' })}
            testID={PaymentMethodsTestID.creditCardRow}
          />
        )}
        {payment.paypal && (
          <Method
            picture={<Image source={Images.paypal} resizeMode="contain" style={styles.logo} />}
            label={strings('Payment.payPal')}
            onPress={() => dispatch(openPaypal({}))}
          />
        )}
        {PUSH_METHODS.filter(({ setting }) => payment[setting]).map(({ method, logo, label }) => (
          <Method
            key={method}
            picture={<Image source={Images[logo]} resizeMode="contain" style={styles.logo} />}
            label={strings(label)}
            onPress={() => navigation.navigate('SignUpFee', { payment: method })}
          />
        ))}
      </View>
    </FormScreen>
  );
}

interface MethodProps {
  picture: ReactNode;
  label: string;
  onPress(): void;
  testID?: string;
}

function Method({ picture, label, onPress, testID }: MethodProps) {
  const { cardSignUp, cardText, paymentOptionText } = paymentStyles(Colors.colors);
  return (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      style={cardSignUp}
      testID={testID}
    >
      <View style={[cardText, styles.start]}>
        <View style={styles.picture}>{picture}</View>
        <Text style={[paymentOptionText, styles.label]}>{label}</Text>
      </View>
      <Icon name={isRtlSet() ? 'left-arrow' : 'right-arrow'} size={20} color={brandInk()} />
    </TouchableOpacity>
  );
}

export const signUpAllPaymentNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...authHeader({
    title: 'Login.signUp',
    back: { onPress: () => navigation.navigate('Map'), testID: OnboardingTestID.closeButton },
  }),
  gestureEnabled: false,
});

const styles = StyleSheet.create({
  start: { flexShrink: 1, gap: 12 },
  picture: { width: 28, alignItems: 'center' },
  logo: { width: 28, height: 24 },
  label: { flexShrink: 1 },
});
