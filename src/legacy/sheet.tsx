import type { UnknownAction } from '@reduxjs/toolkit';
import { type PropsWithChildren, type ReactNode, useEffect, useRef } from 'react';
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  ReduceMotion,
  useAnimatedReaction,
  useAnimatedStyle,
  useDerivedValue,
  useSharedValue,
  withSpring,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppNavigation } from '#/foundation/navigation';
import { usePrevious } from '#/foundation/previous';
import { type RootState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { useLiftControls } from '#/map/sheets';
import { useMenuEdge } from '#/map/top-bar/menu-edge';

/** How far the sheet hangs below the screen's edge, so that the map never shows under a sheet that swings. */
const SPRING_ANIMATION_PADDER = 64;
/** The height that stays in sight of a closed sheet. */
const COLLAPSED_STRIP = 91;
const LONGEST_THRESHOLD = 80;

const animationOptions = {
  mass: 2.3,
  damping: 37,
  stiffness: 324,
  overshootClamping: false,
  reduceMotion: ReduceMotion.Never,
};

/** How far below its open place a sheet stands. */
export function placeSheet(sheet: { isOpen: boolean; dragged: number; height: number; inset: number }) {
  'worklet';
  const { isOpen, dragged, height, inset } = sheet;
  return Math.max((isOpen ? -inset : height - COLLAPSED_STRIP - inset) + dragged, -inset);
}

/** How the sheet stands once the finger has left it. */
export function settleSheet({
  isOpen,
  dragged,
  height,
}: {
  isOpen: boolean;
  dragged: number;
  height: number;
}) {
  'worklet';
  const threshold = Math.min(height / 3, LONGEST_THRESHOLD);
  return isOpen ? dragged <= threshold : dragged < -threshold;
}

interface Props {
  /** Reads from the store whether the sheet is open. Without it the sheet begins open, and keeps that itself. */
  visStateFn?(state: RootState): boolean | null | undefined;
  /** Tells the store what the rider did. */
  setVisAction?(isOpen: boolean): UnknownAction;
  /** What stands above the sheet, and moves with it. */
  renderHeader?(): ReactNode;
  /** On a small phone, part of the content scrolls. What can't would push its buttons off the screen's lower edge. */
  canShrink?: boolean;
}

const alwaysOpen = () => true;

/**
 * The sheet over the bottom of the older map: open, or closed to a strip that the rider can pull up again. One that can
 * shrink ends below the menu, with all that stands above it.
 */
export function Sheet({
  visStateFn = alwaysOpen,
  setVisAction,
  renderHeader,
  canShrink = false,
  children,
}: PropsWithChildren<Props>) {
  const { bottom: inset } = useSafeAreaInsets();
  const screen = useWindowDimensions().height;
  const maxHeight = screen - useMenuEdge() - inset;
  const dispatch = useAppDispatch();
  const isWanted = useAppSelector(visStateFn) ?? true;
  const wasWanted = usePrevious(isWanted);
  const isOpen = useSharedValue(isWanted);
  const dragged = useSharedValue(0);
  const height = useSharedValue(0);
  const isFocused = useFocus();

  // Only a change in the store counts, or the store would undo what the rider did.
  useEffect(() => {
    if (wasWanted !== undefined && wasWanted !== isWanted) isOpen.value = isWanted;
  }, [isWanted]);

  const change = (open: boolean) => {
    isOpen.value = open;
    if (setVisAction) dispatch(setVisAction(open));
  };
  const drag = Gesture.Pan()
    .averageTouches(true)
    .onUpdate(({ translationY }) => {
      dragged.value = translationY;
    })
    .onEnd(() => {
      const sheet = { isOpen: isOpen.value, dragged: dragged.value, height: height.value };
      const settled = settleSheet(sheet);
      if (settled !== sheet.isOpen) scheduleOnRN(change, settled);
    })
    .onFinalize(() => {
      dragged.value = 0;
    });

  const offset = useSharedValue(-inset);
  useAnimatedReaction(
    () => ({
      place: placeSheet({ isOpen: isOpen.value, dragged: dragged.value, height: height.value, inset }),
      isDragged: dragged.value !== 0,
    }),
    ({ place, isDragged }) => {
      offset.value = isDragged ? place : withSpring(place, animationOptions);
    },
    [inset],
  );
  const position = useAnimatedStyle(() => ({ transform: [{ translateY: offset.value }] }));
  const upperEdge = useDerivedValue(() =>
    height.value ? screen - height.value - SPRING_ANIMATION_PADDER + offset.value : 0,
  );
  useLiftControls(upperEdge, { isRide: true });

  return (
    <Animated.View
      pointerEvents="box-none"
      onLayout={({ nativeEvent }) => {
        if (isFocused.current) height.value = Math.round(nativeEvent.layout.height - SPRING_ANIMATION_PADDER);
      }}
      style={[styles.place, canShrink && { maxHeight }, position]}
    >
      {renderHeader?.()}
      <View style={[styles.body, { backgroundColor: Colors.colors.BACKGROUND }]}>
        <GestureDetector gesture={drag}>
          <Pressable
            accessibilityRole="button"
            accessibilityLabel="Bottom Sheet Handle"
            onPress={() => change(!isOpen.value)}
            style={styles.handle}
          >
            <View style={[styles.bar, { backgroundColor: Colors.colors.GRAY }]} />
          </Pressable>
        </GestureDetector>
        {children}
      </View>
    </Animated.View>
  );
}

/** Whether the sheet's screen is in front. Under another screen the sheet may be laid out without its content. */
function useFocus() {
  const isFocused = useRef(true);
  const navigation = useAppNavigation();
  useEffect(() => {
    const follow = (event: 'focus' | 'blur') =>
      navigation.addListener(event, () => {
        isFocused.current = event === 'focus';
      });
    const stops = [follow('focus'), follow('blur')];
    return () => {
      for (const stop of stops) stop();
    };
  }, [navigation]);
  return isFocused;
}

const styles = StyleSheet.create({
  place: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  body: {
    flexShrink: 1,
    marginBottom: -SPRING_ANIMATION_PADDER,
    paddingHorizontal: 16,
    paddingBottom: 72,
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
  },
  handle: { alignSelf: 'center', padding: 16 },
  bar: { width: 60, height: 4, borderRadius: 2 },
});
