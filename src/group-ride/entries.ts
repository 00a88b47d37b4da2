import { isAuthorized } from '#/backend/auth/selectors';
import { useGetActiveReservationsQuery, useSelectedVehicle } from '#/backend/queries';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { Settings, useSettings } from '#/components/settings';
import { FREE_FLOATING } from '#/foundation/constants';
import { useAppSelector } from '#/foundation/store';
import { useActiveRental, useSheetNavigation } from '#/map/sheets';
import { useAddVehicleToGroup } from './add-vehicle';
import { useCategoryGroupLimits } from './capacity';
import { useAddGroupVehicle, useOpenGroupRideRules } from './open-rules';
import type { GroupVehicleSeed } from './state';
import { useIsGroupRide } from './use-is-group-ride';

type SheetSource = 'vehicle_sheet' | 'vehicle_sheet_tile' | 'rental_sheet' | 'rental_sheet_tile';

/** True while the rider looks for a vehicle and has none yet. Visitors never have one. */
export function useIsOnDemandMapIdle() {
  const isLooking = useAppSelector(({ map }) => map.mapTabVisible && map.appMode === FREE_FLOATING);
  const isSignedIn = useAppSelector(isAuthorized);
  const { hasNone } = useGetActiveReservationsQuery(undefined, {
    skip: !isSignedIn,
    selectFromResult: ({ data }) => ({
      hasNone: data?.every(({ state }) => state !== 'ACTIVE' && state !== 'RESERVATION') ?? false,
    }),
  });
  return Boolean(isLooking && (hasNone || !isSignedIn));
}

/** The way to a group ride from the map's bottom bar. */
export function useMapGroupRideEntry() {
  const hasSheets = useNewVehicleSheetUiEnabled();
  const isIdle = useIsOnDemandMapIdle();
  const isGroupRide = useIsGroupRide();
  const { allowsAnyGroup } = useCategoryGroupLimits();
  const openRules = useOpenGroupRideRules();
  return {
    isVisible: hasSheets && isIdle && !isGroupRide && allowsAnyGroup,
    open: () => openRules('map'),
  };
}

/** The way to a group ride from the sheet of a vehicle, which starts the group or joins it. */
export function useVehicleSheetGroupRideEntry({
  vehicleId,
  codeScanned,
}: {
  vehicleId?: number;
  codeScanned?: boolean;
}) {
  const { currentData: vehicle } = useSelectedVehicle(vehicleId);
  const needsScan = useSettings().hasSetting(Settings.RENTAL, ({ qrUnlock }) => qrUnlock) && !codeScanned;
  const sheets = useSheetNavigation();
  const isIdle = useIsOnDemandMapIdle();
  const isGroupRide = useIsGroupRide();
  const { limitOf } = useCategoryGroupLimits();
  const { add: addVehicle, capacity } = useAddVehicleToGroup();
  const { add: scanNext } = useAddGroupVehicle();
  const openRules = useOpenGroupRideRules();

  const limit = vehicle ? limitOf(vehicle.categoryId) : 1;
  const seed: GroupVehicleSeed | undefined = vehicle && {
    vehicleId: vehicle.id,
    code: vehicle.code,
    categoryId: vehicle.categoryId,
    branchId: vehicle.branchId,
  };
  const isInGroup = Boolean(vehicle && capacity.checkAdd(vehicle)?.reason === 'already_in_group');
  const canJoin = isIdle && limit > 1;
  return {
    isVisible: canJoin && !isGroupRide,
    isAddVisible: canJoin && isGroupRide,
    isInGroup,
    limit,
    open(source: SheetSource) {
      if (seed) openRules(source, needsScan ? { scanFirst: true } : { seed });
    },
    async add() {
      if (!seed || isInGroup) return;
      if (needsScan) return scanNext();
      const { ok } = await addVehicle(seed, 'vehicle_sheet');
      if (ok) sheets.navigate('ActiveRental', { view: 'all' });
    },
  };
}

/** The way to a group ride from the sheet of the one ride that the rider has. */
export function useRentalSheetGroupRideEntry() {
  const { activeRentals } = useActiveRental();
  const isGroupRide = useIsGroupRide();
  const { limitOf } = useCategoryGroupLimits();
  const openRules = useOpenGroupRideRules();
  const [rental] = activeRentals;
  const limit = rental ? limitOf(rental.vehicle?.categoryId) : 1;
  return {
    isVisible: activeRentals.length === 1 && !isGroupRide && limit > 1,
    limit,
    open: (source: SheetSource) => openRules(source),
  };
}
