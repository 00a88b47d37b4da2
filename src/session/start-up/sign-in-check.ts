import type { Task } from 'redux-saga';
import { all, call, cancelled, delay, join, put, race, select, spawn, take } from 'typed-redux-saga';
import {
  selectIsInitialRouteHandled,
  selectRentalSettings,
  selectUpdateAppVersion,
} from '#/backend/auth/selectors';
import { initializeAnalyticsSession$, resolveConsentGate$ } from '#/backend/consent';
import { markLaunchedSignedIn } from '#/backend/onboarding/session';
import { OnboardingService } from '#/backend/queries/onboarding';
import { getDockingStations$ } from '#/bookings/docking-workflows';
import {
  appLoaded,
  getCustomer,
  isSignedIn,
  isSignedInFail,
  isSignedInSuccess,
  logoutUser,
  newUserEvent,
  setInitialIsSignedFinished,
  setInitialIsSignedInProgress,
} from '#/foundation/actions/auth';
import { setError } from '#/foundation/actions/error';
import { now } from '#/foundation/dates/clock';
import { toFailure } from '#/foundation/failure';
import { dispatch, type RootState } from '#/foundation/store';
import { getRentalAdditions } from '#/rental/actions';
import { selectAppMode, selectSelectedVehicle } from '#/rental/selectors';
import { getBranch$ } from '#/rental/surroundings/branches';
import { getVehiclesCategories$ } from '#/rental/surroundings/categories';
import { setPosition$ } from '#/rental/surroundings/position';
import { getActiveRadar$ } from '#/rental/surroundings/radar';
import { getAllVehicles$ } from '#/rental/surroundings/vehicles';
import { chooseAppMode$ } from './app-mode';
import { beginCheck, markIncomplete, noteLostAnswer } from './completeness';
import { addLinkingListeners$, followInitialRoute$ } from './links';
import { getRequiredDataForUser$ } from './rider-data';
import { checkIsUserInRoaming$ } from './roaming';
import { setupOneSignal$, setupZendesk$ } from './services';
import { applyColorSettings$, getSettingsKeys$, NO_SETTINGS } from './settings';
import { getLocalisation$ } from './texts';
import { waitAtMost } from './time-limit';
import { getTutorials$ } from './tutorials';

/** Milliseconds that the rider looks at the splash screen at most: for a position, and for everything together. */
const POSITION_LIMIT = 5_000;
const LOAD_LIMIT = 15_000;
/** What is left for loading where the settings have used all of that up: on such a line little else will come. */
const LEAST = 5000;
const CONSENT_LIMIT = 2000;

const holdsToken = ({ credentials }: RootState) => Boolean(credentials.accessToken);

/** From the splash screen to the app, and again at each return to the foreground. */
export function* isSignedIn$({ payload }: ReturnType<typeof isSignedIn>) {
  // Who comes back to the splash screen still has everything before them.
  const firstOpen = payload?.firstOpen || !(yield* select(({ auth }: RootState) => auth.appLoaded));
  const isWhole = beginCheck() || firstOpen;
  const end = now() + LOAD_LIMIT;
  try {
    if (firstOpen) yield* put(setInitialIsSignedInProgress());
    yield* call(getSettingsKeys$);
    if (yield* select(selectUpdateAppVersion)) return;

    const { logout } = yield* race({
      loaded: call(load$, firstOpen, isWhole, end),
      logout: call(awaitLogout$),
    });
    // Whoever has left in the middle of the start finds it made again for a visitor.
    if (logout && (logout.onSplash || firstOpen)) yield* put(isSignedIn({ firstOpen: true }));
  } catch (error) {
    // Who holds tokens stays signed in: only the operator's refusal ends a session, and that clears them.
    const hasToken = yield* select(holdsToken);
    // Without any settings there is only the alert that offers a restart, until the network changes.
    if (toFailure(error).message === NO_SETTINGS) {
      markIncomplete();
    } else {
      if (hasToken) yield* put(isSignedInSuccess());
      yield* waitAtMost(LOAD_LIMIT)({ analytics: initializeAnalyticsSession$ });
      yield* put(appLoaded());
    }
    yield* put(setError({ error, action: hasToken ? undefined : isSignedInFail }));
  } finally {
    // A newer check goes on in place of a cancelled one, and ends it.
    if (yield* cancelled()) {
      markIncomplete();
    } else {
      yield* call(applyColorSettings$);
      yield* put(setInitialIsSignedFinished());
    }
  }
}

function* load$(firstOpen: boolean, isWhole: boolean, end: number) {
  const hasToken = yield* select(holdsToken);
  const isMapOpen = yield* select(({ auth }: RootState) => auth.appLoaded);
  const wait$ = waitAtMost(Math.max(LEAST, end - now()));
  yield* wait$({
    position: () => findPosition$(hasToken),
    texts: getLocalisation$,
    branches: getBranch$,
    vehicles: getAllVehicles$,
    categories: () => getVehiclesCategories$({ withBranchFilter: false }),
    push: setupOneSignal$,
    radar: getActiveRadar$,
    tutorials: getTutorials$,
    consent: askForConsent$,
  });
  // Who is on the map already has chosen, and a line that comes back changes nothing about that.
  const hasChosen = isMapOpen && isWhole && Boolean(yield* select(selectAppMode));
  if (!hasChosen) yield* wait$({ appMode: chooseAppMode$ });
  if ((yield* select(selectRentalSettings)).dockingStations) {
    yield* wait$({ dockingStations: getDockingStations$ });
  }
  yield* wait$({ roaming: () => checkIsUserInRoaming$(hasToken) });
  const isRouteHandled = yield* select(selectIsInitialRouteHandled);
  yield* wait$({ links: () => addLinkingListeners$(isRouteHandled) });

  if (!hasToken) {
    yield* wait$({ analytics: initializeAnalyticsSession$ });
    // The link's own way marks the app as loaded.
    if (!(yield* followInitialRoute$())) yield* put(appLoaded());
    return;
  }

  yield* put(isSignedInSuccess());
  if (firstOpen) markLaunchedSignedIn();
  if (isWhole) yield* getRequiredDataForUser$(wait$);
  else yield* put(getCustomer());
  if (firstOpen) yield* put(newUserEvent({ type: 'APP_START' }));
  dispatch(OnboardingService.endpoints.getNextStep.initiate(undefined, { subscribe: false })).then(
    ({ error }) => noteLostAnswer(error),
  );
  yield* wait$({ analytics: initializeAnalyticsSession$ });
  // Those of a vehicle that the rider is looking at stay: the general ones may offer what it doesn't.
  if (!(yield* select(selectSelectedVehicle)).id) yield* put(getRentalAdditions());
  yield* put(appLoaded());
  yield* wait$({ chat: setupZendesk$ });
  yield* followInitialRoute$();
}

/** Only the nearest branch depends on it. Who is found late, as in a garage, gets that branch late. */
function* findPosition$(hasToken: boolean) {
  const search = yield* spawn(setPosition$);
  const { late } = yield* race({ found: join(search), late: delay(POSITION_LIMIT) });
  if (late) yield* spawn(resolveLate$, search, hasToken);
}

function* resolveLate$(search: Task, hasToken: boolean) {
  const { found } = yield* race({ found: all([join(search)]), logout: take(logoutUser) });
  const position = yield* select(({ map }: RootState) => map.setPosition.position);
  if (found && position)
    yield* race({ done: call(checkIsUserInRoaming$, hasToken), logout: take(logoutUser) });
}

/** The rider may take their time: what they answer later counts all the same. */
function* askForConsent$() {
  yield* race({ settled: call(resolveConsentGate$), late: delay(CONSENT_LIMIT) });
}

function* awaitLogout$() {
  const isOnSplash = ({ auth }: RootState) => !auth.appLoaded;
  for (;;) {
    const onSplash = yield* select(isOnSplash);
    const action = yield* take('*');
    if (logoutUser.match(action)) return { onSplash };
  }
}
