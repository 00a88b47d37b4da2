import type { BluetoothMode, CurrentRental, Rental } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { lockKeyOf } from '../ride-records';

const modeOf = ({ map }: RootState, categoryId: number | undefined) =>
  map.vehiclesCategories.categories?.find(({ id }) => id === categoryId)?.appProperties?.bluetooth;

export const bluetoothModeForRental = (state: RootState, rental: CurrentRental) =>
  modeOf(state, rental.vehicle?.categoryId);

const modes: (BluetoothMode | undefined)[] = ['MANDATORY', 'SUPPORTED', 'OFFLINE'];

/**
 * Whether the ride's lock can be moved by the app. A booking whose vehicle isn't known yet counts by its category.
 */
export const supportsBluetoothForRental = (state: RootState, rental: CurrentRental) =>
  modes.includes(
    modeOf(state, rental.vehicle?.categoryId ?? state.map.activeBooking.booking?.vehicleCategoryId),
  );

/** @public */
export const bluetoothModeSelector = (state: RootState) => bluetoothModeForRental(state, state.map.rental);

/**
 * Whether the phone has to open this vehicle, and nobody knows that it has. A ride that isn't parked may stand before a
 * closed vehicle: its lock was out of reach at the start, the app was ended on the way, or the phone closed it for an
 * end that was refused.
 */
export const selectIsShut = (state: RootState, rental: Rental) =>
  ['MANDATORY', 'SUPPORTED'].includes(bluetoothModeForRental(state, rental) ?? '') &&
  !state.map.openLocks.includes(lockKeyOf(rental));

export const supportsBluetoothSelector = (state: RootState) =>
  supportsBluetoothForRental(state, state.map.rental);
