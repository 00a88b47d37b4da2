import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import type { ScreenProps } from '#/components/forms/form-header';
import { BackControl, CloseControl, HeaderTitle } from '#/components/legacy/header';
import { Theme } from '#/components/legacy/header-theme';
import { Colors } from '#/design/theming/legacy-palette';
import { strings } from '#/foundation/translations';

const common = (): NativeStackNavigationOptions => ({
  headerStyle: Theme(Colors.colors).headerStyleBackground,
  headerTitleAlign: 'center',
  gestureEnabled: false,
});

export const pricingDetailsNavigationOptions = ({
  navigation,
}: ScreenProps): NativeStackNavigationOptions => ({
  ...common(),
  headerTitle: () => null,
  headerLeft: () => <BackControl onPress={() => navigation.goBack()} />,
});

export const pricingSelectionNavigationOptions = ({
  navigation,
}: ScreenProps): NativeStackNavigationOptions => ({
  ...common(),
  headerTitle: () => <HeaderTitle>{strings('OnDemandPricing.pricingSelection.headerTitle')}</HeaderTitle>,
  headerLeft: () => null,
  headerRight: () => <CloseControl onPress={() => navigation.navigate('Map')} />,
});

export const allRecurringPaymentsNavigationOptions = ({
  navigation,
}: ScreenProps): NativeStackNavigationOptions => ({
  ...common(),
  headerTitle: () => <HeaderTitle>{strings('Navigation.paymentMethod')}</HeaderTitle>,
  headerLeft: () => <BackControl onPress={() => navigation.navigate('Payment')} />,
});

export const allPaymentsNavigationOptions = ({ navigation }: ScreenProps): NativeStackNavigationOptions => ({
  ...common(),
  headerTitle: () => <HeaderTitle>{strings('Navigation.paymentMethod')}</HeaderTitle>,
  headerLeft: () => <BackControl onPress={() => navigation.goBack()} />,
});

export const idealNavigationOptions = ({ navigation }: ScreenProps): NativeStackNavigationOptions => ({
  ...common(),
  headerTitle: () => <HeaderTitle>{strings('Payment.selectsBank')}</HeaderTitle>,
  headerLeft: () => <BackControl onPress={() => navigation.goBack()} />,
});
