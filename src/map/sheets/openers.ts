import { useCallback } from 'react';
import { selectTutorialSettings, selectTutorialsList } from '#/backend/auth/selectors';
import { askingOnce, loadKnownVehicle, VehicleService } from '#/backend/queries';
import { navigateToCustomTutorial } from '#/backend/tutorials';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { NavigationService } from '#/foundation/navigation';
import type { Vehicle } from '#/foundation/records';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { useSheetNavigation } from './context';
import type { ToldTo } from './navigation';
import type { SheetParams, SheetRoute } from './routes';

/**
 * The map opens its sheets through these. For operators who still have the older ones they do nothing, so
 * callers needn't ask.
 */
const openerOf =
  <Name extends SheetRoute>(name: Name) =>
  () => {
    const { navigate } = useSheetNavigation();
    const hasSheets = useNewVehicleSheetUiEnabled();
    return useCallback(
      (...params: ToldTo<Name>) => {
        if (hasSheets) navigate(name, ...params);
      },
      [navigate, hasSheets],
    );
  };

export const useNavigateToPointOfInterestSheet = openerOf('PointOfInterest');
export const useNavigateToOCPIStationSheet = openerOf('OCPIStation');
export const useNavigateToDockingStationSheet = openerOf('DockingStation');
export const useNavigateToRadarSheet = openerOf('Radar');
export const useNavigateToVehicleTypeFilterSheet = openerOf('VehicleTypeFilter');

type PreviewOpening = SheetParams['VehiclePreview'] & {
  /** Opens the sheet before whatever is open, so that the rider comes back there. */
  push?: boolean;
};

export function useNavigateToVehiclePreviewSheet() {
  const dispatch = useAppDispatch();
  const sheets = useSheetNavigation();
  const hasSheets = useNewVehicleSheetUiEnabled();
  const presentTutorial = usePresentVehicleSelectionTutorial();
  return useCallback(
    ({ push, ...params }: PreviewOpening) => {
      if (!hasSheets) return;
      const known = getState().map.selectedSharingVehicle;
      if (known.id === params.vehicleId) dispatch(loadKnownVehicle(known as Vehicle));
      if (push) sheets.push('VehiclePreview', params);
      else sheets.navigate('VehiclePreview', params);
      presentTutorial(params.vehicleId);
    },
    [dispatch, sheets, hasSheets, presentTutorial],
  );
}

/** Shows how this kind of vehicle works, the first times that the rider looks at one. */
export function usePresentVehicleSelectionTutorial() {
  const dispatch = useAppDispatch();
  const tutorials = useAppSelector(selectTutorialsList);
  const isMandatory = useAppSelector((state) => Boolean(selectTutorialSettings(state)?.mandatory));
  return useCallback(
    async (vehicleId?: number) => {
      // A tap on the map shows the tutorial before the vehicle, whose details may arrive long after it was read.
      if (!vehicleId || !tutorials?.length || NavigationService.isOpen('Tutorial')) return;
      const { getSelectedVehicle } = VehicleService.endpoints;
      const { data } = await dispatch(getSelectedVehicle.initiate({ vehicleId }, askingOnce));
      const categoryId = data?.categoryId;
      if (!categoryId) return;
      const own = tutorials.filter(({ vehicleCategoryIds }) => vehicleCategoryIds?.includes(categoryId));
      await navigateToCustomTutorial(own, 'VEHICLE_SELECTION', isMandatory, NavigationService);
    },
    [dispatch, tutorials, isMandatory],
  );
}

/** The rider turns away from the vehicle, by a tap on the map. */
export function useDismissVehiclePreviewSheet() {
  const { getState, dismiss } = useSheetNavigation();
  const { track } = useAnalytics();
  return useCallback(() => {
    const preview = getState()?.routes.find(({ name }) => name === 'VehiclePreview');
    if (!preview) return;
    const { vehicleId } = (preview.params ?? {}) as Partial<SheetParams['VehiclePreview']>;
    track(AnalyticsEvent.VehiclePreviewDismissed, { vehicleId });
    dismiss('VehiclePreview');
  }, [getState, dismiss, track]);
}
