import { useEffect } from 'react';
import { useAppDispatch } from '#/foundation/store';
import { showRide } from './actions';

/** Tells the map which of several rides is on its sheet: whatever stands around that sheet is about the same one. */
export function useShowRide(id: number | undefined) {
  const dispatch = useAppDispatch();
  useEffect(() => {
    dispatch(showRide(id ?? null));
  }, [dispatch, id]);
}
