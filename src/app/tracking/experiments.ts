import { useEffect } from 'react';
import { ExperimentService } from '#/backend/experiments';
import { subscribeAppState } from '#/platform/app-state';

/** A rider who comes back gets the features as they are now. */
export const useExperimentForegroundRefetch = () =>
  useEffect(
    () =>
      subscribeAppState((state) => {
        if (state === 'active') ExperimentService.refetch();
      }),
    [],
  );
