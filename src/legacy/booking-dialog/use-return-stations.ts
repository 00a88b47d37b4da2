import { useCallback, useEffect, useRef, useState } from 'react';
import { getIntersectableBranchesApi } from '#/backend/endpoints';
import type { Branch } from '#/foundation/records';

const byName = (one: Branch, other: Branch) => (one.name ?? '').localeCompare(other.name ?? '');

/** The return stations, loaded anew with each opening: the operator may have changed where vehicles can go. */
export function useReturnStations(branchId?: number) {
  const [stations, setStations] = useState<Branch[]>([]);
  const [isLoading, setIsLoading] = useState(false);
  const [isError, setIsError] = useState(false);
  const latest = useRef(0);
  const load = useCallback(async () => {
    if (!branchId) return;
    latest.current += 1;
    const question = latest.current;
    setIsLoading(true);
    setIsError(false);
    try {
      const { data } = await getIntersectableBranchesApi(branchId);
      // The rider may have gone on to another station, whose answer is still to come.
      if (question !== latest.current) return;
      setStations([...(data || [])].sort(byName));
    } catch (error) {
      if (question !== latest.current) return;
      if (__DEV__) console.log('Error fetching intersectable branches', error);
      setIsError(true);
    }
    setIsLoading(false);
  }, [branchId]);
  useEffect(() => void load(), [load]);
  return { stations, isLoading, isError, load };
}
