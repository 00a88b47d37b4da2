import { call, put } from 'typed-redux-saga';
import {
  type checkCameraPermission,
  checkCameraPermissionFail,
  setStatePermission,
} from '#/foundation/actions/auth';
import { CAMERA_ROUTE } from '#/foundation/constants';
import { NavigationService } from '#/foundation/navigation';
import { failingWith } from '#/foundation/workflow';
import { checkPermission, requestPermission } from '#/platform/permissions';

/** Opens the screen that needs the camera, or the one that explains why it is needed. */
export const checkCameraPermission$ = failingWith(
  checkCameraPermissionFail,
  function* ({ payload }: ReturnType<typeof checkCameraPermission>) {
    const { routeName = CAMERA_ROUTE, params, returnToPreviousScreen } = payload ?? {};
    let state = yield* call(() => checkPermission('camera'));
    if (state === 'denied') state = yield* call(() => requestPermission('camera'));
    if (state === 'granted') {
      NavigationService.navigate(routeName, params);
      return;
    }
    NavigationService.navigate(
      'PermissionManagement',
      returnToPreviousScreen ? { showBackButton: true, showCloseButton: false } : undefined,
    );
    yield* put(
      setStatePermission({ type: 'camera', headerTitle: 'PermissionManagement.headerCamera', routeName }),
    );
  },
);
