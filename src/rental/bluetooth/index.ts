/** The one door to the vehicles' own locks. */
export type { LockDriver } from './driver';
export { bluetoothLock } from './facade';
/** @public */
export {
  clearLockDataForBooking,
  postRentalOperationHandler,
  postRentalOperationHandlerFor,
  prefetchLockDataForBooking,
  preRentalOperationHandler,
  preRentalOperationHandlerFor,
} from './handlers';
export { getLockData } from './lock-data';
