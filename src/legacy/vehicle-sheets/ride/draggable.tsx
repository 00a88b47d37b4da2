/*
 * Lets a finger pull an element about inside an optional box, while presses on the same element
 * still reach the caller. The pan gesture writes offsets from the starting corner into shared
 * values, and an animated style turns them into a translation, so that moving needs no React
 * render. The caller's callbacks run on the React Native thread through scheduleOnRN, with each
 * gesture event rewritten into the shape of touch responder events. After a drag the element
 * springs to an end of its box with snapTo, else springs back with shouldReverse, else stays where
 * it was left.
 */
import { type ReactNode, useState } from 'react';
import {
  type GestureResponderEvent,
  Image,
  type ImageSourcePropType,
  StyleSheet,
  useWindowDimensions,
  type ViewProps,
} from 'react-native';
import {
  Gesture,
  GestureDetector,
  type GestureUpdateEvent,
  type PanGestureHandlerEventPayload,
} from 'react-native-gesture-handler';
import Animated, {
  useAnimatedStyle,
  useSharedValue,
  type WithSpringConfig,
  withSpring,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { PressableWithScale, type PressableWithScaleProps, Text } from '#/design';

interface TouchPoint {
  locationX: number;
  locationY: number;
  pageX: number;
  pageY: number;
}
interface DragEvent {
  nativeEvent: TouchPoint & { timestamp: number };
}
/** A finger's way, as the platform's touch responders describe it. */
interface GestureState {
  stateID: number;
  moveX: number;
  moveY: number;
  x0: number;
  y0: number;
  dx: number;
  dy: number;
  /** Pixels in a millisecond. */
  vx: number;
  vy: number;
  numberActiveTouches: number;
  _accountsForMovesUpTo: number;
}
/**
 * The element's edges when the finger lifts, counted like x and y from the upper left corner of
 * the surrounding area.
 */
export interface Bounds {
  left: number;
  top: number;
  right: number;
  bottom: number;
}
type Press = (event: GestureResponderEvent) => void;

interface DraggableProps {
  /** Where the upper left corner begins. */
  x?: number;
  y?: number;
  /** The order among neighbours: higher ones lie above. */
  z?: number;
  /** The box in which the element stays. */
  minX?: number;
  maxX?: number;
  minY?: number;
  maxY?: number;
  /** The end of its way to which the element returns after each drag. */
  snapTo?: 'start' | 'end';
  springConfig?: WithSpringConfig;
  /** After each drag the element returns to where `onReverse` says, else to where it began. */
  shouldReverse?: boolean;
  /**
   * The result is an offset from x and y, not a place on the screen: { x: 0, y: 0 } means the
   * starting corner.
   */
  onReverse?(): { x: number; y: number };
  disabled?: boolean;
  children?: ReactNode;
  /** What is drawn without children: the picture, else the text. */
  imageSource?: ImageSourcePropType;
  renderText?: string;
  renderSize?: number;
  renderColor?: string;
  isCircle?: boolean;
  onDrag?(event: DragEvent, gesture: GestureState): void;
  onDragRelease?(event: DragEvent, gesture: GestureState, bounds: Bounds): void;
  /** Called when the finger leaves, whether it has dragged or only pressed. */
  onRelease?(event: DragEvent | GestureResponderEvent, dragged: boolean): void;
  onShortPressRelease?: Press;
  onLongPress?: Press;
  onPressIn?: Press;
  onPressOut?: Press;
  animatedViewProps?: ViewProps;
  pressableProps?: PressableWithScaleProps;
}

/**
 * Finite, so that the sums with widths stay ordinary numbers. These defaults leave dragging
 * unbounded in practice, but rest places are counted from the limits too, so snapTo needs real
 * ones on both axes.
 */
const FAR = 999_999_999;
const MS_PER_SECOND = 1000;
/** Points: a finger that moves less than this presses. */
const LEAST_TRAVEL = 3;
const usualSpring = {
  damping: 22,
  stiffness: 220,
  mass: 1,
  overshootClamping: true,
  restDisplacementThreshold: 0.1,
  restSpeedThreshold: 0.1,
};

/** The value within its range. In a range that is too narrow, the lower end holds. */
function clamp(value: number, least: number, most: number) {
  'worklet';
  // The order decides what a narrow range gives: with least 0 and most -10, a value of 5 first
  // becomes -10 and then 0.
  return Math.max(Math.min(value, most), least);
}

type Pan = GestureUpdateEvent<PanGestureHandlerEventPayload>;

/**
 * The start is worked back from the present place: a finger at 150 that has moved 40 began at 110.
 * Velocities go from seconds to milliseconds, so 1500 becomes 1.5. The timestamp is the time of
 * this call, not of the touch itself.
 */
const describeDrag = (pan: Pan, stateID: number): [DragEvent, GestureState] => [
  {
    nativeEvent: {
      locationX: pan.x,
      locationY: pan.y,
      pageX: pan.absoluteX,
      pageY: pan.absoluteY,
      timestamp: Date.now(),
    },
  },
  {
    stateID,
    moveX: pan.absoluteX,
    moveY: pan.absoluteY,
    x0: pan.absoluteX - pan.translationX,
    y0: pan.absoluteY - pan.translationY,
    dx: pan.translationX,
    dy: pan.translationY,
    vx: pan.velocityX / MS_PER_SECOND,
    vy: pan.velocityY / MS_PER_SECOND,
    numberActiveTouches: 1,
    _accountsForMovesUpTo: 0,
  },
];

/** Something that the rider can pull about with a finger, or press. */
export function Draggable({
  x = 0,
  y = 0,
  z = 1,
  minX = -FAR,
  maxX = FAR,
  minY = -FAR,
  maxY = FAR,
  snapTo,
  springConfig = usualSpring,
  shouldReverse = false,
  onReverse,
  disabled = false,
  children,
  imageSource,
  renderText = '＋',
  renderSize = 36,
  renderColor,
  isCircle = false,
  onDrag,
  onDragRelease,
  onRelease,
  onShortPressRelease,
  onLongPress,
  onPressIn,
  onPressOut,
  animatedViewProps,
  pressableProps,
}: DraggableProps) {
  const window = useWindowDimensions();
  // A first guess until onLayout has measured the element. The limits and the reported bounds all
  // depend on it.
  const [size, setSize] = useState({ width: renderSize, height: renderSize });
  // Offsets from x and y, not places on the screen.
  const dragX = useSharedValue(0);
  const dragY = useSharedValue(0);
  const from = useSharedValue({ x: 0, y: 0 });
  const gestureId = useSharedValue(0);
  const isDragging = useSharedValue(false);
  // Stays true from the first drag on. Until then a snapping element is put at its rest place at
  // once, without a spring.
  const hasDragged = useSharedValue(false);

  // The room left for the upper left corner: with limits 0 and 300 and a width of 36 it is 264.
  const wayX = maxX - size.width - minX;
  const wayY = maxY - size.height - minY;
  const snaps = snapTo !== undefined && wayX > 0;
  const isAtEnd = snapTo === 'end';
  // The rest place as an offset: with minX 0, a way of 264 and x 100, the end lies at 164 and the
  // start at -100. Without vertical room the element rests at y.
  const restX = snaps ? minX + (isAtEnd ? wayX : 0) - x : 0;
  const restY = snaps && wayY > 0 ? minY + (isAtEnd ? wayY : 0) - y : 0;

  const tellDrag = (pan: Pan, id: number) => onDrag?.(...describeDrag(pan, id));
  // Runs on the React Native thread after the drag. Both callbacks hear of the release before
  // onReverse is asked. A snapping element returns early, because the animated style brings it to
  // rest.
  const release = (pan: Pan, id: number, left: number, top: number) => {
    const [event, gesture] = describeDrag(pan, id);
    onDragRelease?.(event, gesture, { left, top, right: left + size.width, bottom: top + size.height });
    onRelease?.(event, true);
    if (!shouldReverse || snaps) return;
    const back = onReverse?.() ?? { x: 0, y: 0 };
    dragX.value = withSpring(back.x, springConfig);
    dragY.value = withSpring(back.y, springConfig);
  };

  const pan = Gesture.Pan()
    .enabled(!disabled)
    .minDistance(LEAST_TRAVEL)
    .onStart(() => {
      gestureId.value += 1;
      // At rest the style shows restX and restY, while dragX and dragY still hold the last
      // release. Without this the element would leap there when the next drag begins.
      if (snaps) {
        dragX.value = restX;
        dragY.value = restY;
      }
      from.value = { x: dragX.value, y: dragY.value };
      isDragging.value = true;
      hasDragged.value = true;
    })
    .onUpdate((event) => {
      // The translation is counted from the start of the gesture, so its range is too. With x 100,
      // no earlier offset, limits 0 and 300 and a width of 36, it runs from -100 to 164.
      const left = x + from.value.x;
      const top = y + from.value.y;
      dragX.value = from.value.x + clamp(event.translationX, minX - left, maxX - left - size.width);
      dragY.value = from.value.y + clamp(event.translationY, minY - top, maxY - top - size.height);
      scheduleOnRN(tellDrag, event, gestureId.value);
    })
    .onEnd((event) => {
      isDragging.value = false;
      // The place goes along as plain numbers, read before any spring back starts. For a snapping
      // element it is where the finger let go, not the rest place.
      scheduleOnRN(release, event, gestureId.value, x + dragX.value, y + dragY.value);
    })
    .onFinalize(() => {
      // Also reached when a pan closes without having become active, so the flag can't stay set
      // and hold a snapping element away from its rest place.
      isDragging.value = false;
    });

  const position = useAnimatedStyle(() => {
    const rests = snaps && !isDragging.value;
    const place = (rest: number) => (hasDragged.value ? withSpring(rest, springConfig) : rest);
    return {
      transform: [
        { translateX: rests ? place(restX) : dragX.value },
        { translateY: rests ? place(restY) : dragY.value },
      ],
    };
  });

  const content = imageSource ? (
    <Image source={imageSource} style={{ width: renderSize, height: renderSize }} />
  ) : (
    <Text variant="paragraph.medium" color="static.white" textAlign="center">
      {renderText}
    </Text>
  );
  const plain = !children && {
    width: renderSize,
    height: renderSize,
    backgroundColor: renderColor,
    borderRadius: isCircle ? renderSize : 0,
  };
  // The area covers the whole window, and box-none lets touches beside the element through to what
  // lies beneath.
  return (
    <Animated.View
      pointerEvents="box-none"
      style={[styles.area, { width: window.width, height: window.height, zIndex: z }]}
    >
      <GestureDetector gesture={pan}>
        <Animated.View
          {...animatedViewProps}
          onLayout={({ nativeEvent: { layout } }) => {
            // A new object with the same numbers would cause another render for nothing.
            if (layout.width !== size.width || layout.height !== size.height)
              setSize({ width: layout.width, height: layout.height });
          }}
          style={[styles.knob, { top: y, left: x, elevation: z, zIndex: z }, position]}
        >
          <PressableWithScale
            disabled={disabled}
            onPress={onShortPressRelease}
            onLongPress={onLongPress}
            onPressIn={onPressIn}
            onPressOut={(event) => {
              onPressOut?.(event);
              // While a drag is running, release reports its end with true instead.
              if (!isDragging.value) onRelease?.(event, false);
            }}
            style={[styles.content, plain]}
            {...pressableProps}
          >
            {children ?? content}
          </PressableWithScale>
        </Animated.View>
      </GestureDetector>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  area: { position: 'absolute', top: 0, left: 0 },
  knob: { position: 'absolute' },
  content: { alignItems: 'center', justifyContent: 'center' },
});
