import { useEffect, useState } from 'react';
import { type ImageSourcePropType, ScrollView, StyleSheet } from 'react-native';
import {
  selectClosestBranch,
  selectNavigation,
  selectPackageSettings,
  selectPayment,
} from '#/backend/auth/selectors';
import { Retry, ScreenSafeArea } from '#/components/legacy';
import { CreditCardIcon } from '#/components/legacy/payment-card';
import { styles as paymentStyles } from '#/components/legacy/payment-styles';
import { useBackButton } from '#/components/use-back-button';
import { Images } from '#/design/images';
import { Colors } from '#/design/theming/legacy-palette';
import { APPLEPAY, GENERIC_PUSH, IDEAL, PAYPAL } from '#/foundation/constants';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { getCreditCards, postAsyncPayment } from '../actions';
import { priceOf } from '../products/balance/offer';
import { buyPackage, type Purchase, selectIsBuying } from '../products/packages';
import { selectIsCardAwaited, selectMissesCards } from '../state';
import { ApplePayButton } from './apple-pay-button';
import { askToBuy } from './ask-to-buy';
import { MethodRow } from './method-row';
import { isApplePayCard, PACKAGE_PUSH_METHODS } from './paying-methods';

/** The screen that asks how the rider pays for the chosen package or ride pass. */
export function AllPayment({ route }: { route: RouteOf<'AllPayments'> }) {
  const { selectedPackage } = route.params;
  const { code: packageCode, currency } = selectedPackage;
  const timePass = selectedPackage.timePass ? true : undefined;
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const methods = useAppSelector(selectPayment);
  const hasWallet = useAppSelector((state) => selectNavigation(state).wallet);
  const [card] = useAppSelector(({ payment }) => payment.creditCards.cards);
  const isCardAwaited = useAppSelector(selectIsCardAwaited);
  const missesCards = useAppSelector(selectMissesCards);
  const branch = useAppSelector(selectClosestBranch);
  const { packagesBranchId } = useAppSelector(selectPackageSettings);
  const isBuying = useAppSelector(selectIsBuying);
  const isAskingBank = useAppSelector(({ payment }) => payment.postAsyncPayment.inProgress);
  const [type, setType] = useState('');
  const [applePayEnabled, setApplePayEnabled] = useState(true);
  const offersApplePay = Boolean(methods.applePay) && applePayEnabled;

  useBackButton(() => navigation.goBack());
  useEffect(() => {
    dispatch(getCreditCards());
  }, []);
  useEffect(() => {
    if (offersApplePay || !isApplePayCard(card)) return;
    showAlert({
      title: strings('Payment.switchPrimaryCardAlert.title'),
      message: strings('Payment.switchPrimaryCardAlert.description'),
    });
  }, [offersApplePay]);

  const purchase = { branchId: branch?.id ?? packagesBranchId, packageCode, ...(timePass && { timePass }) };
  const charge = (method: string, paid?: Partial<Purchase>) => {
    setType(method);
    dispatch(buyPackage({ packageToBuy: { ...purchase, ...paid }, skipRedirection: true }));
  };
  const payAtBank = async (pushMethod: string) => {
    if (!(await askToBuy())) return;
    setType(pushMethod);
    dispatch(postAsyncPayment({ ...purchase, pushMethod }));
  };
  const logoOf = (method: string, logo: ImageSourcePropType) =>
    method === GENERIC_PUSH && methods.genericPushIcon ? { uri: methods.genericPushIcon } : logo;

  const takesCards = hasWallet && methods.allow_package_buy_with_stored_cc !== false && !timePass;
  const takesCard = takesCards && card && !isApplePayCard(card);
  const isCardMissing = takesCards && missesCards;
  const pushMethods = PACKAGE_PUSH_METHODS.filter(({ setting }) => methods[setting]);
  const isBusy = isBuying || isAskingBank;
  return (
    <ScreenSafeArea style={paymentStyles(Colors.colors).payment}>
      <ScrollView contentContainerStyle={styles.content}>
        {takesCard && (
          <MethodRow
            picture={<CreditCardIcon card={card} customStyle={styles.brand} />}
            label={strings(card.type === PAYPAL ? 'Payment.payPal' : 'Payment.creditCard')}
            isDisabled={isBusy}
            isPaying={isBuying && type === 'PACKAGES'}
            onPress={async () => {
              if (await askToBuy()) charge('PACKAGES');
            }}
          />
        )}
        {offersApplePay && (
          <ApplePayButton
            currency={currency}
            price={priceOf(selectedPackage)}
            label={packageCode}
            inProgress={isBuying && type === APPLEPAY}
            isDisabled={isBusy}
            confirm={askToBuy}
            onApplePayNotEnabled={() => setApplePayEnabled(false)}
            onPaymentSuccess={(paid) => charge(APPLEPAY, { ...paid, paymentType: APPLEPAY })}
          />
        )}
        {isCardMissing && <Retry onPress={() => dispatch(getCreditCards())} />}
        {!takesCard && !isCardMissing && !isCardAwaited && !offersApplePay && !pushMethods.length && (
          // This row also stands where the operator takes only Apple Pay: other phones would have no way on.
          <MethodRow
            label={strings('Payment.addPaymentMethod')}
            onPress={() => navigation.navigate('AddCreditCard', { routeName: 'Payment' })}
          />
        )}
        {pushMethods.map(({ method, logo, label }) => (
          <MethodRow
            key={method}
            logo={logoOf(method, Images[logo])}
            label={strings(label)}
            isDisabled={isBusy}
            isPaying={isAskingBank && type === method}
            onPress={() =>
              method === IDEAL
                ? navigation.navigate('Ideal', { code: packageCode, timePass })
                : payAtBank(method)
            }
          />
        ))}
      </ScrollView>
    </ScreenSafeArea>
  );
}

const styles = StyleSheet.create({
  content: { padding: 25 },
  brand: { width: 40 },
});
