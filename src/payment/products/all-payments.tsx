/*
 * Lets the rider pay for a package with the stored card or with one of the bank methods that the
 * operator has switched on. The package comes in through the route, and the card, branch and
 * settings come from the store. Pressing a row only asks for confirmation; a yes remembers the row
 * and dispatches either `buyPackage` or `postAsyncPayment`. The progress flags in the store then
 * lock all rows and put a spinner on the remembered one.
 */
import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { type ReactNode, useEffect, useState } from 'react';
import { Image, ScrollView, StyleSheet, TouchableOpacity, View } from 'react-native';
import {
  selectClosestBranch,
  selectNavigation,
  selectPackageSettings,
  selectPayment,
} from '#/backend/auth/selectors';
import type { ScreenProps } from '#/components/forms/form-header';
import { Icon } from '#/components/icon-font';
import { ScreenSafeArea, Spinner, Text } from '#/components/legacy';
import { BackControl, HeaderTitle } from '#/components/legacy/header';
import { Theme } from '#/components/legacy/header-theme';
import { brandInk } from '#/components/legacy/ink';
import { styles as paymentStyles } from '#/components/legacy/payment-styles';
import { useBackButton } from '#/components/use-back-button';
import { Images } from '#/design/images';
import { Colors } from '#/design/theming/legacy-palette';
import { APAYA, IDEAL } from '#/foundation/constants';
import { isRtlSet } from '#/foundation/layout-direction';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/translations';
import { showAlert } from '#/platform/alert';
import { getCreditCards, postAsyncPayment } from '../actions';
import { buyPackage, selectIsBuying } from './packages';
import { PUSH_METHODS } from './paying-methods';

/**
 * A first card of these brands brings up an alert when the screen opens and is not offered as a
 * way to pay.
 */
const APPLE_PAY_CARDS = ['mc_applepay', 'visa_applepay', 'amex_applepay'];

/** iDEAL asks for the bank first, and Apaya's page opens inside the app: their screens are still to come. */
export const BANK_METHODS = PUSH_METHODS.filter(({ method }) => method !== IDEAL && method !== APAYA);

/** How the rider pays for the chosen package. */
export function AllPayment({ route }: { route: RouteOf<'AllPayments'> }) {
  const { code: packageCode, timePass } = route.params.selectedPackage;
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const methods = useAppSelector(selectPayment);
  const hasWallet = useAppSelector((state) => selectNavigation(state).wallet);
  // Only the first card in the list counts on this screen; it is undefined when the rider has
  // none.
  const [card] = useAppSelector(({ payment }) => payment.creditCards.cards);
  const branch = useAppSelector(selectClosestBranch);
  const { packagesBranchId } = useAppSelector(selectPackageSettings);
  const isBuying = useAppSelector(selectIsBuying);
  const isAskingBank = useAppSelector(({ payment }) => payment.postAsyncPayment.inProgress);
  // The method confirmed last. The store knows only that a payment is running, not which row began
  // it, so without this no row could tell that the spinner is its own.
  const [type, setType] = useState('');

  useBackButton(() => navigation.goBack());
  // Runs once, when the screen opens. The cards are requested anew, but the alert goes by the card
  // that was in the store at that moment.
  useEffect(() => {
    dispatch(getCreditCards());
    // A missing card or brand becomes the text 'undefined', which is not in the list, so no alert
    // appears.
    if (!APPLE_PAY_CARDS.includes(String(card?.brand))) return;
    showAlert({
      title: strings('Payment.switchPrimaryCardAlert.title'),
      message: strings('Payment.switchPrimaryCardAlert.description'),
    });
  }, []);

  // Both ways of paying send this same object. The `timePass` key is left out entirely, not sent
  // as false, when the package is no time pass.
  const purchase = {
    branchId: branch?.id ?? packagesBranchId,
    packageCode,
    ...(timePass ? { timePass: true } : {}),
  };
  // `pay` runs only from the yes button. As the alert is not cancelable, a press beside it does
  // not dismiss it and the rider has to answer.
  const confirm = (method: string, pay: () => void) =>
    showAlert({
      title: strings('Packages.alertQuestion'),
      message: strings('Packages.alertQuestionDescription'),
      cancelable: false,
      buttons: [
        { text: strings('Packages.alertNO'), style: 'cancel' },
        {
          text: strings('Packages.alertYES'),
          // The method is remembered before the payment starts, so the right row is known once the
          // progress flag goes up.
          onPress: () => {
            setType(method);
            pay();
          },
        },
      ],
    });
  // All of these must hold. A setting that is absent still allows the stored card, as only an
  // explicit false forbids it. A time pass never shows the card row, whatever the card.
  const takesCard =
    hasWallet &&
    methods.allow_package_buy_with_stored_cc !== false &&
    card &&
    !APPLE_PAY_CARDS.includes(String(card.brand)) &&
    !timePass;
  // Here an absent setting hides the method, the opposite of the rule for the stored card.
  const pushMethods = BANK_METHODS.filter(({ setting }) => methods[setting]);
  // Either kind of payment locks every row, so a second one can't be started from here while the
  // first is running.
  const isBusy = isBuying || isAskingBank;
  return (
    <ScreenSafeArea style={paymentStyles(Colors.colors).payment}>
      <ScrollView contentContainerStyle={styles.content}>
        {takesCard && (
          <Method
            picture={<Icon name="credit-card" size={20} color={Colors.colors.BLACK} />}
            label={strings(card.type === 'PAYPAL' ? 'Payment.payPal' : 'Payment.creditCard')}
            isDisabled={isBusy}
            isPaying={isBuying && type === 'PACKAGES'}
            onPress={() =>
              confirm('PACKAGES', () =>
                dispatch(buyPackage({ packageToBuy: purchase, skipRedirection: true })),
              )
            }
          />
        )}
        {pushMethods.map(({ method, logo, label }) => (
          <Method
            key={method}
            picture={<Image source={Images[logo]} resizeMode="contain" style={styles.logo} />}
            label={strings(label)}
            isDisabled={isBusy}
            isPaying={isAskingBank && type === method}
            onPress={() =>
              confirm(method, () => dispatch(postAsyncPayment({ ...purchase, pushMethod: method })))
            }
          />
        ))}
      </ScrollView>
    </ScreenSafeArea>
  );
}

/**
 * `isDisabled` is the same for all rows during a payment, while `isPaying` is true for at most the
 * one that was confirmed.
 */
interface MethodProps {
  picture: ReactNode;
  label: string;
  isDisabled: boolean;
  isPaying: boolean;
  onPress(): void;
}

/**
 * The spinner takes the place of the arrow while this row pays. The arrow points to the left where
 * the layout runs from right to left.
 */
function Method({ picture, label, isDisabled, isPaying, onPress }: MethodProps) {
  const { cardSignUp, cardText, paymentOptionText } = paymentStyles(Colors.colors);
  return (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={label}
      aria-busy={isPaying}
      disabled={isDisabled}
      onPress={onPress}
      style={cardSignUp}
    >
      <View style={[cardText, styles.start]}>
        <View style={styles.logo}>{picture}</View>
        <Text style={paymentOptionText}>{label}</Text>
      </View>
      {isPaying ? (
        <Spinner />
      ) : (
        <Icon name={isRtlSet() ? 'left-arrow' : 'right-arrow'} size={20} color={brandInk()} />
      )}
    </TouchableOpacity>
  );
}

/**
 * The swipe back is turned off, which leaves the header's control and the back button handled in
 * the screen; both call `goBack`.
 */
export const allPaymentsNavigationOptions = ({ navigation }: ScreenProps): NativeStackNavigationOptions => ({
  headerStyle: Theme(Colors.colors).headerStyleBackground,
  headerTitleAlign: 'center',
  gestureEnabled: false,
  headerTitle: () => <HeaderTitle>{strings('Navigation.paymentMethod')}</HeaderTitle>,
  headerLeft: () => <BackControl onPress={() => navigation.goBack()} />,
});

/**
 * The `logo` size serves both the card icon's box and the bank pictures, so the labels line up in
 * all rows.
 */
const styles = StyleSheet.create({
  content: { padding: 25 },
  start: { flexShrink: 1, gap: 12 },
  logo: { width: 28, height: 24, alignItems: 'center', justifyContent: 'center' },
});
