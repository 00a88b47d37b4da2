/** The one door to the vehicles' own locks. */
export type { LockDriver } from './driver';
export { bluetoothLock } from './facade';
export {
  clearLockDataForBooking,
  postRentalOperationHandlerFor,
  prefetchLockDataForBooking,
  preRentalOperationHandler,
  preRentalOperationHandlerFor,
} from './handlers';
export { getLockData } from './lock-data';
