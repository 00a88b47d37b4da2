import { InfoDialog } from '#/components/legacy';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { useBackButton } from '#/components/use-back-button';
import { useAppNavigation } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';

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

export const membershipNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({ close: { onPress: () => navigation.navigate('Payment', { isOpen: false }) } }),
  gestureEnabled: false,
});
