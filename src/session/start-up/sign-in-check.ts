import type { Task } from 'redux-saga';
import { all, call, cancelled, delay, join, put, race, select, spawn, take } from 'typed-redux-saga';
import {
  selectIsInitialRouteHandled,
  selectRentalSettings,
  selectUpdateAppVersion,
} from '#/backend/auth/selectors';
import { initializeAnalyticsSession$, resolveConsentGate$ } from '#/backend/consent';
import { markLaunchedSignedIn } from '#/backend/onboarding/session';
import { askingOnce } from '#/backend/queries/base';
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

/** Milliseconds that the splash screen stands at most: for a position, and for everything together. */
const POSITION_LIMIT = 5_000;
const LOAD_LIMIT = 15_000;
/**
 * Milliseconds left for the rest of the start when the settings have used up nearly all: on such a line
 * little else will come.
 */
const LEAST = 5000;
const CONSENT_LIMIT = 2000;

const holdsToken = ({ credentials }: RootState) => Boolean(credentials.accessToken);

/**
 * The app's start, from the splash screen to the map. It runs again, without the splash screen, at each
 * return to the app.
 */
export function* isSignedIn$({ payload }: ReturnType<typeof isSignedIn>) {
  // While the splash screen shows, everything is still to be loaded, as at the first start.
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
    // A rider who has signed out in the middle of the start gets a new one, as a visitor.
    if (logout && (logout.onSplash || firstOpen)) yield* put(isSignedIn({ firstOpen: true }));
  } catch (error) {
    // A rider with tokens stays signed in: only the operator's refusal ends a session, and that clears them.
    const hasToken = yield* select(holdsToken);
    // Without any settings the app stays closed: the rider sees the alert that offers a restart, until the
    // network changes.
    if (toFailure(error).message === NO_SETTINGS) {
      markIncomplete();
    } else {
      if (hasToken) yield* put(isSignedInSuccess());
      yield* waitAtMost(LOAD_LIMIT)({ analytics: initializeAnalyticsSession$ });
      yield* put(appLoaded());
    }
    yield* put(setError({ error, action: hasToken ? undefined : isSignedInFail }));
  } finally {
    // A cancelled start leaves its end to the newer one that took its place.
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
  // The app mode stays when the rider is on the map already and only the connection came back.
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
    // Following a link shows the app by itself.
    if (!(yield* followInitialRoute$())) yield* put(appLoaded());
    return;
  }

  yield* put(isSignedInSuccess());
  if (firstOpen) markLaunchedSignedIn();
  if (isWhole) yield* getRequiredDataForUser$(wait$);
  else yield* put(getCustomer());
  if (firstOpen) yield* put(newUserEvent({ type: 'APP_START' }));
  dispatch(OnboardingService.endpoints.getNextStep.initiate(undefined, askingOnce)).then(({ error }) =>
    noteLostAnswer(error),
  );
  yield* wait$({ analytics: initializeAnalyticsSession$ });
  // Additions of a vehicle that the rider is looking at stay: the general ones may offer what it doesn't.
  if (!(yield* select(selectSelectedVehicle)).id) yield* put(getRentalAdditions());
  yield* put(appLoaded());
  yield* wait$({ chat: setupZendesk$ });
  yield* followInitialRoute$();
}

/**
 * Looks for the rider's position. Only the nearest branch depends on it, so when it comes late, as in a
 * garage, that branch comes late too.
 */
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

/** Asks for consent without holding up the start for long: a later answer counts all the same. */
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
