import { useIsFocused } from '@react-navigation/native';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  selectClosestBranch,
  selectPackageSettings,
  selectPayment,
  selectPaymentState,
  selectSignupFeePaymentSources,
} from '#/backend/auth/selectors';
import { stylesForm, stylesHeadings } from '#/components/forms';
import { FormScreen } from '#/components/forms/form-screen';
import { Icon } from '#/components/icon-font';
import { ButtonSubmit, Input, ProgressBar, Text, Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { useMovingOn } from '#/components/moving-on';
import { useBackButton } from '#/components/use-back-button';
import { Colors } from '#/design/theming/legacy-palette';
import { redirection } from '#/foundation/actions/auth';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { END_ASYNC_PAYMENT, IDEAL, PUSH_INITIATED } from '#/foundation/constants';
import { now } from '#/foundation/dates/clock';
import { readStoredTime } from '#/foundation/dates/stored-time';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import type { OnboardingStep, ProductPackage } from '#/foundation/records';
import { calculateProgressBar } from '#/foundation/state/sign-up-stages';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { getPriceWithCurrency } from '#/foundation/texts/prices';
import { strings } from '#/foundation/texts/translations';
import { getCreditCards, postAsyncPayment } from '#/payment/actions';
import type { PaidByApple } from '#/payment/buying/apple-pay';
import { productColor, selectProductColors } from '#/payment/products/balance/benefit';
import { PackagesView } from '#/payment/products/balance/packages-view';
import { buyPackage, getPackages, selectPackages } from '#/payment/products/packages';
import { selectIsCardAwaited, selectLacksCard, selectMissesCards } from '#/payment/state';
import { subscribeAppState } from '#/platform/app-state';
import { OnboardingTestID } from '../test-ids';
import { SignUpFeeModal } from './fee-modal';
import { findFeeOffer, isPushMethod } from './fee-offer';

declare module '#/foundation/navigation' {
  interface RouteParams {
    SignUpFee: { step?: OnboardingStep; payment?: string } | undefined;
  }
}

/** Whether a bank has been asked to pay. It may still do so, and paying again would pay twice. */
function useIsBankPaying() {
  const isInitiated = useAppSelector(selectPaymentState) === PUSH_INITIATED;
  const [isWaiting, setIsWaiting] = useState(isInitiated);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    let isWanted = true;
    const look = async () => {
      const left = (await readStoredTime(END_ASYNC_PAYMENT)) - now();
      if (!isWanted) return;
      setIsWaiting(isInitiated && left > 0);
      if (isInitiated && left > 0) timer = setTimeout(() => setIsWaiting(false), left);
    };
    look();
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [isInitiated]);
  return isWaiting;
}

/** The screen where a new rider pays the sign-up fee. Some operators let riders begin with a ride pass. */
export function SignUpFee({ route }: { route: RouteOf<'SignUpFee'> }) {
  const { payment } = route.params ?? {};
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  const packages = useAppSelector(selectPackages);
  const paymentSources = useAppSelector(selectSignupFeePaymentSources);
  const colors = useAppSelector(selectProductColors);
  const { packagesBranchId, signupPromotion } = useAppSelector(selectPackageSettings);
  const branch = useAppSelector(selectClosestBranch);
  const stages = useAppSelector(calculateProgressBar);
  const isPaying = useAppSelector(
    (state) => state.packages.buyPackage.inProgress || state.payment.postAsyncPayment.inProgress,
  );
  const isBankPaying = useIsBankPaying();
  const isFocused = useIsFocused();
  const { obligatory: isCardObligatory } = useAppSelector(selectPayment);
  const lacksCard = useAppSelector(selectLacksCard) && !isPushMethod(payment);
  const missesCards = useAppSelector(selectMissesCards) && !isPushMethod(payment);
  const isCardAwaited = useAppSelector(selectIsCardAwaited) && !isPushMethod(payment);
  const [isMovingOn, moveOn] = useMovingOn();
  const [selected, setSelected] = useState<ProductPackage>();
  const [isOpen, setIsOpen] = useState(false);
  const { isSignUp, hasFees, offered, product, price } = findFeeOffer({
    payment,
    packages,
    paymentSources,
    selected,
  });
  const inProgress = isPaying || isMovingOn || isCardAwaited;
  const closeSheet = () => setIsOpen(false);

  useBackButton(() => navigation.navigate('Map'));
  useEffect(() => {
    track(AnalyticsEvent.SignupStepViewed, { step: 'payment_signup_fee' });
    dispatch(getCreditCards());
    dispatch(getPackages());
  }, []);
  // When the rider is back from a bank without a link, the operator is asked: it knows whether the fee is paid,
  // and leads on if it is. Whoever has only looked at another app goes on reading.
  const wasBankAsked = useRef(false);
  wasBankAsked.current ||= isBankPaying;
  useEffect(
    () =>
      subscribeAppState((state) => {
        if (state !== 'active' || !wasBankAsked.current || !navigation.isFocused()) return;
        dispatch(redirection());
        moveOn();
      }),
    [],
  );

  const press = () => {
    if (!product) return;
    if (payment === IDEAL) navigation.navigate('Ideal', { code: product.code });
    // A new payment method leads back here, since the fee is still open.
    else if (lacksCard && isCardObligatory) navigation.navigate('AddCreditCard', { routeName: 'Map' });
    else if (lacksCard) navigation.navigate('SignUpAllPayment');
    // Riders must read what pays before they agree.
    else if (missesCards) dispatch(getCreditCards());
    else setIsOpen(true);
  };
  const buy = (paid?: PaidByApple) => {
    if (!product || inProgress) return;
    const packageCode = product.code;
    if (isPushMethod(payment)) {
      wasBankAsked.current = true;
      const purchase = { branch: branch?.id ?? packagesBranchId, packageCode, pushMethod: payment };
      dispatch(postAsyncPayment({ ...purchase, closeDialog: closeSheet }));
    } else {
      const packageToBuy = { branchId: packagesBranchId, packageCode, ...paid };
      dispatch(buyPackage({ packageToBuy, onSuccessCallback: closeSheet }));
    }
  };

  const { ACTIVE_BUTTON, GRAY } = Colors.colors;
  const face = productColor(colors, 'BUY_PACKAGE_BUTTON', ACTIVE_BUTTON);
  const isShut = isBankPaying || !product;
  return (
    <FormScreen
      footer={
        <ButtonSubmit
          text={
            isSignUp
              ? strings('Profile.signUpFeeBuy')
              : strings('Balance.added') + getPriceWithCurrency(product?.value, product?.currency, 2)
          }
          call={press}
          disabled={inProgress || isShut}
          inProgress={inProgress}
          buttonCustomStyle={{ backgroundColor: inProgress || isShut ? GRAY : face }}
          buttonCustomContainerStyle={styles.buy}
        />
      }
    >
      <ProgressBar title={strings('Profile.method')} state={2} length={stages} />
      {isSignUp && <Welcome isBankPaying={isBankPaying} />}
      {offered.length > 1 && (
        <PackagesView
          selectedPackage={product}
          setPackage={setSelected}
          isSignUp={isSignUp}
          customThemeColors={colors}
        />
      )}
      {signupPromotion && hasFees && (
        <Input
          editable={false}
          press={() => navigation.navigate('SignUpPromotion', { payment })}
          placeholder={strings('Profile.promoCode')}
          placeholderTextColor={ink(GRAY)}
          style={stylesForm(Colors.colors).inputText}
        />
      )}
      <SignUpFeeModal
        // It would cover the screens to which a refused purchase leads.
        isOpen={isOpen && isFocused}
        closeModal={closeSheet}
        isSignupFeePaymentSourceAsync={isSignUp}
        provider={payment}
        price={price}
        currency={product?.currency}
        buttonOnPress={buy}
        inProgress={inProgress}
      />
    </FormScreen>
  );
}

function Welcome({ isBankPaying }: { isBankPaying: boolean }) {
  const { HeadingTwo, paragraph } = stylesHeadings(Colors.colors);
  return (
    <View style={styles.welcome}>
      <Icon name="driving-license" size={42} color={ink()} />
      <Title accessibilityRole="header" style={[HeadingTwo, styles.centred]}>
        {strings('Profile.signUpFeeTitle')}
      </Title>
      <Text style={[paragraph, styles.centred]}>
        {strings(isBankPaying ? 'Profile.signUpInitiated' : 'Profile.signUpFeeText')}
      </Text>
    </View>
  );
}

export const signUpFeeNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({
    title: 'Login.signUp',
    back: { onPress: () => navigation.navigate('Map'), testID: OnboardingTestID.closeButton },
  }),
  gestureEnabled: false,
});

const styles = StyleSheet.create({
  welcome: { alignItems: 'center', gap: 16, marginBottom: 32 },
  centred: { textAlign: 'center' },
  buy: { marginHorizontal: 30, marginBottom: 24 },
});
