import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { selectPayment } from '#/backend/auth/selectors';
import { stylesHeadings } from '#/components/forms';
import { FormScreen } from '#/components/forms/form-screen';
import { Icon } from '#/components/icon-font';
import { ProgressBar, Text, Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { useBackButton } from '#/components/use-back-button';
import { Colors } from '#/design/theming/legacy-palette';
import { checkSignUpFee } from '#/foundation/actions/auth';
import { ADD_PAYMENT_ROUTE } from '#/foundation/constants';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import { calculateProgressBar } from '#/foundation/state/sign-up-stages';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { tellRedirectFailed, tellSourceAdded } from '#/payment/outcomes';
import { OnboardingTestID } from '../test-ids';

declare module '#/foundation/navigation' {
  interface RouteParams {
    /** The parameters of the link that has led back from the provider's page. */
    SignUpProcessed:
      | { deeplinkPath?: string | true; success?: string | true | null; initialRoute?: unknown }
      | undefined;
  }
}

/**
 * The screen for a payment that the provider has, and the operator doesn't know of yet. Whoever waits here is led
 * on as soon as it does.
 */
export function SignUpProcessed({ route }: { route: RouteOf<'SignUpProcessed'> }) {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const minutesToProcess = useAppSelector((state) => selectPayment(state).asyncPaymentMinutesToProcess);
  const stages = useAppSelector(calculateProgressBar);
  const { deeplinkPath, success } = route.params ?? {};
  const color = ink();

  useBackButton(() => navigation.navigate('SignUpAllPayment'));
  const isAsked = useRef(false);
  useEffect(() => {
    if (isAsked.current) return;
    isAsked.current = true;
    dispatch(checkSignUpFee());
  }, []);
  useEffect(() => {
    if (deeplinkPath !== ADD_PAYMENT_ROUTE || success == null) return;
    if (success === 'true') tellSourceAdded();
    if (success === 'false') tellRedirectFailed();
    navigation.setParams({ success: null });
  }, [deeplinkPath, success]);

  return (
    <FormScreen footer={null}>
      <ProgressBar title={strings('Profile.method')} state={2} length={stages} />
      <View style={styles.message} testID={OnboardingTestID.paymentProcessingStep}>
        <Icon name="info" size={40} color={color} />
        <Title accessibilityRole="header" style={[stylesHeadings(Colors.colors).HeadingTwo, styles.centred]}>
          {strings('Payment.processedTitle')}
        </Title>
        <Text style={[stylesHeadings(Colors.colors).paragraph, styles.centred]}>
          {strings('Payment.processedDesc', { minutesToProcess })}
        </Text>
      </View>
    </FormScreen>
  );
}

export const signUpProcessedNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({
    title: 'Login.signUp',
    back: {
      onPress: () => navigation.navigate('Map'),
      testID: OnboardingTestID.paymentProcessingCloseButton,
    },
  }),
  gestureEnabled: false,
});

const styles = StyleSheet.create({
  message: { alignItems: 'center', gap: 20, marginTop: 40 },
  centred: { textAlign: 'center' },
});
