import { useAppSelector } from '#/foundation/store';

/**
 * Whether a sign-in is under way, from the rider's wish until the signed-in screens show. The tokens are
 * there a moment before those, and nobody should sign in once more meanwhile.
 */
export const useIsSigningIn = () =>
  useAppSelector(
    ({ auth, credentials }) =>
      credentials.inProgress || Boolean(credentials.accessToken) || auth.getCustomer.inProgress,
  );
