// Without the stack itself (app/sheets): that one knows every sheet, and every sheet needs this.
export { useAuthorizedAction } from './authorized-action';
export { BottomSheetScreen } from './bottom-sheet-screen';
export {
  SheetNavigationContext,
  SheetRouteKeyContext,
  useOnSheetClosed,
  useSheetNavigation,
  useSheetRoute,
  useSheetRouteParams,
  useSheetStackContext,
} from './context';
export { useDeepLinkRef } from './deep-link-ref';
export {
  type MapActions,
  MapActionsProvider,
  nowhere,
  useMapActions,
  useRegisterMapActions,
} from './map-actions';
export type { SheetNavigation } from './navigation';
export { SheetStackNavigator } from './navigator';
export {
  previewHeight,
  SheetHeaderContext,
  stationHeight,
  useHeaderAboveSheet,
  useKeepAboveSheet,
  useLiftControls,
  usePlaceKey,
} from './open-sheet';
export {
  useDismissVehiclePreviewSheet,
  useNavigateToDockingStationSheet,
  useNavigateToOCPIStationSheet,
  useNavigateToPointOfInterestSheet,
  useNavigateToRadarSheet,
  useNavigateToVehiclePreviewSheet,
  useNavigateToVehicleTypeFilterSheet,
  usePresentVehicleSelectionTutorial,
} from './openers';
export {
  MapSheetAnimatedPositionProvider,
  useMapSheetAnimatedPosition,
  useMapSheetAnimatedPositionDriver,
} from './position';
export { useActiveRental, useActiveReservation } from './rentals';
export { SheetRoute } from './routes';
export { ShownVehicleContext, useVehicleSheetParams } from './vehicle-sheet-params';
/** @public */
export { type SheetOpeners, withSheetNavigation } from './with-sheet-navigation';
