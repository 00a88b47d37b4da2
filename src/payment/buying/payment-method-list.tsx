/*
 * Shows the rider the kinds of payment method they can add and starts the adding of the one they
 * press. The card row is there in any case; the rows for Apple Pay and PayPal depend on the
 * operator's payment settings in the store. Cards go on to another screen and PayPal to an action,
 * while Apple Pay first has to yield a token, which is then dispatched from here.
 */
import { useState } from 'react';
import { ScrollView } from 'react-native';
import { selectClosestBranch, selectPayment } from '#/backend/auth/selectors';
import { Image, ListRow, Section, StyleSheet, useStyles } from '#/design';
import { Images } from '#/design/images';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { strings } from '#/foundation/texts/translations';
import { addApplePay, openPaypal } from '../actions';
import type { AddNewCardParams } from '../use-navigate-to-add-new-card';
import { type PaidByApple, useApplePay } from './apple-pay';

declare module '#/foundation/navigation' {
  interface RouteParams {
    AddNewPayment: AddNewCardParams | undefined;
    AllRecurringPayments: AddNewCardParams | undefined;
  }
}

export const PaymentMethodsTestID = createTestIDFactory('payment-methods', {
  screen: 'screen',
  creditCardRow: 'credit-card-row',
});

/** The kinds of payment method that riders of this operator can add. */
export function AllRecurringPayments() {
  const styles = useStyles(sheet);
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  // Both routes may be opened without params; then neither value is set and the method is added
  // without a group.
  const { routeName, userGroupId } = useRoute('AddNewPayment').params ?? {};
  // Starts as true, so the row shows until the Apple Pay hook reports that it isn't enabled.
  // Nothing sets it back while the screen is mounted.
  const [isAvailable, setIsAvailable] = useState(true);
  const hasApplePay = useAppSelector((state) => Boolean(selectPayment(state)?.applePay)) && isAvailable;
  const currency = useAppSelector((state) => selectClosestBranch(state)?.currency);
  const hasPaypal = useAppSelector((state) => Boolean(selectPayment(state)?.paypal));
  return (
    <ScrollView
      style={styles.screen}
      contentContainerStyle={styles.content}
      testID={PaymentMethodsTestID.screen}
    >
      <Section>
        <ListRow
          icon="CreditCard"
          title={strings('Payment.creditCard')}
          onPress={() => navigation.navigate('AddCreditCard', { routeName, userGroupId })}
          testID={PaymentMethodsTestID.creditCardRow}
        />
        {hasApplePay && currency && (
          <ApplePayRow
            currency={currency}
            onApplePayNotEnabled={() => setIsAvailable(false)}
            onPaymentSuccess={({ token }) => {
              // With a group, the route name is left out: userGroupId 7 sends the token and 7, no
              // group sends the token and routeName.
              navigation.goBack();
              dispatch(addApplePay(userGroupId ? { token, userGroupId } : { token, routeName }));
            }}
          />
        )}
        {hasPaypal && (
          <ListRow
            LeftElement={
              <Image source={Images.paypal} resizeMode="contain" showLoader={false} style={styles.logo} />
            }
            title={strings('Payment.payPal')}
            onPress={() => dispatch(openPaypal({ userGroupId }))}
          />
        )}
      </Section>
    </ScrollView>
  );
}

interface ApplePayRowProps {
  currency: string;
  onApplePayNotEnabled(): void;
  onPaymentSuccess(paid: PaidByApple): void;
}

/**
 * A component of its own, since a hook can't be called conditionally: useApplePay runs only while
 * the row is shown, and with a known currency.
 */
function ApplePayRow(ways: ApplePayRowProps) {
  const styles = useStyles(sheet);
  // The price is 0 because the token is wanted here, not a payment.
  const { pay } = useApplePay({ ...ways, price: 0, label: strings('Payment.addApplePay') });
  return (
    <ListRow
      LeftElement={
        <Image source={Images.applePay} resizeMode="contain" showLoader={false} style={styles.logo} />
      }
      title={strings('Payment.applePay')}
      onPress={pay}
    />
  );
}

const sheet = StyleSheet.create(({ colors, spacing }) => ({
  screen: { flex: 1, backgroundColor: colors.bg.white },
  content: { padding: spacing['4'] },
  logo: { width: spacing['6'], height: spacing['6'] },
}));
