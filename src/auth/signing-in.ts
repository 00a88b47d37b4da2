import { useAppSelector } from '#/foundation/store';

/**
 * From the rider's wish to sign in until the signed-in screens show. The tokens are there a moment before those,
 * and nobody should sign in once more meanwhile.
 */
export const useIsSigningIn = () =>
  useAppSelector(
    ({ auth, credentials }) =>
      credentials.inProgress || Boolean(credentials.accessToken) || auth.getCustomer.inProgress,
  );
