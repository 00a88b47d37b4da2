/*
 * Delivers the photos and then ends the ride, telling the caller through its outcome callbacks.
 * One ref turns away a second call while the first is running, and another drops the result when
 * the screen has gone in the meantime.
 */
import { useEffect, useRef, useState } from 'react';
import { removeActiveBooking } from '#/bookings/actions';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { toFailure } from '#/foundation/failure';
import { useAppDispatch } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { rentalOperation, selectSharingVehicle } from '#/rental/actions';
import { deliverPhotos } from './kept-photos';

interface Outcome {
  onSuccess(): void;
  /** The reason is the operator's, if there is one. */
  onError(message: string, reason?: string): void;
}

/** Sends the photos of all corners, then ends the ride, unless its rider has left the screen meanwhile. */
export function useVehicleConditionUpload() {
  const { track } = useAnalytics();
  const dispatch = useAppDispatch();
  // A ref changes at once, whereas inProgress changes only with the next render, so two quick
  // calls would both still see false.
  const isRunning = useRef(false);
  const isShown = useRef(true);
  const [inProgress, setInProgress] = useState(false);
  useEffect(() => {
    // Set again here because React's Strict Mode cleans up and reruns effects on the same
    // component.
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);

  const upload = async (photoUris: string[], rentalId: number, { onSuccess, onError }: Outcome) => {
    if (isRunning.current) return;
    isRunning.current = true;
    setInProgress(true);
    try {
      const photoCount = await deliverPhotos(rentalId, photoUris);
      if (!isShown.current) return;
      track(AnalyticsEvent.ConditionCaptureCompleted, { photoCount });
      onSuccess();
      dispatch(rentalOperation({ rentalId, state: 'END' }));
      dispatch(selectSharingVehicle({}));
      dispatch(removeActiveBooking());
    } catch (error) {
      if (!isShown.current) return;
      onError(strings('VehicleConditionCapture.uploadFailed'), toFailure(error).data.userMessage);
    } finally {
      // This comes after onError: a retry called directly inside it would be turned away, while
      // one from a later button press goes through.
      isRunning.current = false;
      setInProgress(false);
    }
  };
  return { inProgress, upload };
}
