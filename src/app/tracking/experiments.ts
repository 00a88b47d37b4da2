import { useEffect } from 'react';
import { ExperimentService } from '#/backend/experiments';
import { subscribeAppState } from '#/platform/app-state';

/** Fetches experiments anew at each return to the app: they may have changed while the rider was away. */
export function useExperimentForegroundRefetch() {
  useEffect(
    () =>
      subscribeAppState((state) => {
        if (state === 'active') void ExperimentService.refetch();
      }),
    [],
  );
}
