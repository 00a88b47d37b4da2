import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { selectPayment } from '#/backend/auth/selectors';
import { ButtonSubmit, ScreenSafeArea, Spinner, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { useBackButton } from '#/components/use-back-button';
import { Colors } from '#/design/theming/legacy-palette';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { ADYEN, APCOPAY, CHECKOUT, GENERIC_REDIRECT, STRIPE } from '#/foundation/constants';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import type { OnboardingStep } from '#/foundation/records';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { getAdyenToken, getApcoPayment, getCheckoutToken } from '../actions';
import type { AddNewCardParams } from '../use-navigate-to-add-new-card';
import { ApcoPayForm } from './apcopay-form';
import { CreditCardForm } from './card-form';
import { toAdyenCard, toCheckoutCard } from './card-info';
import { useRedirectPage } from './redirect-page';
import { StripePaymentSheet } from './stripe-sheet';
import { AddCreditCardTestID } from './test-ids';
import { useAddingCard } from './use-adding-card';
import { WayToPage } from './way-to-page';

declare module '#/foundation/navigation' {
  interface RouteParams {
    AddCreditCard: (AddNewCardParams & { step?: OnboardingStep }) | undefined;
  }
}

/** Screens that riders come from while they are still signing up. */
const SIGN_UP_ROUTES = ['Map', 'SignUpAllPayment'];

/** The screen for a new payment method, with the form or page of the operator's provider. */
export function AddCreditCard({ route }: { route: RouteOf<'AddCreditCard'> }) {
  const { track } = useAnalytics();
  const { routeName = 'Payment', userGroupId } = route.params ?? {};
  const signupContext = SIGN_UP_ROUTES.includes(routeName);
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const provider = useAppSelector((state) => selectPayment(state)?.provider ?? '');
  const isLeaving = useRedirectPage({ provider, isSignUp: signupContext, userGroupId });
  const payer = { userGroupId, signupContext };

  useBackButton(() => navigation.goBack());
  useEffect(() => {
    if (signupContext) track(AnalyticsEvent.SignupStepViewed, { step: 'payment_add' });
  }, []);
  useEffect(() => {
    // The form of Apcopay asks by itself.
    if (provider === GENERIC_REDIRECT) dispatch(getApcoPayment({ userGroupId }));
  }, [provider, userGroupId]);

  const ways: Record<string, () => React.ReactNode> = {
    [STRIPE]: () => <StripePaymentSheet routeName={routeName} userGroupId={userGroupId} />,
    [GENERIC_REDIRECT]: () => <WayToPage userGroupId={userGroupId} />,
    [APCOPAY]: () => <ApcoPayForm userGroupId={userGroupId} />,
    [ADYEN]: () => (
      <AdyenForm
        routeName={routeName}
        call={(...card) => dispatch(getAdyenToken({ cardInfo: toAdyenCard(...card), ...payer }))}
      />
    ),
    [CHECKOUT]: () => (
      <CreditCardForm
        routeName={routeName}
        call={(...card) => dispatch(getCheckoutToken({ cardInfo: toCheckoutCard(...card), ...payer }))}
      />
    ),
  };
  return (
    <ScreenSafeArea
      style={[styles.whole, { backgroundColor: Colors.colors.BACKGROUND }]}
      testID={AddCreditCardTestID.screen}
    >
      {isLeaving ? <Spinner /> : <View style={styles.content}>{(ways[provider] ?? noWay)()}</View>}
    </ScreenSafeArea>
  );
}

/** Says that there is no way to pay: the operator's provider is none that this app knows. */
const noWay = () => (
  <Text style={[styles.text, { color: ink() }]}>{strings('Booking.noPaymentOptions')}</Text>
);

/**
 * The card form for Adyen, which takes its time: the rider needn't wait. The form is kept for a card that was
 * refused.
 */
function AdyenForm({ routeName, call }: Parameters<typeof CreditCardForm>[0]) {
  const [cardSubmited, setCardSubmited] = useState(false);
  const [isAdding, begin] = useAddingCard();
  const isProcessing = cardSubmited && isAdding;
  return (
    <>
      {isProcessing && <Processing />}
      <View style={isProcessing ? styles.hidden : styles.whole}>
        <CreditCardForm
          routeName={routeName}
          call={(...card) => {
            setCardSubmited(true);
            begin();
            call(...card);
          }}
        />
      </View>
    </>
  );
}

function Processing() {
  const navigation = useAppNavigation();
  const text = [styles.text, { color: ink(Colors.colors.GRAY) }];
  return (
    <View style={styles.processing} testID={AddCreditCardTestID.processingView}>
      <Text style={text}>{strings('Balance.addCreditCardInfo')}</Text>
      <Text style={text}>{strings('Balance.addCreditCardAdditionalInfo')}</Text>
      <View style={styles.gap} />
      <ButtonSubmit
        text={strings('Balance.backToMap')}
        call={() => navigation.navigate('Map')}
        buttonCustomStyle={{ backgroundColor: Colors.colors.BLACK }}
      />
    </View>
  );
}

export const addCreditCardNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({
    title: 'Payment.addCreditCard',
    back: { onPress: () => navigation.goBack() },
    close: { onPress: () => navigation.navigate('Map'), testID: AddCreditCardTestID.closeButton },
  }),
  gestureEnabled: false,
});

const styles = StyleSheet.create({
  whole: { flex: 1 },
  hidden: { display: 'none' },
  content: { flex: 1, marginHorizontal: 30 },
  processing: { height: '35%', alignItems: 'center', justifyContent: 'center' },
  text: { fontSize: 16, textAlign: 'center' },
  gap: { height: '10%' },
});
