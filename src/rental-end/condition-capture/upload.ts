import { useRef, useState } from 'react';
import { compressOrKeep } from '#/backend/compress-image';
import { postRentalFilesApi } from '#/backend/endpoints';
import { type StoredFile, storeFile } from '#/backend/files';
import { removeActiveBooking } from '#/bookings/actions';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { captureException } from '#/foundation/crash-reports';
import { useAppDispatch } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { delay } from '#/foundation/values';
import { rentalOperation, selectSharingVehicle } from '#/rental/actions';

const ATTEMPTS = 3;

async function uploadSinglePhoto(uri: string, index: number) {
  const small = await compressOrKeep(uri, { name: 'Vehicle condition photo', use: 'vehicle-condition' });
  const photo = {
    photoName: `vehicle_condition_${index}.jpg`,
    type: 'image/jpg',
    uri: small,
    private: true,
  };
  for (let attempt = 1; ; attempt++) {
    try {
      return (await storeFile(photo)).id;
    } catch (error) {
      if (attempt === ATTEMPTS) throw error;
      await delay(1000 * attempt);
    }
  }
}

const reportFailure = (error: unknown) =>
  captureException(error, 'Vehicle condition photo upload failed', {
    title: 'PhotoUploadError',
    fingerprint: ['photo-upload', 'vehicle-condition'],
  });

interface Outcome {
  onSuccess(): void;
  /** Called when the upload has failed. Without a message the rider has been told already. */
  onError(message?: string): void;
}

/** Sends the photos of all corners, then ends the ride. */
export function useVehicleConditionUpload() {
  const { track } = useAnalytics();
  const dispatch = useAppDispatch();
  const isRunning = useRef(false);
  const [inProgress, setInProgress] = useState(false);
  /** The photos that have arrived, which aren't sent again when the rider tries once more. */
  const arrived = useRef(new Map<string, StoredFile['id']>());

  const send = async (uri: string, index: number) => {
    const id = arrived.current.get(uri) ?? (await uploadSinglePhoto(uri, index));
    arrived.current.set(uri, id);
    return id;
  };

  const upload = async (photoUris: string[], rentalId: number, { onSuccess, onError }: Outcome) => {
    if (isRunning.current) return;
    isRunning.current = true;
    setInProgress(true);
    try {
      const results = await Promise.allSettled(photoUris.map(send));
      const failures = results.filter((result) => result.status === 'rejected');
      if (failures.length) {
        for (const { reason } of failures) reportFailure(reason);
        return onError(strings('VehicleConditionCapture.uploadFailed'));
      }
      const fileIds = results.flatMap((result) => (result.status === 'fulfilled' ? [result.value] : []));
      await postRentalFilesApi({ rentalId, fileIds });
      track(AnalyticsEvent.ConditionCaptureCompleted, { photoCount: fileIds.length });
      onSuccess();
      dispatch(rentalOperation({ rentalId, state: 'END' }));
      dispatch(selectSharingVehicle({}));
      dispatch(removeActiveBooking());
    } catch {
      onError();
    } finally {
      isRunning.current = false;
      setInProgress(false);
    }
  };
  return { inProgress, upload };
}
