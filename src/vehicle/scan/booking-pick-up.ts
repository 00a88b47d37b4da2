import type { usePickUpStep } from '#/bookings/pick-up/steps';
import type { Booking } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import type { TrackScan } from './track-scan';

/** Checks a scanned vehicle against the one that the rider has booked, and goes on with its pick-up. */
export function handleQRCodeForBooking(
  { vehicle }: Pick<Booking, 'vehicle'>,
  code: string,
  { goOn, pickUp, openMap }: ReturnType<typeof usePickUpStep>,
  trackScan: TrackScan,
  scanAgain: () => void,
) {
  const seen = vehicle ?? undefined;
  if (vehicle?.code !== code) {
    trackScan('failure', 'booking_pickup', { vehicle: seen, reason: 'wrong_booking_code' });
    // The scanner waits until the rider has read this: the wrong vehicle is still before the camera.
    const ok = { text: strings('Alert.ok'), onPress: scanAgain };
    showAlert({ title: strings('Bookings.qrScan.wrongQRCode'), buttons: [ok] });
    return;
  }
  trackScan('success', 'booking_pickup', { vehicle: seen });
  scanAgain();
  if (goOn()) return;
  pickUp();
  openMap();
}
