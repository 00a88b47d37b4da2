import type { BottomSheetFooterProps } from '@gorhom/bottom-sheet';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import Animated, {
  interpolate,
  type SharedValue,
  useAnimatedReaction,
  useAnimatedStyle,
  useSharedValue,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { StyleSheet, useStyles } from '#/design';
import { besideScreen } from '#/platform/accessibility';
import { useFooterPosition, useSheetExpansion } from './expansion';
import { BottomSheetFooter } from './footer';

/** How far the sheet is pulled up when the strip above the buttons is gone, from 0 to 1. */
const SLOT_END = 0.7;

interface Props extends BottomSheetFooterProps {
  children?: ReactNode;
  /** Whether the buttons are out of sight while the sheet is pulled down from where it opened. */
  hideOnLowestSnap?: boolean;
  /** A strip above the buttons until the sheet is pulled up, whose content then shows the same. */
  collapsedTopSlot?: ReactNode;
}

/** The buttons at the foot of a vehicle's sheet. */
export function VehicleActionsFooter({
  children,
  animatedFooterPosition,
  hideOnLowestSnap = false,
  collapsedTopSlot,
  ...props
}: Props) {
  const styles = useStyles(sheet);
  const slotHeight = useSharedValue(0);
  const position = useFooterPosition(animatedFooterPosition, {
    hides: hideOnLowestSnap,
    above: collapsedTopSlot ? slotHeight : undefined,
  });
  return (
    <BottomSheetFooter {...props} animatedFooterPosition={position} style={styles.footer}>
      {collapsedTopSlot ? <TopSlot height={slotHeight}>{collapsedTopSlot}</TopSlot> : null}
      <View style={styles.actions}>{children}</View>
    </BottomSheetFooter>
  );
}

interface TopSlotProps {
  height: SharedValue<number>;
  children: ReactNode;
}

function TopSlot({ height, children }: TopSlotProps) {
  const styles = useStyles(sheet);
  const expansion = useSheetExpansion();
  const [isGone, setIsGone] = useState(false);
  useAnimatedReaction(
    () => expansion.get() >= SLOT_END,
    (isNowGone, wasGone) => {
      if (isNowGone !== (wasGone ?? false)) scheduleOnRN(setIsGone, isNowGone);
    },
  );
  const moved = useAnimatedStyle(() => ({
    // A strip that can't be seen leaves the taps to what lies there.
    pointerEvents: expansion.get() < SLOT_END ? ('auto' as const) : ('none' as const),
    opacity: height.get() ? interpolate(expansion.get(), [0, SLOT_END], [1, 0], 'clamp') : 0,
    transform: [{ translateY: interpolate(expansion.get(), [0, SLOT_END], [-height.get(), 0]) }],
  }));
  return (
    <Animated.View
      {...besideScreen(isGone)}
      onLayout={({ nativeEvent }) => height.set(nativeEvent.layout.height)}
      style={[styles.slot, moved]}
    >
      {children}
    </Animated.View>
  );
}

const sheet = StyleSheet.create(({ colors, spacing, shadows }, { insets }) => ({
  footer: {
    gap: 0,
    padding: 0,
    paddingTop: spacing['2'],
    paddingBottom: insets.bottom || spacing['2'],
    borderTopWidth: 0,
  },
  actions: { gap: spacing['3'], paddingHorizontal: spacing['4'] },
  slot: {
    position: 'absolute',
    top: 0,
    start: 0,
    end: 0,
    paddingTop: spacing['2'],
    paddingHorizontal: spacing['4'],
    backgroundColor: colors.bg.white,
    ...shadows.dividerTop,
  },
}));
