import { createAction } from '@reduxjs/toolkit';
import type { HoldFeedback } from './map';

// The second blank belongs to the types.

/** The stored parking photo; an empty record forgets it. */
export const takePhotoSuccess = createAction<Record<string, unknown> | undefined>(
  '[VERIFICATION]  take photo success',
);
/** What the rider says of a ride, or of a hold that was given up. */
export const submitFeedback = createAction<HoldFeedback>('[VERIFICATION]  submit feedback');
