import { createAction, createReducer } from '@reduxjs/toolkit';
import type { FileUpload } from '#/backend/endpoints';
import type { StoredFile } from '#/backend/files';
import { logoutUser } from '#/foundation/actions/auth';
import { failureAction, idle, type RequestState, trackRequest } from '#/foundation/state/slice';
import {
  rentalOperationSuccess,
  submitFeedback,
  submitFeedbackFail,
  submitFeedbackSuccess,
} from '#/rental/actions';

/** A photo of the vehicle as it stands at the end of a ride. */
export interface ParkingPhoto extends Omit<FileUpload, 'private'> {
  rentalId?: number;
  selectedRental?: { id?: number };
}
type StoredParkingPhoto = Partial<StoredFile> & { rentalId?: number };

// The second blank belongs to the types of these actions.
export const takePhoto = createAction<ParkingPhoto>('[VERIFICATION]  take photo');
/** The stored photo; nothing, or an empty record, forgets it. */
export const takePhotoSuccess = createAction<StoredParkingPhoto | undefined>(
  '[VERIFICATION]  take photo success',
);
export const takePhotoFail = failureAction('[VERIFICATION]  take photo fail');

// The parking photo stands beside the rider's other photos in the state.
declare module '#/onboarding/verification/state' {
  interface VerificationState {
    takePhoto: ParkingPhotoState;
    submitFeedback: FeedbackState;
  }
}
type ParkingPhotoState = RequestState<'file', StoredParkingPhoto | undefined>;
type FeedbackState = RequestState<'feedback', unknown>;
const noPhoto: ParkingPhotoState = idle('file', {});
const noFeedback: FeedbackState = idle('feedback', {});

export const afterRideReducers = {
  takePhoto: createReducer(noPhoto, (builder) => {
    trackRequest(builder, [takePhoto, takePhotoSuccess, takePhotoFail], (state) => state, 'file')
      // The photo is forgotten after each ride: the next end needs a new one.
      .addCase(rentalOperationSuccess, () => noPhoto)
      .addCase(logoutUser, () => noPhoto);
  }),
  submitFeedback: createReducer(noFeedback, (builder) => {
    trackRequest(
      builder,
      [submitFeedback, submitFeedbackSuccess, submitFeedbackFail],
      (state) => state,
      'feedback',
    ).addCase(logoutUser, () => noFeedback);
  }),
};
