import { call, put, select, spawn } from 'typed-redux-saga';
import { selectInitialRoute } from '#/backend/auth/selectors';
import { appLoaded, clearInitialRoute, setInitialRoute } from '#/foundation/actions/auth';
import { captureException } from '#/foundation/crash-reports';
import { reach } from '#/foundation/workflow/reach';
import { getInitialLink } from '#/platform/links';

/** True once the link that opened the app was followed. The system goes on naming it, also after a logout. */
let isLaunchLinkTaken = false;

export function* addLinkingListeners$(isInitialRouteHandled: boolean) {
  const link = yield* call(getInitialLink);
  if (!isInitialRouteHandled) {
    yield* put(setInitialRoute(isLaunchLinkTaken ? null : link));
    isLaunchLinkTaken = true;
  }
  reach('LinkingService').init();
}

/** Opens the screen of the link that waits for the end of the start; false when there is none. */
export function* followInitialRoute$() {
  const link = yield* select(selectInitialRoute);
  if (!link) return false;
  yield* spawn(open$, `${link}${link.includes('?') ? '&' : '?'}initialRoute`);
  yield* put(clearInitialRoute());
  return true;
}

function* open$(link: string) {
  try {
    yield* call(() => reach('LinkingService').linkRoute(link, 'cold_start'));
  } catch (error) {
    captureException(error, 'launch link', { title: 'LaunchLinkError', fingerprint: ['launch-link'] });
    yield* put(appLoaded());
  }
}
