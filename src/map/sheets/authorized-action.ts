import { useCallback } from 'react';
import { isAuthorized } from '#/backend/auth/selectors';
import { NavigationService } from '#/foundation/navigation';
import { getState } from '#/foundation/store';

/** Runs what needs an account; a visitor comes to the ways to sign in instead. */
export const useAuthorizedAction = () =>
  useCallback((action: () => void) => {
    if (isAuthorized(getState())) action();
    else NavigationService.navigate('LoginOptions');
  }, []);
