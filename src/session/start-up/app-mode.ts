import { put, select } from 'typed-redux-saga';
import { selectBooking } from '#/backend/auth/selectors';
import { FREE_FLOATING, STATION_BASED } from '#/foundation/constants';
import type { RootState } from '#/foundation/store';
import { setModeApp } from '#/rental/actions';

/** Vehicles around the rider, or stations: as the operator wishes, unless the rider is at the stations. */
export function* chooseAppMode$() {
  const { booking, properties } = yield* select(selectBooking);
  const { appMode, chooseEndStationOperation } = yield* select(({ map }: RootState) => map);
  if (appMode !== STATION_BASED) yield* put(setModeApp(booking ? properties.default : FREE_FLOATING));
  if (chooseEndStationOperation.opened) yield* put(setModeApp(STATION_BASED));
}
