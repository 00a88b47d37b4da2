import { type AppNavigation, NavigationService, type RouteName } from '#/foundation/navigation';
import type { Booking } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import type { CameraParams } from './params';
import type { TrackScan } from './track-scan';

/** Checks a scanned vehicle against the rider's booking, and tells what comes next. */
export function handleQRCodeForBooking(
  { vehicle }: Booking,
  code: string,
  params: CameraParams | undefined,
  navigation: AppNavigation,
  trackScan: TrackScan,
  scanAgain: () => void,
) {
  const seen = vehicle ?? undefined;
  if (!params || vehicle?.code !== code) {
    trackScan('failure', 'booking_pickup', { vehicle: seen, reason: 'wrong_booking_code' });
    // The scanner waits until the rider has read this: the wrong vehicle is still before the camera.
    const ok = { text: strings('Alert.ok'), onPress: scanAgain };
    showAlert({ title: strings('Bookings.qrScan.wrongQRCode'), buttons: [ok] });
    return;
  }
  trackScan('success', 'booking_pickup', { vehicle: seen });
  scanAgain();
  const { nextScreens = [], pickUpVehicle, vehiclePickedUp = false } = params;
  const [next, ...later] = nextScreens;
  if (next) {
    NavigationService.navigate(next as RouteName, { nextScreens: later, pickUpVehicle, vehiclePickedUp });
  } else if (pickUpVehicle && !vehiclePickedUp) {
    pickUpVehicle();
    navigation.navigate('Map');
  }
}
