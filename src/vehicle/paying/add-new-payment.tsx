/*
 * Shows the rider's recurring payment methods under a header on a full-height white screen; the
 * list component takes no props here, so the screen passes it nothing.
 */
import { View } from 'react-native';
import { StyleSheet, useStyles } from '#/design';
import { strings } from '#/foundation/texts/translations';
import { Header } from '#/onboarding/header';
import { AllRecurringPayments } from '#/payment/buying/payment-method-list';

export function AddNewPaymentScreen() {
  return (
    <View style={useStyles(sheet).screen}>
      <Header title={strings('Navigation.paymentMethod')} />
      <AllRecurringPayments />
    </View>
  );
}

const sheet = StyleSheet.create(({ colors }) => ({ screen: { flex: 1, backgroundColor: colors.bg.white } }));
