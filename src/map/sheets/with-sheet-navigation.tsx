/*
 * Hands the sheet openers to a component as props. One hook gathers them into a memoised object,
 * whose type also describes the injected props, and the wrapper spreads that object into the
 * component it renders.
 */
import { type ComponentType, useMemo } from 'react';
import { useSheetNavigation } from './context';
import * as openers from './openers';

function useSheetOpeners() {
  const sheetNavigation = useSheetNavigation();
  const navigateToDockingStationSheet = openers.useNavigateToDockingStationSheet();
  const navigateToVehiclePreviewSheet = openers.useNavigateToVehiclePreviewSheet();
  const navigateToRadarSheet = openers.useNavigateToRadarSheet();
  const navigateToVehicleTypeFilterSheet = openers.useNavigateToVehicleTypeFilterSheet();
  const dismissVehiclePreviewSheet = openers.useDismissVehiclePreviewSheet();
  // The object keeps its identity until an opener changes, so the wrapper can reuse its element. A
  // new opener belongs in both the object and the dependency list, or callers may keep a stale
  // one.
  return useMemo(
    () => ({
      sheetNavigation,
      navigateToDockingStationSheet,
      navigateToVehiclePreviewSheet,
      navigateToRadarSheet,
      navigateToVehicleTypeFilterSheet,
      dismissVehiclePreviewSheet,
    }),
    [
      sheetNavigation,
      navigateToDockingStationSheet,
      navigateToVehiclePreviewSheet,
      navigateToRadarSheet,
      navigateToVehicleTypeFilterSheet,
      dismissVehiclePreviewSheet,
    ],
  );
}
export type SheetOpeners = ReturnType<typeof useSheetOpeners>;

/** For class components, which can't call the openers themselves. @public */
export function withSheetNavigation<Props extends object>(Component: ComponentType<Props & SheetOpeners>) {
  function WithSheetNavigation(props: Props) {
    const sheets = useSheetOpeners();
    // The openers are spread last and so win over a passed prop of the same name.
    return useMemo(() => <Component {...props} {...sheets} />, [props, sheets]);
  }
  WithSheetNavigation.displayName = `withSheetNavigation(${Component.displayName || Component.name || 'Component'})`;
  return WithSheetNavigation;
}
