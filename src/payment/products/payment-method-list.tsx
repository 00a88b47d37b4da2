import { ScrollView } from 'react-native';
import { selectPayment } from '#/backend/auth/selectors';
import { Image, ListRow, Section, StyleSheet, useStyles } from '#/design';
import { Images } from '#/design/images';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { strings } from '#/foundation/translations';
import { openPaypal } from '../actions';
import type { AddNewCardParams } from '../use-navigate-to-add-new-card';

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
  const { routeName, userGroupId } = useRoute('AddNewPayment').params ?? {};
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

const sheet = StyleSheet.create(({ colors, spacing }) => ({
  screen: { flex: 1, backgroundColor: colors.bg.white },
  content: { padding: spacing['4'] },
  logo: { width: spacing['6'], height: spacing['6'] },
}));
