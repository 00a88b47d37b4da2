import { useFocusEffect } from '@react-navigation/native';
import { useCallback } from 'react';
import { isFailure } from '#/foundation/failure';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { getRidePasses, selectRidePasses } from '../products/packages';

/**
 * The ride passes on sale and those that the rider holds, loaded anew when they come back: a pass may have been
 * paid elsewhere.
 */
export function useRidePasses() {
  const dispatch = useAppDispatch();
  const ridePasses = useAppSelector(selectRidePasses);
  const fetchingRidePasses = useAppSelector(({ packages }) => packages.getRidePasses.inProgress);
  const hasFailed = useAppSelector(({ packages }) => isFailure(packages.getRidePasses.errors));
  const fetch = useCallback(() => void dispatch(getRidePasses()), [dispatch]);
  useFocusEffect(fetch);
  return { ridePasses, fetchingRidePasses, hasFailed, getRidePasses: fetch };
}
