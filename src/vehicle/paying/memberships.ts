import { isAuthorized } from '#/backend/auth/selectors';
import { shownOf, useGetGroupMembershipsQuery } from '#/backend/queries';
import type { BusinessGroup } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';

const none: BusinessGroup[] = [];

/** The companies that pay for the rider's rides. The backend lists the one that counts first. */
export function useGetGroupMemberships() {
  const isSignedIn = useAppSelector(isAuthorized);
  const { data, ...query } = useGetGroupMembershipsQuery(undefined, {
    skip: !isSignedIn,
    selectFromResult: shownOf,
  });
  const memberships = data ?? none;
  return {
    ...query,
    isLoading: isSignedIn && !data && !query.isError,
    data: memberships,
    hasBusinessMemberships: memberships.length > 0,
  };
}
