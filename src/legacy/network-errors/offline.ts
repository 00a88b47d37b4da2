import { useEffect, useRef, useState } from 'react';
import { now } from '#/foundation/dates/clock';
import { useAppSelector } from '#/foundation/store';

const USUAL_WAIT = 1000;
/** Milliseconds: a phone that wakes up needs a while to find its network. */
const WAKING_WAIT = 5000;
const WAKING = 10_000;

/** Whether the internet has been out of reach for longer than a moment. */
export function useIsOffline() {
  const netInfo = useAppSelector((state) => state.netInfo);
  const appState = useAppSelector(({ auth }) => auth.appState);
  const [isOffline, setOffline] = useState(false);
  const lastReturn = useRef(now());
  const lastAppState = useRef(appState);

  useEffect(() => {
    if (appState === 'active' && lastAppState.current !== 'active') lastReturn.current = now();
    lastAppState.current = appState;
    if (netInfo.isInternetReachable !== false) {
      setOffline(false);
      return;
    }
    const isWaking = now() - lastReturn.current < WAKING || appState !== 'active';
    const timer = setTimeout(setOffline, isWaking ? WAKING_WAIT : USUAL_WAIT, true);
    return () => clearTimeout(timer);
  }, [netInfo, appState]);

  return isOffline;
}
