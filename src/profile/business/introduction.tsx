import { useBackButton } from '#/components/use-back-button';
import { useAppNavigation } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';
import { IntroCard } from '#/onboarding/intro-card';
import { businessHeader } from './header';

const fromWallet = { isOpen: false, map: false };

/** What a business account is good for, with the ways to one. */
export function Business() {
  const navigation = useAppNavigation();
  useBackButton(() => navigation.goBack());
  return (
    <IntroCard
      iconName="briefcase"
      text={strings('BusinessAccount.businessProfile')}
      description={strings('BusinessAccount.businessProfileDesc')}
      buttonText={strings('Payment.getStarted')}
      buttonOnPress={() => navigation.navigate('BusinessProfile', fromWallet)}
      hasTextButton
      textButtonText={strings('BusinessAccount.joinExistingBusiness')}
      textButtonOnPress={() => navigation.navigate('BusinessCode', fromWallet)}
    />
  );
}

export const businessNavigationOptions = businessHeader({ canClose: true });
