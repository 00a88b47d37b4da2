import { now } from '#/foundation/dates/clock';
import type { Booking } from '#/foundation/records';
import { getPriceWithCurrency } from '#/foundation/texts/prices';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { stationMoment } from '../booking-station';

function costOfCancelling(
  { freeUntil, estimatedFee }: NonNullable<Booking['cancellationInformation']>,
  currency?: string,
  timeZoneId?: string,
) {
  if (freeUntil && Date.parse(freeUntil) > now()) {
    const until = stationMoment(freeUntil, timeZoneId).format('lll');
    return `${strings('Bookings.freeCancellationUntil')}: ${until}`;
  }
  return strings('Bookings.cancellationFee', { fee: getPriceWithCurrency(estimatedFee, currency, 2) });
}

/** Asks before a booking is cancelled: the rider must know what that costs, and say yes. */
export function showCancelBookingDialog(
  onCancel: () => void,
  cancellationInformation: Booking['cancellationInformation'],
  currency?: string,
  timeZoneId?: string,
) {
  const question = strings('Bookings.alertCancelBookingInfo');
  showAlert({
    title: strings('Bookings.alertCancelBooking'),
    message: cancellationInformation
      ? `${question}\n\n${costOfCancelling(cancellationInformation, currency, timeZoneId)}`
      : question,
    buttons: [
      { text: strings('Bookings.alertNO') },
      { text: strings('Bookings.alertYES'), onPress: () => onCancel() },
    ],
  });
}
