import { useAppSelector } from '#/foundation/store';
import { useActiveRental } from '#/map/sheets';
import { isGroupRide } from './state';

export function useIsGroupRide() {
  const { activeRentals } = useActiveRental();
  return useAppSelector(({ groupRide }) => isGroupRide(groupRide, activeRentals));
}
