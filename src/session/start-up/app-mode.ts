import { put, select } from 'typed-redux-saga';
import { selectBooking } from '#/backend/auth/selectors';
import { FREE_FLOATING, STATION_BASED } from '#/foundation/constants';
import type { RootState } from '#/foundation/store';
import { setModeApp } from '#/rental/actions';
import { selectIsRentalActive } from '#/rental/selectors';

/**
 * Chooses between vehicles around the rider and stations: as the operator wishes, unless the rider is at the
 * stations or has a vehicle.
 */
export function* chooseAppMode$() {
  const { booking, properties } = yield* select(selectBooking);
  const { appMode, chooseEndStationOperation } = yield* select(({ map }: RootState) => map);
  const hasVehicle = appMode === FREE_FLOATING && (yield* select(selectIsRentalActive));
  if (appMode !== STATION_BASED && !hasVehicle)
    yield* put(setModeApp((booking && properties.default) || FREE_FLOATING));
  if (chooseEndStationOperation.opened) yield* put(setModeApp(STATION_BASED));
}
