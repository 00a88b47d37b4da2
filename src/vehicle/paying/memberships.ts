import { isAuthorized } from '#/backend/auth/selectors';
import { useGetGroupMembershipsQuery } from '#/backend/queries';
import type { BusinessGroup } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';

const none: BusinessGroup[] = [];

/** The companies that pay for the rider's rides. The backend lists the one that counts first. */
export function useGetGroupMemberships() {
  const isSignedIn = useAppSelector(isAuthorized);
  const { data = none, ...query } = useGetGroupMembershipsQuery(undefined, { skip: !isSignedIn });
  return { ...query, data, hasBusinessMemberships: data.length > 0 };
}
