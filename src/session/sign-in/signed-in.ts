import type { UnknownAction } from '@reduxjs/toolkit';
import { put, select } from 'typed-redux-saga';
import { selectRentalSettings } from '#/backend/auth/selectors';
import { sendTrackingConsent$ } from '#/backend/consent';
import { getDockingStations$ } from '#/bookings/docking-workflows';
import { getAllBusinesses } from '#/profile/business/state';
import { getBranch$ } from '#/rental/surroundings/branches';
import { getRequiredDataForUser$ } from '../start-up/rider-data';
import { checkIsUserInRoaming$ } from '../start-up/roaming';
import { setupOneSignal$ } from '../start-up/services';
import { waitAtMost } from '../start-up/time-limit';

/**
 * Milliseconds after which the rider is led on, whatever is still missing. They are signed in once the tokens
 * are kept, and nothing that comes after takes that back.
 */
const LIMIT = 15_000;
export const waitAfterSignIn = () => waitAtMost(LIMIT);
type Wait = ReturnType<typeof waitAfterSignIn>;

/** Shows the signed-in screens, with the stations and the business accounts that they offer. */
export function* showSignedIn$(success: UnknownAction, wait$: Wait) {
  const { dockingStations } = yield* select(selectRentalSettings);
  if (dockingStations) yield* wait$({ dockingStations: getDockingStations$ });
  yield* put(success);
  yield* put(getAllBusinesses());
}

export const loadRider$ = (wait$: Wait) =>
  wait$({
    consent: () => sendTrackingConsent$('login'),
    rider: () => getRequiredDataForUser$(wait$),
    branches: getBranch$,
    push: setupOneSignal$,
  });

export const checkRoaming$ = (wait$: Wait) => wait$({ roaming: () => checkIsUserInRoaming$(true) });
