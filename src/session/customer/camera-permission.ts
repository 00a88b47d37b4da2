import { call } from 'typed-redux-saga';
import { type checkCameraPermission, checkCameraPermissionFail } from '#/foundation/actions/auth';
import { CAMERA_ROUTE } from '#/foundation/constants';
import { NavigationService } from '#/foundation/navigation';
import { dispatch } from '#/foundation/store';
import { failingWith } from '#/foundation/workflow';
import { checkCameraPermissions } from '#/onboarding/camera-permission';

/** Opens the screen that needs the camera, or the one that explains why the permission is needed. */
export const checkCameraPermission$ = failingWith(
  checkCameraPermissionFail,
  function* ({ payload }: ReturnType<typeof checkCameraPermission>) {
    const { routeName = CAMERA_ROUTE, params, returnToPreviousScreen } = payload ?? {};
    try {
      yield* call(checkCameraPermissions, NavigationService, dispatch, { routeName, returnToPreviousScreen });
    } catch (reason) {
      if (reason) throw reason;
      return;
    }
    NavigationService.navigate(routeName, params);
  },
);
