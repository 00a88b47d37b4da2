import { StyleSheet } from 'react-native';
import { ink } from '#/components/legacy/ink';
import { CardSummary } from '#/components/legacy/payment-card';
import { useAppSelector } from '#/foundation/store';
import { isEmpty } from '#/foundation/values';

/** The method that will pay, in one line. */
export const PaymentInfo = () => {
  const card = useAppSelector(({ payment }) => payment.creditCards.cards?.[0]);
  if (isEmpty(card)) return null;
  return (
    <CardSummary
      card={card}
      iconStyle={styles.icon}
      textStyle={[styles.text, { color: ink() }]}
      textLengthLimit={12}
    />
  );
};

const styles = StyleSheet.create({ icon: { height: 16 }, text: { fontSize: 14 } });
