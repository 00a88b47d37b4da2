import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { Tag } from '#/bookings/ride-card/tag';
import { Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { BUSINESS, DEFAULT } from '#/foundation/constants';
import { NavigationService } from '#/foundation/navigation';
import type { PaymentSource } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { PaymentInfo } from '#/legacy/payment-info';
import { usePaymentBalanceSwitch } from '#/vehicle/paying/payment-method';

/** Who pays: the rider or their company. */
export function SwitchAccount({ cards }: { cards?: readonly PaymentSource[] | null }) {
  const balance = useAppSelector(({ payment }) => payment.selectedBalance);
  const { selectPersonal, selectBusiness } = usePaymentBalanceSwitch(balance, 'legacy_sheet');
  const account = (icon: 'User' | 'Briefcase', text: string, isChosen: boolean, choose: () => void) => (
    <TouchableOpacity
      accessibilityRole="radio"
      accessibilityLabel={text}
      aria-checked={isChosen}
      disabled={isChosen}
      hitSlop={7}
      onPress={choose}
    >
      <Tag icon={icon} iconSize={16} text={isChosen ? text : undefined} inactive={!isChosen} />
    </TouchableOpacity>
  );
  return (
    <View style={styles.row}>
      <View accessibilityRole="radiogroup" style={styles.accounts}>
        {account('User', strings('Tags.personal'), balance === DEFAULT, selectPersonal)}
        {account('Briefcase', strings('Tags.business'), balance === BUSINESS, selectBusiness)}
      </View>
      {cards?.length ? (
        <TouchableOpacity
          accessibilityRole="button"
          onPress={() => NavigationService.navigate('Payment')}
          style={styles.method}
        >
          {balance === DEFAULT ? (
            <PaymentInfo />
          ) : (
            <Text style={[styles.text, { color: ink() }]}>{strings('BusinessAccount.businessPayment')}</Text>
          )}
        </TouchableOpacity>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  accounts: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  method: { flexShrink: 1, minHeight: 44, justifyContent: 'center' },
  text: { fontSize: 14, fontWeight: '500' },
});
