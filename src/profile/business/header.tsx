import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import type { RouteName } from '#/foundation/navigation';
import type { TextKey } from '#/foundation/texts/translations';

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
  ({ navigation, route }: ScreenProps<BusinessParams>) => {
    const close = () =>
      route.params?.map ? navigation.navigate('Map') : navigation.navigate('Payment', { isOpen: false });
    return {
      ...screenHeader({
        title,
        back: back && { onPress: () => navigation.navigate(back) },
        close: canClose ? { onPress: close } : undefined,
      }),
      gestureEnabled: false,
    };
  };
