import { useEffect } from 'react';
import { setUserPosition, type UserPosition } from '#/foundation/state/home';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { subscribeAppState } from '#/platform/app-state';

interface Props {
  checkLocationPermission(): Promise<unknown>;
  getPosition(): Promise<UserPosition>;
}

/** Keeps the rider's position up to date for as long as the phone lets the app know it. */
export function UserPositionSync({ checkLocationPermission, getPosition }: Props) {
  const dispatch = useAppDispatch();
  const isAllowed = useAppSelector(({ map }) => map.isEnabledLocation);

  // The rider may come back from the phone's settings.
  useEffect(
    () =>
      subscribeAppState((state) => {
        if (state === 'active') checkLocationPermission();
      }),
    [checkLocationPermission],
  );

  useEffect(() => {
    if (!isAllowed) {
      dispatch(setUserPosition(null));
      return;
    }
    let isLatest = true;
    getPosition().then(
      ({ latitude, longitude }) => {
        if (isLatest) dispatch(setUserPosition({ latitude, longitude }));
      },
      // In a garage the last position is better than none.
      () => {},
    );
    return () => {
      isLatest = false;
    };
  }, [isAllowed, getPosition, dispatch]);

  return null;
}
