import { isAuthorized } from '#/backend/auth/selectors';
import { useGetActiveRentalsQuery } from '#/backend/queries';
import { useAppSelector } from '#/foundation/store';
import { isGroupRide } from './state';

export function useIsGroupRide() {
  const isSignedIn = useAppSelector(isAuthorized);
  const { data = [] } = useGetActiveRentalsQuery(undefined, { refetchOnFocus: true, skip: !isSignedIn });
  return useAppSelector(({ groupRide }) => isGroupRide(groupRide, data));
}
