import { useEffect } from 'react';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { getRidePasses, selectRidePasses } from '../products/packages';

/** What the operator sells as ride passes, fetched anew for each screen that opens. */
export function useRidePasses() {
  const dispatch = useAppDispatch();
  const ridePasses = useAppSelector(selectRidePasses);
  const fetchingRidePasses = useAppSelector(({ packages }) => packages.getRidePasses.inProgress);
  const fetch = () => void dispatch(getRidePasses());
  useEffect(fetch, []);
  return { ridePasses, fetchingRidePasses, getRidePasses: fetch };
}
