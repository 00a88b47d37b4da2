import { createContext, type PropsWithChildren, useContext, useState } from 'react';
import { makeMutable, type SharedValue } from 'react-native-reanimated';

export const NEARBY_SHEET_HIDDEN_SNAP_INDEX = -1;
export const NEARBY_SHEET_DEFAULT_SNAP_INDEX = 1;
export const NEARBY_SHEET_TOP_SNAP_POINT_INDEX = 2;
/** How much of the screen below its upper edge the sheet takes while the rider leaves it alone. */
export const NEARBY_SHEET_RESTING_PERCENT = 43;
export const NEARBY_SHEET_RESTING_PERCENT_WITH_SCAN_BUTTON = 35;

interface SheetPosition {
  /** The y of the sheet's upper edge on the map; 0 without a sheet. */
  animatedPosition: SharedValue<number>;
  /** The sheet's index, with a fraction while it moves between two heights. */
  animatedIndex: SharedValue<number>;
}

const createPosition = (): SheetPosition => ({
  animatedPosition: makeMutable(0),
  animatedIndex: makeMutable(NEARBY_SHEET_HIDDEN_SNAP_INDEX),
});

const PositionContext = createContext(createPosition());

/** Lets the map's bottom actions keep above the sheet of nearby vehicles. */
export function NearbyVehiclesSheetPositionProvider({ children }: PropsWithChildren) {
  const [position] = useState(createPosition);
  return <PositionContext value={position}>{children}</PositionContext>;
}

export const useNearbyVehiclesSheetPosition = () => useContext(PositionContext);
