import { useCallback, useMemo } from 'react';
import { selectRentalSettings } from '#/backend/auth/selectors';
import { useSelectedVehicle } from '#/backend/queries';
import { RootRoute } from '#/backend/routes';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { BUSINESS } from '#/foundation/constants';
import { NavigationService } from '#/foundation/navigation';
import type { RootState } from '#/foundation/store';
import { useAppSelector } from '#/foundation/store';
import { useDeepLinkRef, useVehicleSheetParams } from '#/map/sheets';
import { selectBusiness } from '#/profile/business/selectors';
import { selectCachedRentalRequirements } from '#/rental/selectors';
import { getVehicleSheetVariant } from '#/rental/trip-analytics';

/**
 * Whether the rider's own requirements count. Who rides at a company's expense needs only what that company asks
 * for.
 */
const selectIsChecked = (state: RootState) =>
  state.payment.selectedBalance !== BUSINESS || Boolean(selectBusiness(state)?.checkRentalRequirements);

/** What the rider still has to do before the vehicle in the sheet can be rented. */
export function useVehicleRentalRequirements() {
  const { vehicleId } = useVehicleSheetParams();
  const categoryId = useSelectedVehicle(vehicleId).currentData?.categoryId;
  const asked = useAppSelector(
    (state) =>
      selectCachedRentalRequirements(state).find((known) => known.categoryId === categoryId)
        ?.requirementsArray,
  );
  // Some backends also name requirements that are settled.
  const requirements = useMemo(() => asked?.filter(({ fulfilled }) => !fulfilled), [asked]);
  const isAsked = useAppSelector(
    (state) =>
      Boolean(selectRentalSettings(state).displayRentalRequirements) &&
      !state.map.rentalOperation.inProgress &&
      selectIsChecked(state),
  );
  const { clearDeepLinkRef } = useDeepLinkRef();
  const ui = getVehicleSheetVariant(useNewVehicleSheetUiEnabled());
  const navigateToRequirements = useCallback(() => {
    clearDeepLinkRef();
    NavigationService.navigate(RootRoute.Status, { requirements, ui });
  }, [clearDeepLinkRef, requirements, ui]);
  return {
    requirements,
    displayRequirements: isAsked && Boolean(requirements?.length),
    navigateToRequirements,
  };
}
