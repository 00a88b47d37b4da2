/*
 * Shows the selected docking station in a bottom sheet, either as a screen of the sheet navigation
 * or as a modal over the map for operators with the older sheets. Both forms take their options
 * from one hook and clear the selection in the store when they close. The screen also listens the
 * other way round: when the selection vanishes, it goes back.
 */
import type { BottomSheetHandleProps } from '@gorhom/bottom-sheet';
import { useCallback, useEffect } from 'react';
import { useWindowDimensions } from 'react-native';
import { setSelectedDockingStation } from '#/bookings/docking-stations';
import { BottomSheet, BottomSheetHandle } from '#/components/bottom-sheet';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { StyleSheet, useStyles } from '#/design';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import {
  BottomSheetScreen,
  stationHeight,
  useMapSheetAnimatedPositionDriver,
  useOnSheetClosed,
  useSheetNavigation,
} from '#/map/sheets';
import { useClosableByMap } from '../open-sheet';
import { DockingStationContent } from './content';
import { DockingStationTestID, useDockingStationById } from './station';

/**
 * Defined outside the sheets so that its identity stays the same; a component created during
 * render would be mounted anew each time.
 */
const PlainHandle = (props: BottomSheetHandleProps) => (
  <BottomSheetHandle {...props} testID={DockingStationTestID.handle} />
);

/** The sheet's handle, drawn so that it can be seen on the station's photos. */
function HandleOnPhoto(props: BottomSheetHandleProps) {
  const styles = useStyles(sheet);
  return (
    <BottomSheetHandle
      {...props}
      style={styles.onPhoto}
      indicatorStyle={styles.indicator}
      testID={DockingStationTestID.handle}
    />
  );
}

/** What the older and the newer sheet of a station have in common. */
function useStationSheet() {
  // Without a selection the id is undefined, no station is asked for and the plain handle is used.
  // The handle also changes during loading, once a record with valid photo addresses arrives.
  const stationId = useAppSelector(({ docking }) => docking.selectedDockingStation?.id);
  const hasPhotos = useDockingStationById(stationId).imageUrls.length > 0;
  const { height } = useWindowDimensions();
  return {
    withBackdrop: false,
    enablePanDownToClose: true,
    maxDynamicContentSize: stationHeight(height),
    handleComponent: hasPhotos ? HandleOnPhoto : PlainHandle,
  };
}

function useDeselect() {
  const dispatch = useAppDispatch();
  return useCallback(() => {
    // Reads the store at the time of the call, so the callback depends on dispatch alone and still
    // sees the current selection. If it is already empty, nothing is dispatched.
    if (getState().docking.selectedDockingStation) dispatch(setSelectedDockingStation(null));
  }, [dispatch]);
}

export function DockingStationBottomSheet() {
  const { goBack } = useSheetNavigation();
  const isThere = useAppSelector(({ docking }) => Boolean(docking.selectedDockingStation));
  // Going back closes the sheet, and the deselection registered below then finds nothing left to
  // clear.
  useEffect(() => {
    // The operator may take the station down while riders look at it.
    if (!isThere) goBack();
  }, [isThere, goBack]);
  useOnSheetClosed(useDeselect());
  return (
    <BottomSheetScreen {...useStationSheet()}>
      <DockingStationContent />
    </BottomSheetScreen>
  );
}

/** The station's sheet for operators who still have the older sheets. */
export const DockingStationSheetGate = () => !useNewVehicleSheetUiEnabled() && <DockingStationModal />;

/**
 * Mounted only through the gate, so none of these hooks, the station's query included, run for
 * operators with the newer sheets.
 */
function DockingStationModal() {
  const ref = useClosableByMap('dockingStation');
  const deselect = useDeselect();
  const { animatedSheetPosition, animatedSheetIndex } = useMapSheetAnimatedPositionDriver();
  return (
    <BottomSheet
      {...useStationSheet()}
      ref={ref}
      animatedPosition={animatedSheetPosition}
      animatedIndex={animatedSheetIndex}
      onClose={deselect}
    >
      <DockingStationContent />
    </BottomSheet>
  );
}

/**
 * The handle lies over the content instead of above it, so photos can begin at the sheet's top
 * edge. In indicator, the opacity and radius must follow the spread, or the modal shadow's own
 * values would win.
 */
const sheet = StyleSheet.create(({ colors, shadows }) => ({
  onPhoto: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 1 },
  indicator: { ...shadows.modal, shadowOpacity: 0.2, shadowRadius: 3, backgroundColor: colors.static.white },
}));
