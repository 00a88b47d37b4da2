/*
 * Shows the extension dialog in a bottom sheet during an active rental. The booking and the call
 * that extends it come from useExtendBooking; the rental only supplies the vehicle and its
 * category for the name. The content is mounted once there is a booking, and as isVisible is left
 * at its default of true, prices are asked for right then.
 */
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BottomSheetScrollView } from '#/components/bottom-sheet';
import { Settings, useSettings } from '#/components/settings';
import { getVehicleIndicator } from '#/foundation/texts/vehicle-names';
import { BottomSheetScreen, useActiveRental, useSheetNavigation, useSheetRouteParams } from '#/map/sheets';
import { useSelectedVehicleCategory } from '#/rental/selected-vehicle-category';
import { useExtendBooking } from '#/vehicle/extend-booking';
import { ExtendBookingContent } from './content';

/** Lets riders on the road keep a booked vehicle longer. */
export function ExtendBookingBottomSheet() {
  const { bottom } = useSafeAreaInsets();
  const { goBack } = useSheetNavigation();
  const { identifier } = useSettings().getSetting(Settings.VEHICLES);
  const { activeRental } = useActiveRental(useSheetRouteParams('ActiveRental').rentalId);
  const category = useSelectedVehicleCategory(activeRental?.vehicle?.categoryId);
  const { booking, isLoading, confirmExtension } = useExtendBooking();
  // The sheet goes back at once and doesn't wait for the extension, so its outcome can't be shown
  // in here.
  const confirm = (endTime: string) => {
    void confirmExtension(endTime);
    goBack();
  };
  return (
    <BottomSheetScreen enableDynamicSizing enablePanDownToClose>
      <BottomSheetScrollView
        containerProps={{ isLoading, spacing: 0 }}
        contentContainerStyle={{ paddingBottom: bottom }}
      >
        {booking && (
          <ExtendBookingContent
            bookingData={booking}
            vehicleName={getVehicleIndicator(identifier, activeRental?.vehicle, category)}
            onConfirm={confirm}
            onClose={goBack}
          />
        )}
      </BottomSheetScrollView>
    </BottomSheetScreen>
  );
}
