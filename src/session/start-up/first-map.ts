import { all, call, put, select, take } from 'typed-redux-saga';
import { selectAllSettings } from '#/backend/auth/selectors';
import { appLoaded } from '#/foundation/actions/auth';
import { setUserCredentials } from '#/foundation/actions/credentials';
import { ACTIVE_TENANT } from '#/foundation/constants';
import { captureException } from '#/foundation/crash-reports';
import { stateRestored } from '#/foundation/state/reset-to-initial';
import type { RootState } from '#/foundation/store';
import { storage } from '#/platform/storage';
import { chooseAppMode$ } from './app-mode';
import { addLinkingListeners$, followInitialRoute$ } from './links';
import { applyColorSettings$, selectIsUpdateForced } from './settings';
import { showKeptTexts$ } from './texts';

/**
 * Shows the map at once to a rider who was signed in, with what the phone knows, their ride first of all. The
 * whole start runs behind it, and stops those whose version or session is too old.
 */
export function* openFirstMap$() {
  try {
    yield* all([take(stateRestored), take(setUserCredentials)]);
    yield* call(showKeptTexts$);
    const isKnown = yield* select(isRiderKnown);
    if (!isKnown || !(yield* call(storage.getItem, ACTIVE_TENANT))) return;
    yield* call(applyColorSettings$);
    yield* call(chooseAppMode$);
    // Meanwhile the start may have shown the app already, or the rider may have signed out.
    if (!(yield* select(isRiderKnown))) return;
    yield* put(appLoaded());
    yield* call(addLinkingListeners$, false);
    yield* call(followInitialRoute$);
  } catch (error) {
    captureException(error, 'first map', { title: 'FirstMapError', fingerprint: ['first-map'] });
  }
}

function isRiderKnown(state: RootState) {
  const { isAuthorized, appLoaded: isLoaded, inProgress } = state.auth;
  return (
    isAuthorized &&
    !isLoaded &&
    !inProgress &&
    !selectAllSettings(state).isDefaultSettings &&
    Boolean(state.credentials.refreshToken) &&
    !selectIsUpdateForced(state)
  );
}
