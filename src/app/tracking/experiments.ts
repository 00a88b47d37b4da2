import { useEffect } from 'react';
import { ExperimentService } from '#/backend/experiments';
import { subscribeAppState } from '#/platform/app-state';

/** The features that are being tried out may have changed while the rider was away. */
export function useExperimentForegroundRefetch() {
  useEffect(
    () =>
      subscribeAppState((state) => {
        if (state === 'active') void ExperimentService.refetch();
      }),
    [],
  );
}
