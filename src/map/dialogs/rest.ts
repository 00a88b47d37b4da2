import { useDrawerStatus } from '@react-navigation/drawer';
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { isAuthorized } from '#/backend/auth/selectors';
import { useAppSelector } from '#/foundation/store';
import { openAlert } from '#/platform/alert';
import { subscribeTouches } from '../screen/touches';
import { useSheetStackContext } from '../sheets';
import { isAtRest } from './conditions';
import { useOpenDialogs } from './host';

/**
 * Milliseconds without a touch before the map counts as at rest. A dialog that opens by itself must not come under
 * a moving thumb.
 */
const REST = 2000;

/**
 * True while only the map and the list of nearby vehicles are open, and the rider hasn't touched them for a
 * moment.
 */
export function useIsAtRest() {
  const open = useOpenDialogs();
  const isFree = useAppSelector((state) => isAuthorized(state) && isAtRest(state, open));
  const isSheetOpen = useSheetStackContext().state !== undefined;
  const isMapInFront = useIsFocused();
  const isMenuOpen = useDrawerStatus() === 'open';
  const mayRest = isFree && !isSheetOpen && isMapInFront && !isMenuOpen;

  const [isResting, setResting] = useState(false);
  useEffect(() => {
    if (!mayRest) return;
    let timer: ReturnType<typeof setTimeout>;
    const wait = () => {
      clearTimeout(timer);
      timer = setTimeout(() => (openAlert() ? wait() : setResting(true)), REST);
    };
    wait();
    const stop = subscribeTouches(wait);
    return () => {
      clearTimeout(timer);
      stop();
      setResting(false);
    };
  }, [mayRest]);
  return mayRest && isResting;
}
