import type { BluetoothMode, CurrentRental } from '#/foundation/records';
import type { RootState } from '#/foundation/store';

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
export const supportsBluetoothSelector = (state: RootState) =>
  supportsBluetoothForRental(state, state.map.rental);
