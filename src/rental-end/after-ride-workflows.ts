import { call, delay, fork, join, put, race, select } from 'typed-redux-saga';
import { compressOrKeep } from '#/backend/compress-image';
import { submitFeedbackApi } from '#/backend/endpoints';
import { storeFile } from '#/backend/files';
import { setError } from '#/foundation/actions/error';
import { NavigationService } from '#/foundation/navigation';
import { failingWith, watch } from '#/foundation/workflow';
import { endedByLogout } from '#/foundation/workflow/session';
import {
  rentalOperation,
  selectSharingVehicle,
  submitFeedback,
  submitFeedbackFail,
  submitFeedbackSuccess,
} from '#/rental/actions';
import { givenForEnd } from '#/rental/given-for-end';
import { isRental } from '#/rental/ride-records';
import { selectRental } from '#/rental/selectors';
import { type ParkingPhoto, takePhoto, takePhotoFail, takePhotoSuccess } from './after-ride';

export const submitFeedback$ = failingWith(
  submitFeedbackFail,
  function* ({ payload }: Pick<ReturnType<typeof submitFeedback>, 'payload'>) {
    const { data } = yield* call(submitFeedbackApi, payload);
    yield* put(submitFeedbackSuccess(data || {}));
  },
);

/** The rental for which a parking photo is taken. @public */
export const resolvePhotoRentalId = (
  params: { rentalId?: number; selectedRental?: { id?: number } } | undefined,
  fallback?: number,
) => params?.rentalId || params?.selectedRental?.id || fallback;

/** Milliseconds that a ride waits for its photo. */
const PATIENCE = 10_000;

/** A photo that fails or takes too long never keeps a ride from ending. */
const takePhoto$ = failingWith(takePhotoFail, function* ({ payload }: ReturnType<typeof takePhoto>) {
  const current = yield* select(selectRental);
  const rentalId = resolvePhotoRentalId(payload, isRental(current) ? current.id : undefined);
  if (!rentalId) throw new Error('There is no ride that the photo belongs to');

  const upload = yield* fork(uploadFileForRental$, payload, rentalId);
  const { file } = yield* race({ file: join(upload), late: delay(PATIENCE) });
  yield* put(takePhotoSuccess(file && { ...file, rentalId }));
  // A rider who has closed the camera isn't done. The next end takes the photo that has arrived now.
  if (!NavigationService.isOpen('TakePhoto')) return;
  NavigationService.remove('TakePhoto');
  yield* put(rentalOperation({ rentalId, state: 'END', fileId: file?.id }));
  yield* put(selectSharingVehicle({}));
});

/** Uploads the photo. Nothing when that fails, which `takePhoto$` can live with. */
function* uploadFileForRental$({ photoName, type, uri }: ParkingPhoto, rentalId: number) {
  try {
    const small = yield* call(compressOrKeep, uri, { name: 'Parking photo', use: 'parking' });
    const file = yield* call(storeFile, { photoName, type, uri: small });
    givenForEnd(rentalId).parkingPhoto = file;
    return file;
  } catch (error) {
    yield* put(setError({ error }));
    return undefined;
  }
}

export const afterRideRoot$ = endedByLogout(function* () {
  yield* watch('latest', takePhoto, takePhoto$);
  yield* watch('latest', submitFeedback, submitFeedback$);
});
