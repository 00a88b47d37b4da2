import { isAuthorized } from '#/backend/auth/selectors';
import { useGetActiveReservationsQuery } from '#/backend/queries';
import { FREE_FLOATING } from '#/foundation/constants';
import { useAppSelector } from '#/foundation/store';

type SheetSource = 'vehicle_sheet' | 'vehicle_sheet_tile' | 'rental_sheet' | 'rental_sheet_tile';

/** The rider looks for a vehicle and has none yet. */
export function useIsOnDemandMapIdle() {
  const isLooking = useAppSelector(({ map }) => map.mapTabVisible && map.appMode === FREE_FLOATING);
  const isSignedIn = useAppSelector(isAuthorized);
  const { hasNone } = useGetActiveReservationsQuery(undefined, {
    skip: !isSignedIn,
    selectFromResult: ({ data }) => ({
      hasNone: data?.every(({ state }) => state !== 'ACTIVE' && state !== 'RESERVATION') ?? false,
    }),
  });
  return Boolean(isLooking && hasNone);
}

const nothing = () => {};

// Nobody can join a group before its rules can be read. Until then no way leads there.
const mapEntry = { isVisible: false, open: nothing };
const rentalSheetEntry = { isVisible: false, limit: 1, open: (_source: SheetSource) => {} };
const vehicleSheetEntry = { ...rentalSheetEntry, isAddVisible: false, isInGroup: false, add: nothing };

/** From the map's bottom bar. */
export const useMapGroupRideEntry = () => mapEntry;
/** From the sheet of a vehicle, which starts the group or joins it. */
export const useVehicleSheetGroupRideEntry = (_vehicle: { vehicleId?: number; codeScanned?: boolean }) =>
  vehicleSheetEntry;
/** From the sheet of the one ride that the rider has. */
export const useRentalSheetGroupRideEntry = () => rentalSheetEntry;
