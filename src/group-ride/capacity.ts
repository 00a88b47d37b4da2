import { isAuthorized } from '#/backend/auth/selectors';
import {
  ALL_VEHICLE_CATEGORIES,
  RentalService,
  useGetActiveRentalsQuery,
  useGetActiveReservationsQuery,
  useGetVehicleCategoriesQuery,
} from '#/backend/queries';
import type { Rental } from '#/foundation/records';
import { getState, useAppSelector } from '#/foundation/store';
import { selectWaitingGroupVehicles, type WaitingGroupVehicle } from './state';

export interface GroupMember {
  vehicleId: number;
  code?: string;
  categoryId?: number;
}

/** The vehicles that take a place in the group: all that the rider rides, holds or has lined up. */
export function listMembers(
  rides: readonly Rental[],
  holdsAndRides: readonly Rental[],
  waiting: readonly WaitingGroupVehicle[],
): GroupMember[] {
  const holds = holdsAndRides.filter(({ state }) => state === 'RESERVATION');
  const taken = [...rides, ...holds].flatMap(({ vehicle }) =>
    vehicle?.id ? [{ vehicleId: vehicle.id, code: vehicle.code, categoryId: vehicle.categoryId }] : [],
  );
  const members = new Map<number, GroupMember>();
  for (const member of [...taken, ...waiting]) {
    if (!members.has(member.vehicleId)) members.set(member.vehicleId, member);
  }
  return [...members.values()];
}

type LimitOf = (categoryId?: number | null) => number;

/** How many vehicles the group can have. The strictest category decides. */
const groupLimit = (members: readonly Pick<GroupMember, 'categoryId'>[], limitOf: LimitOf) =>
  Math.min(...members.map(({ categoryId }) => limitOf(categoryId)));

export type CapacityRefusal =
  | { reason: 'already_in_group' | 'category_not_allowed'; limit?: undefined }
  | { reason: 'group_full'; limit: number };

/** Why the vehicle can't join, if it can't. */
export function checkMember(
  { id, categoryId }: { id: number; categoryId?: number },
  members: readonly GroupMember[],
  limitOf: LimitOf,
): CapacityRefusal | undefined {
  if (members.some(({ vehicleId }) => vehicleId === id)) return { reason: 'already_in_group' };
  if (limitOf(categoryId) <= 1) return { reason: 'category_not_allowed' };
  const limit = groupLimit([...members, { categoryId }], limitOf);
  return limit < members.length + 1 ? { reason: 'group_full', limit } : undefined;
}

/** How many vehicles of each kind a rider may have at once. */
export function useCategoryGroupLimits() {
  const { data: categories, refetch } = useGetVehicleCategoriesQuery(ALL_VEHICLE_CATEGORIES);
  const limitOf: LimitOf = (categoryId) =>
    Number(categories?.find(({ id }) => id === categoryId)?.sharedProperties?.concurrentRentalCount ?? 1);
  return {
    isLoaded: categories !== undefined,
    limitOf,
    allowsAnyGroup: Boolean(categories?.some(({ id }) => limitOf(id) > 1)),
    refetch,
  };
}

const { getActiveRentals, getActiveReservations } = RentalService.endpoints;
const selectRides = getActiveRentals.select();
const selectHoldsAndRides = getActiveReservations.select();

const normalize = (code: string) => code.trim().toUpperCase();
const onlyData = <Data>({ data }: { data?: Data }) => ({ data });

/** Who is in the group, and whether one more may join. */
export function useGroupCapacity() {
  const { isLoaded: areLimitsLoaded, limitOf, refetch } = useCategoryGroupLimits();
  const options = { skip: !useAppSelector(isAuthorized), selectFromResult: onlyData<Rental[]> };
  const { data: rides } = useGetActiveRentalsQuery(undefined, options);
  const { data: holdsAndRides } = useGetActiveReservationsQuery(undefined, options);
  const members = listMembers(rides ?? [], holdsAndRides ?? [], useAppSelector(selectWaitingGroupVehicles));
  const size = members.length;
  const limit = groupLimit(members, limitOf);
  const checkIn = (group: GroupMember[]) => (vehicle: { id: number; categoryId?: number }) =>
    checkMember(vehicle, group, limitOf);

  return {
    isLoaded: Boolean(areLimitsLoaded && rides && holdsAndRides),
    size,
    /** The number of vehicles that fit, once no more do. */
    fullLimit: areLimitsLoaded && size > 0 && size >= limit ? limit : undefined,
    isCodeInGroup: (code: string) =>
      members.some((member) => member.code && normalize(member.code) === normalize(code)),
    checkAdd: checkIn(members),
    /** The group as it is now, not when it was last drawn. */
    latest() {
      const state = getState();
      const group = listMembers(
        selectRides(state).data ?? [],
        selectHoldsAndRides(state).data ?? [],
        selectWaitingGroupVehicles(state),
      );
      return { size: group.length, checkAdd: checkIn(group) };
    },
    /** Loads the limits if they are missing: who tries again after a failure must not fail for the same list. */
    loadMissing() {
      if (!areLimitsLoaded) void refetch();
    },
  };
}
