import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import type { ScreenProps } from '#/components/forms/form-header';
import { InfoDialog } from '#/components/legacy';
import { CloseControl } from '#/components/legacy/header';
import { Theme } from '#/components/legacy/header-theme';
import { useBackButton } from '#/components/use-back-button';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppNavigation } from '#/foundation/navigation';
import { strings } from '#/foundation/translations';

declare module '#/foundation/navigation' {
  interface RouteParams {
    Membership: { isOpen?: boolean; map?: boolean } | undefined;
  }
}

/** What a membership is good for, for riders without one. */
export function Membership() {
  const navigation = useAppNavigation();
  useBackButton(() => navigation.goBack());
  return (
    <InfoDialog
      iconName="users"
      text={strings('Membership.membership')}
      description={strings('Membership.membershipProfileDesc')}
      buttonText={strings('Payment.getStarted')}
      buttonOnPress={() => navigation.navigate('Subscriptions')}
    />
  );
}

export const membershipNavigationOptions = ({ navigation }: ScreenProps): NativeStackNavigationOptions => ({
  headerStyle: Theme(Colors.colors).headerStyleBackground,
  headerTitle: () => null,
  gestureEnabled: false,
  headerLeft: () => null,
  headerRight: () => <CloseControl onPress={() => navigation.navigate('Payment', { isOpen: false })} />,
});
