import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { useEffect, useState } from 'react';
import { InfoDialog } from '#/components/legacy';
import { CloseControl } from '#/components/legacy/header';
import type { ScreenProps } from '#/components/legacy/screen-header';
import { useBackButton } from '#/components/use-back-button';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { getCreditCards } from '#/payment/actions';
import { DamageProtectionModal } from './damage-protection';

interface InsuranceParams {
  isOpen?: boolean;
  /** The screen was opened from the map, which the rider then goes back to. */
  map?: boolean;
}
declare module '#/foundation/navigation' {
  interface RouteParams {
    Insurance: InsuranceParams | undefined;
  }
}

/** What insurance on every ride is worth. */
export function Insurance({ route }: { route: RouteOf<'Insurance'> }) {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const cards = useAppSelector(({ payment }) => payment.creditCards.cards);
  const [isOpen, setIsOpen] = useState(false);
  const show = (isShown: boolean) => {
    setIsOpen(isShown);
    navigation.setParams({ isOpen: isShown });
  };

  useBackButton(() => navigation.goBack());
  useEffect(() => {
    dispatch(getCreditCards());
  }, []);

  return (
    <InfoDialog
      iconName="shield"
      text={strings('Insurance.insurance')}
      description={strings('Insurance.insuranceDesc')}
      buttonText={strings('Payment.getStarted')}
      buttonOnPress={() => show(true)}
      modal={
        <DamageProtectionModal
          isOpen={isOpen}
          closeModal={() => show(false)}
          cards={cards}
          isFromMap={route.params?.map}
        />
      }
    />
  );
}

export const insuranceNavigationOptions = ({
  navigation,
  route,
}: ScreenProps<InsuranceParams>): NativeStackNavigationOptions => ({
  headerTransparent: true,
  headerTitle: '',
  gestureEnabled: false,
  headerLeft: () => null,
  headerRight: () => (
    <CloseControl
      onPress={() =>
        route.params?.map ? navigation.navigate('Map') : navigation.navigate('Payment', { isOpen: false })
      }
    />
  ),
});
