import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';

export const pricingDetailsNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({ back: { onPress: () => navigation.goBack() } }),
  gestureEnabled: false,
});

export const pricingSelectionNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({
    title: 'OnDemandPricing.pricingSelection.headerTitle',
    close: { onPress: () => navigation.navigate('Map') },
  }),
  gestureEnabled: false,
});

export const allRecurringPaymentsNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({
    title: 'Navigation.paymentMethod',
    back: { onPress: () => navigation.navigate('Payment') },
  }),
  gestureEnabled: false,
});

export const allPaymentsNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({ title: 'Navigation.paymentMethod', back: { onPress: () => navigation.goBack() } }),
  gestureEnabled: false,
});

export const idealNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({ title: 'Payment.selectsBank', back: { onPress: () => navigation.goBack() } }),
  gestureEnabled: false,
});
