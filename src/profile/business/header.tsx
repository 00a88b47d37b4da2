import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import type { ScreenProps } from '#/components/forms/form-header';
import { BackControl, CloseControl, HeaderTitle } from '#/components/legacy/header';
import { Theme } from '#/components/legacy/header-theme';
import { Colors } from '#/design/theming/legacy-palette';
import type { RouteName } from '#/foundation/navigation';
import { strings, type TextKey } from '#/foundation/translations';

export interface BusinessParams {
  /** The rider came from the map rather than from the wallet. */
  map?: boolean;
  isOpen?: boolean;
}

declare module '#/foundation/navigation' {
  interface RouteParams {
    Business: BusinessParams | undefined;
    BusinessProfile: BusinessParams | undefined;
    BusinessTravelReports: BusinessParams | undefined;
  }
}

interface Ways {
  title?: TextKey;
  /** The screen before this one, however the rider came here. */
  back?: RouteName;
  canClose?: boolean;
}

export const businessHeader =
  ({ title, back, canClose = false }: Ways) =>
  ({ navigation, route }: ScreenProps<BusinessParams>): NativeStackNavigationOptions => {
    const close = () =>
      route.params?.map ? navigation.navigate('Map') : navigation.navigate('Payment', { isOpen: false });
    return {
      headerStyle: Theme(Colors.colors).headerStyleBackground,
      headerShadowVisible: false,
      headerTitleAlign: 'center',
      gestureEnabled: false,
      headerTitle: () => <HeaderTitle>{title && strings(title)}</HeaderTitle>,
      headerLeft: () => back && <BackControl onPress={() => navigation.navigate(back)} />,
      headerRight: () => canClose && <CloseControl onPress={close} />,
    };
  };
