/*
 * Heads the side menu with the rider's name, or a greeting, and opens the `EditProfile` screen
 * when pressed.
 */
import { StyleSheet, TouchableOpacity } from 'react-native';
import { selectCustomer } from '#/backend/auth/selectors';
import { Icon } from '#/components/icon-font';
import { Title } from '#/components/legacy';
import { Colors } from '#/design/theming/legacy-palette';
import { NavigationService } from '#/foundation/navigation';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { forwardArrow } from './forward-arrow';
import { reportTap } from './taps';
import { SideMenuTestID } from './test-ids';

export function ViewProfileButton() {
  // Both names are needed: with a first name but an empty or missing last name, the greeting is
  // shown, not half a name.
  const { firstName, lastName } = useAppSelector(selectCustomer);
  return (
    <TouchableOpacity
      accessibilityRole="button"
      onPress={() => {
        // Reported before the navigation, under the same kind of event as the other taps in the
        // menu.
        reportTap('profile');
        NavigationService.navigate('EditProfile');
      }}
      style={styles.row}
      testID={SideMenuTestID.headerButton}
    >
      <Title numberOfLines={2} style={styles.name}>
        {firstName && lastName ? `${firstName} ${lastName}` : strings('Navigation.hello')}
      </Title>
      <Icon name={forwardArrow()} size={30} color={Colors.colors.PRIMARY} />
    </TouchableOpacity>
  );
}

/**
 * The name may shrink and wrap to its two lines, which keeps the arrow within the row; `minHeight`
 * keeps the target tall enough to press with a one-line name.
 */
const styles = StyleSheet.create({
  row: {
    width: '90%',
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    minHeight: 44,
  },
  name: { flexShrink: 1, fontSize: 24, lineHeight: 30 },
});
