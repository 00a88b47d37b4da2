import { put, select } from 'typed-redux-saga';
import { endRentalHistoryApi, endRentalRequirementsApi } from '#/backend/endpoints';
import { removeActiveBooking } from '#/bookings/actions';
import { checkCameraPermission } from '#/foundation/actions/auth';
import { setError } from '#/foundation/actions/error';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { bodyOf } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import { NavigationService } from '#/foundation/navigation';
import type { Rental } from '#/foundation/records';
import { dispatch } from '#/foundation/store';
import { stringsWithPrices } from '#/foundation/texts/prices';
import { strings } from '#/foundation/texts/translations';
import { failingWith } from '#/foundation/workflow';
import { askInTime$ } from '#/foundation/workflow/guide';
import { showAlert } from '#/platform/alert';
import {
  type endRentalHistory,
  endRentalHistoryFail,
  endRentalHistorySuccess,
  endRentalRequirementsFail,
  endRentalRequirementsSuccess,
  type getEndRentalRequirements,
  rentalOperation,
  selectSharingVehicle,
  setNavigateToStart,
} from './actions';
import { askInRide } from './ask-in-ride';
import { givenForEnd } from './given-for-end';
import { selectVehicleCategories } from './selectors';

/** Milliseconds; the ride costs while the rider waits. */
const PATIENCE = 25_000;

/** Asks whether the ride may end here and what that costs, then ends it the way that the operator wants. */
export function* getEndRentalRequirements$({ payload }: ReturnType<typeof getEndRentalRequirements>) {
  const { rental, navigation, takePhotoAfterRental = false } = payload;
  try {
    analytics.track(AnalyticsEvent.TripEndRequested);
    const answer = yield* askInTime$(() => endRentalRequirementsApi({ rentalId: rental.id }), PATIENCE);
    const { requirements, surcharges } = bodyOf(answer);

    if (requirements?.fulfilled !== true) {
      analytics.track(AnalyticsEvent.TripEndBlocked, { reason: 'requirements_not_fulfilled' });
      yield* put(endRentalRequirementsFail(new Error('The ride may not end here')));
      const reasons =
        requirements?.failedRequirements?.map(({ message }) => (message ? `\n${message}` : '')) ?? [];
      showAlert({
        title: strings('Alert.endRentalFail'),
        message: strings('Alert.failedRequirements') + reasons.join(''),
        buttons: [{ text: strings('Map.ok'), onPress: () => navigation?.navigate('Map') }],
      });
      yield* put(endRentalRequirementsSuccess());
      return;
    }

    const categories = yield* select(selectVehicleCategories);
    const category = categories.find(({ id }) => id === rental.vehicle?.categoryId);
    const end = () =>
      category?.appProperties?.requireConditionCaptureAtRentalEnd
        ? captureCondition(rental.id)
        : endDrive(rental.id, takePhotoAfterRental);
    if (surcharges?.length) askForSurcharge(rental, surcharges, end);
    else end();
    yield* put(endRentalRequirementsSuccess());
  } catch (error) {
    analytics.track(AnalyticsEvent.TripEndBlocked, { reason: 'requirements_check_failed' });
    yield* put(setError({ error, action: endRentalRequirementsFail }));
    explainFailure(error);
  }
}

function askForSurcharge({ id, currency }: Rental, surcharges: { value: number }[], end: () => void) {
  const text = 'Rental.endRentalSurchargeAlert';
  const amount = surcharges.reduce((sum, { value }) => sum + value, 0);
  askInRide(id, {
    title: '',
    message: stringsWithPrices(`${text}.message`, currency, { amount }),
    buttons: [
      { text: strings(`${text}.decline`), style: 'cancel' },
      { text: strings(`${text}.confirm`), onPress: end },
    ],
  });
}

/** Opens the screens that photograph the vehicle's condition. They end the ride themselves. */
function captureCondition(rentalId: number) {
  analytics.track(AnalyticsEvent.ConditionCaptureStarted);
  NavigationService.navigate('VehicleConditionCaptureScreen', { rentalId });
}

/** Ends the ride at once, or with a parking photo where the operator wants one. */
export function endDrive(rentalId: number, takePhotoAfterRental: boolean) {
  const { parkingPhoto } = givenForEnd(rentalId);
  dispatch(setNavigateToStart(false));
  if (!takePhotoAfterRental) {
    dispatch(rentalOperation({ rentalId, state: 'END' }));
    dispatch(selectSharingVehicle({}));
    dispatch(removeActiveBooking());
  } else if (parkingPhoto) {
    dispatch(rentalOperation({ rentalId, state: 'END', fileId: parkingPhoto.id }));
  } else {
    dispatch(checkCameraPermission({ routeName: 'TakePhoto', params: { rentalId } }));
  }
  return true;
}

export const endRentalHistory$ = failingWith(
  endRentalHistoryFail,
  function* ({ payload }: ReturnType<typeof endRentalHistory>) {
    yield* put(endRentalHistorySuccess(bodyOf(yield* askInTime$(() => endRentalHistoryApi(payload)))));
  },
);
