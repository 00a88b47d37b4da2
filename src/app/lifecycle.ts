import { isSignedIn, newUserEvent, setAppState } from '#/foundation/actions/auth';
import { captureException } from '#/foundation/crash-reports';
import { checkLocationPermission } from '#/foundation/places/position';
import { setNetInfo } from '#/foundation/state/net-info';
import { dispatch, getState } from '#/foundation/store';
import { checkLanguageRestart } from '#/foundation/texts/layout-direction';
import type { AppLifecycle } from '#/platform/app-state/types';
import type { NetworkState } from '#/platform/network-state/types';
import { getActiveRental, getAllVehicles, openActiveBookingDialog } from '#/rental/actions';

/** Starts the app's check anew, unless the first start is still running: that does all of this itself. */
function initApp() {
  if (!getState().auth.isInitialIsSignedInProgress) dispatch(isSignedIn());
}

/** Brings up to date what may have changed while the rider looked elsewhere. */
async function appActivated() {
  await checkLanguageRestart();
  await checkLocationPermission();
  dispatch(newUserEvent({ type: 'APP_ACTIVATE' }));
  dispatch(getActiveRental());
  dispatch(openActiveBookingDialog(true));
  dispatch(getAllVehicles({ forceFetch: true }));
  initApp();
}

export const updateNetInfo = (report: NetworkState) => dispatch(setNetInfo(report));

const appDeactivated = () => dispatch(newUserEvent({ type: 'APP_INACTIVATE' }));

/** What follows when the app goes to the background and comes back. */
export function createAppStateHandler(last: AppLifecycle) {
  let isFirstReturn = true;
  return (state: AppLifecycle) => {
    if (last !== 'active' && state === 'active') {
      // The first return is no real one: the permission prompts of the first start send the app away and
      // back.
      if (isFirstReturn) initApp();
      else appActivated().catch((error) => captureException(error, 'return to the app'));
      isFirstReturn = false;
    }
    if (last !== 'background' && state === 'background') appDeactivated();
    dispatch(setAppState(state));
    last = state;
  };
}
