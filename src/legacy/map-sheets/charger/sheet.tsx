/*
 * Wraps the charger's content in either of two bottom sheets, a map screen or a standalone modal
 * behind a feature check. Both share their look, clear the selected charger when the sheet closes,
 * and reset the directions when the component unmounts.
 */
import { useCallback, useEffect } from 'react';
import { BottomSheet } from '#/components/bottom-sheet';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import { getDirectionReset } from '#/foundation/actions/map';
import { getState, useAppDispatch } from '#/foundation/store';
import { BottomSheetScreen, useMapSheetAnimatedPositionDriver, useOnSheetClosed } from '#/map/sheets';
import { selectOCPIStation } from '#/rental/actions';
import { useClosableByMap } from '../open-sheet';
import { OCPIStationContent } from './content';

/**
 * Dynamic sizing is off so that the two snap points alone set the height.
 */
const look = {
  snapPoints: ['50%', '85%'],
  enableDynamicSizing: false,
  enablePanDownToClose: true,
  withBackdrop: false,
};

function useDeselect() {
  const dispatch = useAppDispatch();
  return useCallback(() => {
    // The store is read at the moment of closing, so nothing is dispatched when the selection has
    // already been cleared.
    if (getState().map.OCPIStations.selectedPoint) dispatch(selectOCPIStation(null));
  }, [dispatch]);
}

export function OCPIStationBottomSheet() {
  const dispatch = useAppDispatch();
  // The charger is forgotten only once its sheet has closed: a sheet that another one covers comes back with its
  // charger.
  useOnSheetClosed(useDeselect());
  // The effect does nothing on mount; it only returns the cleanup that resets the directions.
  useEffect(() => () => void dispatch(getDirectionReset()), []);
  return (
    <BottomSheetScreen {...look}>
      <OCPIStationContent />
    </BottomSheetScreen>
  );
}

/** The charger's sheet for operators who still have the older sheets. */
export const OCPIStationSheetGate = () => !useNewVehicleSheetUiEnabled() && <OCPIStationModal />;

/**
 * Kept apart from its gate so that these hooks run only while the older sheets are in use.
 */
function OCPIStationModal() {
  const dispatch = useAppDispatch();
  const ref = useClosableByMap('place');
  const deselect = useDeselect();
  const { animatedSheetPosition, animatedSheetIndex } = useMapSheetAnimatedPositionDriver();
  useEffect(() => {
    return () => void dispatch(getDirectionReset());
  }, []);
  return (
    <BottomSheet
      {...look}
      ref={ref}
      animatedPosition={animatedSheetPosition}
      animatedIndex={animatedSheetIndex}
      onClose={deselect}
    >
      <OCPIStationContent />
    </BottomSheet>
  );
}
