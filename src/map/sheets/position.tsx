import { createContext, type PropsWithChildren, useContext, useEffect, useMemo } from 'react';
import { makeMutable, type SharedValue, useSharedValue } from 'react-native-reanimated';
import { useLiftControls } from './open-sheet';

interface SheetPosition {
  animatedSheetPosition: SharedValue<number>;
  animatedSheetIndex: SharedValue<number>;
}

/** The position for who has no provider above. */
const atRest: SheetPosition = { animatedSheetPosition: makeMutable(0), animatedSheetIndex: makeMutable(0) };

/**
 * Lets the map's floating buttons keep above the open sheet: the screen's y of its upper edge, where 0 means
 * that none is open, and its index, -1 once closed.
 */
export const MapSheetAnimatedPositionContext = createContext(atRest);

export function MapSheetAnimatedPositionProvider({ children }: PropsWithChildren) {
  const animatedSheetPosition = useSharedValue(0);
  const animatedSheetIndex = useSharedValue(0);
  const pair = useMemo(
    () => ({ animatedSheetPosition, animatedSheetIndex }),
    [animatedSheetPosition, animatedSheetIndex],
  );
  return <MapSheetAnimatedPositionContext value={pair}>{children}</MapSheetAnimatedPositionContext>;
}

export const useMapSheetAnimatedPosition = () => useContext(MapSheetAnimatedPositionContext);

/** For the one sheet that moves the map's buttons. They come down again when it goes away. */
export function useMapSheetAnimatedPositionDriver() {
  const pair = useMapSheetAnimatedPosition();
  useLiftControls(pair.animatedSheetPosition);
  useEffect(
    () => () => {
      pair.animatedSheetPosition.set(0);
      pair.animatedSheetIndex.set(0);
    },
    [pair],
  );
  return pair;
}
