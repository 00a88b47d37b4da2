import { useCallback } from 'react';
import { getVehicleByCode } from '#/backend/endpoints';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { getTermsAndConditionsByVehicle } from '#/foundation/actions/auth';
import { bodyOf, reasonOf } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import { useAppDispatch } from '#/foundation/store';
import { useNavigateToVehiclePreviewSheet } from '#/map/sheets';
import { getRentalRequirements, openSharingModal, selectSharingVehicleSuccess } from '#/rental/actions';
import type { TrackScan } from './track-scan';

/**
 * Shows the rider the vehicle whose code they have read, before anything is paid. Who has turned to something else
 * meanwhile keeps what they chose there.
 */
export function useFindVehicle() {
  const dispatch = useAppDispatch();
  const openPreview = useNavigateToVehiclePreviewSheet();
  const hasSheets = useNewVehicleSheetUiEnabled();
  return useCallback(
    async (vehicleCode: string, trackScan: TrackScan, isWanted: () => boolean) => {
      dispatch(getTermsAndConditionsByVehicle({ vehicleCode }));
      try {
        const vehicle = bodyOf(await getVehicleByCode({ vehicleCode }));
        if (!isWanted()) return;
        const { branchId, categoryId } = vehicle;
        if (branchId && categoryId) dispatch(getRentalRequirements(branchId, categoryId));
        dispatch(selectSharingVehicleSuccess({ ...vehicle, codeScanned: true }));
        if (!hasSheets) dispatch(openSharingModal(true));
        openPreview({ vehicleId: vehicle.id, codeScanned: true });
        trackScan('success', 'find_vehicle', { vehicle });
      } catch (error) {
        if (!isWanted()) return;
        trackScan('failure', 'find_vehicle', { reason: reasonOf(error) });
        explainFailure(error);
      }
    },
    [dispatch, openPreview, hasSheets],
  );
}
