import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { TouchableOpacity } from 'react-native';
import { Icon } from '#/components/icon-font';
import { HeaderTitle } from '#/components/legacy/header';
import { Theme } from '#/components/legacy/header-theme';
import { ink } from '#/components/legacy/ink';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { Colors } from '#/design/theming/legacy-palette';
import { strings } from '#/foundation/texts/translations';
import { BookingsTestID } from '../test-ids';
import {
  ACTIVE_RIDE,
  type BookingsParams,
  isValidFilter,
  PAST_RIDES,
  type RideType,
  UPCOMING_RIDES,
} from './params';

/** The kind of trips that the screen opens with. */
export function firstRideType({ hasActiveRide, hasActiveBookings }: BookingsParams): RideType {
  if (hasActiveRide) return ACTIVE_RIDE;
  return hasActiveBookings ? UPCOMING_RIDES : PAST_RIDES;
}

function shownRideType(params: BookingsParams) {
  if (params.filterTitle) return params.filterTitle;
  return isValidFilter(params.rideType) ? params.rideType : firstRideType(params);
}

export const bookingsNavigationOptions = ({
  navigation,
  route: { params = {} },
}: ScreenProps<BookingsParams>): NativeStackNavigationOptions => ({
  ...screenHeader({
    close: {
      onPress: () => {
        if (navigation.canGoBack()) navigation.goBack();
        else navigation.reset({ index: 0, routes: [{ name: 'Map' }] });
      },
      testID: BookingsTestID.closeButton,
    },
  }),
  headerTitle: () => <HeaderTitle>{strings(`RideHistory.${shownRideType(params)}`).trim()}</HeaderTitle>,
  headerLeft: () => (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={strings('RideHistory.rideHistory')}
      hitSlop={8}
      onPress={() => params.setFilterVisible?.()}
      style={Theme(Colors.colors).headerBackButton}
      testID={BookingsTestID.filtersButton}
    >
      <Icon name="sliders" size={30} color={ink()} />
    </TouchableOpacity>
  ),
});
