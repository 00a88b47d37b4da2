/*
 * Shows the figures from `riderStatistics` side by side in the menu, with the operator's vehicle
 * icon and arrangement, if the operator has switched them on and the rider has ridden.
 */
import { StyleSheet, View } from 'react-native';
import { selectAllSettings, selectCustomer } from '#/backend/auth/selectors';
import { Icon } from '#/components/icon-font';
import { IconTitle } from '#/components/legacy';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { riderStatistics } from './statistics';

/** The rider's statistics. There is nothing to see before the first kilometre. */
export function ShowUserStats() {
  const { navigation, rental, drawer } = useAppSelector(selectAllSettings);
  const customer = useAppSelector(selectCustomer);
  // Zero kilometres and a missing value both hide the whole row, even if rides are counted. The
  // hooks stand above this return because they must run on every render.
  if (!navigation.user_stats || !customer.ridesKilometers) return null;
  return (
    <View style={styles.row}>
      {riderStatistics(customer, rental.qrVehicleIcon, drawer.userStatsElements).map(
        ({ element, titleKey, value, iconName, iconColor = Colors.colors.ACTIVE }) => (
          <IconTitle key={element} value={value} title={strings(titleKey)}>
            <Icon name={iconName} size={22} color={iconColor} />
          </IconTitle>
        ),
      )}
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', width: '90%', alignSelf: 'center' } });
