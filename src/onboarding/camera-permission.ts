import { setStatePermission } from '#/foundation/actions/auth';
import { type Opening, useAppNavigation } from '#/foundation/navigation';
import { type AppDispatch, useAppDispatch } from '#/foundation/store';
import { checkPermission, requestPermission } from '#/platform/permissions';

interface Options {
  /** The rider can come back from the screen that explains why the camera is needed. */
  returnToPreviousScreen?: boolean;
  /** The screen that needs the camera. */
  routeName?: string;
}

/**
 * Asks for the camera, and resolves when it may be used. Otherwise the rider reads why it is needed, and this
 * rejects: with a reason only when the phone failed to say.
 */
export async function checkCameraPermissions(
  navigation: { navigate: Opening },
  dispatch: AppDispatch,
  { returnToPreviousScreen, routeName }: Options = {},
): Promise<void> {
  let state = await checkPermission('camera');
  if (state === 'denied') state = await requestPermission('camera');
  if (state === 'granted') return;
  navigation.navigate(
    'PermissionManagement',
    returnToPreviousScreen ? { showBackButton: true, showCloseButton: false } : undefined,
  );
  dispatch(
    setStatePermission({ type: 'camera', headerTitle: 'PermissionManagement.headerCamera', routeName }),
  );
  throw undefined;
}

export function useCheckCameraPermissions() {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  return (options?: Options) => checkCameraPermissions(navigation, dispatch, options);
}
