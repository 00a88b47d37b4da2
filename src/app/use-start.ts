import { useEffect, useRef } from 'react';
import { isSignedIn } from '#/foundation/actions/auth';
import { askForLocation } from '#/foundation/places/position';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { fetchNetworkState } from '#/platform/network-state';

/** Milliseconds to wait for word about the network. A phone that says nothing gets its start all the same. */
const NETWORK_LIMIT = 2000;
const CHECK_DELAY = 500;

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/**
 * Runs the start when the app opens, behind the splash screen or behind the map that was there at once, and
 * again each time the splash screen comes back.
 */
export function useStart() {
  const dispatch = useAppDispatch();
  const isLoaded = useAppSelector(({ auth }) => auth.appLoaded);
  const isDue = useRef(true);

  useEffect(() => {
    let isShown = true;
    if (!isLoaded) isDue.current = true;
    const begin = async () => {
      if (!isLoaded) {
        await Promise.race([fetchNetworkState().catch(() => {}), pause(NETWORK_LIMIT)]);
        await pause(CHECK_DELAY);
      }
      if (!isShown || !isDue.current) return;
      isDue.current = false;
      // After a logout in the middle of a start, that goes on by itself.
      if (!getState().auth.inProgress) dispatch(isSignedIn({ firstOpen: true }));
      await askForLocation();
    };
    begin().catch((error) => console.warn('The location permission could not be asked for', error));
    return () => {
      isShown = false;
    };
  }, [isLoaded, dispatch]);
}
