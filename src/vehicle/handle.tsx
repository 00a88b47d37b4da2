/*
 * Draws the upper edge of a vehicle's sheet, with an optional header floating above it. Two
 * animated values drive it: the sheet's expansion shrinks and fades the handle as a whole, and the
 * sheet's index fades the header alone while the sheet opens or closes. The header's measured
 * height is written to a value from the context, where other parts of the sheet can read it.
 */
import type { BottomSheetHandleProps } from '@gorhom/bottom-sheet';
import { type ReactNode, useContext } from 'react';
import { View } from 'react-native';
import Animated, { interpolate, useAnimatedStyle } from 'react-native-reanimated';
import { BottomSheetHandle, useIsPulledUp, useSheetExpansion } from '#/components/bottom-sheet';
import { StyleSheet, useStyles } from '#/design';
import { SheetHeaderContext } from '#/map/sheets';
import { besideScreen } from '#/platform/accessibility';
import { VehiclePreviewTestID } from './sheet-test-ids';

interface Props extends BottomSheetHandleProps {
  /** What floats above the sheet. */
  header?: ReactNode;
}

/** The upper edge of a vehicle's sheet. It gives way as the sheet is pulled up to the top. */
export function VehicleHandle({ header, animatedIndex, ...props }: Props) {
  const styles = useStyles(sheet);
  const expansion = useSheetExpansion();
  const isGone = useIsPulledUp();
  const height = useContext(SheetHeaderContext);
  // At an expansion of 0.25 the handle has 75% of its opacity and height, and at 1 nothing of it
  // is left. It shrinks towards its top edge, because the style sheet puts the origin there.
  const shrunk = useAnimatedStyle(() => ({
    opacity: 1 - expansion.get(),
    transform: [{ scaleY: 1 - expansion.get() }],
  }));
  // The index is -1 for a closed sheet and 0 at the lowest snap point. The header is thus half
  // visible at -0.75 and fully from -0.5 on, and clamping keeps it so at higher positions.
  const faded = useAnimatedStyle(() => ({
    opacity: interpolate(animatedIndex.get(), [-1, -0.5], [0, 1], 'clamp'),
  }));
  // With `box-none` the containers take no touches themselves, though their children do. The space
  // beside a floating button therefore stays open to what lies behind it.
  return (
    <Animated.View
      pointerEvents="box-none"
      testID={VehiclePreviewTestID.handle}
      style={[styles.handle, shrunk]}
    >
      {header ? (
        <View pointerEvents="box-none" style={styles.slot}>
          <Animated.View
            {...besideScreen(isGone)}
            pointerEvents="box-none"
            onLayout={({ nativeEvent }) => height.set(nativeEvent.layout.height)}
            style={[styles.header, faded]}
          >
            {header}
          </Animated.View>
        </View>
      ) : null}
      <BottomSheetHandle {...props} animatedIndex={animatedIndex} style={styles.bar} />
    </Animated.View>
  );
}

/**
 * The slot has no height, and the header is pinned to its bottom edge. So the header grows upwards
 * out of the sheet and doesn't push the bar down.
 */
const sheet = StyleSheet.create(({ colors, borderRadius, zIndex }) => ({
  handle: { transformOrigin: 'top' },
  slot: { height: 0 },
  header: { position: 'absolute', bottom: 0, start: 0, end: 0 },
  bar: {
    borderTopStartRadius: borderRadius.xl,
    borderTopEndRadius: borderRadius.xl,
    backgroundColor: colors.bg.white,
    overflow: 'hidden',
    zIndex: zIndex.regular + 1,
    // The shadow falls on the map only, not on the sheet below.
    boxShadow: '0 -8px 10px -6px rgba(10, 13, 20, 0.16)',
  },
}));
