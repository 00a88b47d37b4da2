import { createContext, useEffect } from 'react';
import { useWindowDimensions } from 'react-native';
import {
  makeMutable,
  type SharedValue,
  useAnimatedReaction,
  useAnimatedStyle,
  useSharedValue,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useTheme } from '#/design';

/** The y of the front sheet's upper edge while the map above it can be used; 0 without such a sheet. */
const openSheetTop = makeMutable(0);
/** The same for the older sheet of a ride, which stays there below any other. */
const rideSheetTop = makeMutable(0);
/** How far something floats above that edge. */
const openSheetHeader = makeMutable(0);
let driver: string | undefined;

/** For what floats above a sheet: tells its height, so that the map's controls keep above that as well. */
export const SheetHeaderContext = createContext<SharedValue<number>>(makeMutable(0));

/** Lets the map's controls follow this sheet while it is in front. One that only covers it changes nothing. */
export function useDriveControls(key: string | undefined, drives: boolean) {
  const header = useSharedValue(0);
  useAnimatedReaction(
    () => header.value,
    (height) => {
      if (drives) openSheetHeader.value = height;
    },
    [drives],
  );
  useEffect(() => {
    if (drives) driver = key;
  }, [drives, key]);
  useEffect(
    () => () => {
      if (driver === key) openSheetTop.set(0);
    },
    [key],
  );
  return { header, top: drives ? openSheetTop : undefined };
}

/** Lets the map's controls follow a sheet that has its position by itself. */
export function useLiftControls(top: SharedValue<number>, { isRide = false } = {}) {
  const edge = isRide ? rideSheetTop : openSheetTop;
  useAnimatedReaction(
    () => top.value,
    (y) => {
      edge.value = y;
    },
    [top, edge],
  );
  useEffect(() => () => edge.set(0), [edge]);
}

/** The higher of two upper edges, of which either may be missing. */
function higherOf(one: number, other: number) {
  'worklet';
  return one > 0 && other > 0 ? Math.min(one, other) : Math.max(one, other);
}

/** Keeps the map's controls above what floats over an older sheet. */
export function useHeaderAboveSheet(height: number) {
  useEffect(() => {
    openSheetHeader.set(height);
    return () => openSheetHeader.set(0);
  }, [height]);
}

/** How far a control moves up from where it rests, yet never behind the bar at the top of the map. */
export function liftAbove(sheetTop: number, rest: { top: number; height: number }, highest: number) {
  'worklet';
  if (sheetTop <= 0 || rest.height <= 0) return 0;
  return Math.max(Math.min(0, sheetTop - rest.top - rest.height), Math.min(0, highest - rest.top));
}

const TOP_BAR = 92;

/**
 * The key of what reads its place from its layout. Browsers tell when something gets another size, but not when
 * it only moves, as it does in a window of another height.
 */
export const usePlaceKey = () => useWindowDimensions().height;

/** For what floats over the lower part of the map: it keeps above the open sheet. */
export function useKeepAboveSheet() {
  const key = usePlaceKey();
  const { spacing } = useTheme();
  const { top } = useSafeAreaInsets();
  const rest = useSharedValue({ top: 0, height: 0 });
  const gap = spacing['4'];
  const style = useAnimatedStyle(() => ({
    transform: [
      {
        translateY: liftAbove(
          higherOf(openSheetTop.value - openSheetHeader.value, rideSheetTop.value) - gap,
          rest.value,
          top + TOP_BAR,
        ),
      },
    ],
  }));
  const onLayout = ({
    nativeEvent: { layout },
  }: {
    nativeEvent: { layout: { y: number; height: number } };
  }) => rest.set({ top: layout.y, height: layout.height });
  return { key, style, onLayout };
}

/** Points of the screen's height that a vehicle's preview takes at most: the vehicle stays in sight on the map. */
export const previewHeight = (screenHeight: number) => Math.max(MOST * screenHeight, UP_TO_PRICE);
/** The same for a docking station, whose photos come first. */
export const stationHeight = (screenHeight: number) => 0.7 * screenHeight;
const MOST = 0.54;
/** The height up to the price: on small phones, too, nobody takes a vehicle without having seen what it costs. */
const UP_TO_PRICE = 404;
