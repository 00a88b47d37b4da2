import { useEffect } from 'react';
import { isAuthorized } from '#/backend/auth/selectors';
import { NavigationService, navigationRef } from '#/foundation/navigation';
import { selectPendingTermsRefusal, termsRefusalHandled } from '#/foundation/state/terms-refusal';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { canOpenTermsRefusal } from './rules';

/** Opens the terms over whatever the rider is doing once the backend has refused a request for them. */
export function useTermsRefusalPrompt() {
  const dispatch = useAppDispatch();
  const refusal = useAppSelector(selectPendingTermsRefusal);
  useEffect(() => {
    if (!refusal) return;
    // The terms wait a moment: the request's own screen hears of the refusal first.
    const timer = setTimeout(() => {
      dispatch(termsRefusalHandled());
      const isTermsScreenOpen = navigationRef.getCurrentRoute()?.name === 'TermsAcceptance';
      if (canOpenTermsRefusal({ isAuthorized: isAuthorized(getState()), isTermsScreenOpen })) {
        NavigationService.push('TermsAcceptance', { refusal });
      }
    });
    return () => clearTimeout(timer);
  }, [refusal, dispatch]);
}
