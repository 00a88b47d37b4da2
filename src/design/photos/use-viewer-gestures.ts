import { Gesture } from 'react-native-gesture-handler';
import { cancelAnimation, Easing, useSharedValue, withDecay, withTiming } from 'react-native-reanimated';
import { scheduleOnRN, scheduleOnUI } from 'react-native-worklets';
import {
  clamp,
  fitContain,
  getFocalTranslate,
  getTranslateBounds,
  resolveDismissDirection,
  resolvePageIndex,
  rubberBand,
  type Size,
} from './geometry';

const SETTLE_CONFIG = { duration: 250, easing: Easing.out(Easing.cubic) };
const DISMISS_CONFIG = { duration: 200 };

/** What a drag does: move the photo and the pages, or take the whole viewer off the screen. */
const PanMode = { PAN: 0, DISMISS: 1 } as const;
type PanMode = (typeof PanMode)[keyof typeof PanMode];

const ZOOMED_EPSILON = 1.01;
const MIN_PINCH_SCALE = 0.6;
const MAX_PINCH_OVERSHOOT = 1.25;
/** Points up to which the row of pages counts as unmoved. */
const PAGER_EPSILON = 0.5;

interface Options {
  count: number;
  initialIndex: number;
  /** The viewer's size until its viewport is laid out. */
  initialSize: Size;
  maxScale: number;
  doubleTapScale: number;
  swipeToClose: boolean;
  /** False while the photo could not be loaded. */
  canZoom: boolean;
  onIndexChange(index: number): void;
  onClose(): void;
}

/**
 * Where the photos of the viewer are, moved by the rider's fingers frame by frame. The screen hears only of what
 * has come to an end: another page or the wish to close.
 */
export function useViewerGestures({
  count,
  initialIndex,
  initialSize,
  maxScale,
  doubleTapScale,
  swipeToClose,
  canZoom,
  onIndexChange,
  onClose,
}: Options) {
  const viewport = useSharedValue(initialSize);
  const contentSizes = useSharedValue<Record<number, Size | null>>({});
  const activeIndex = useSharedValue(initialIndex);
  /** How far the row of pages is from its place; to the right is towards the page before. */
  const pagerOffset = useSharedValue(0);
  // These four place the active photo: it is moved from the middle of its page, then scaled about its own.
  const scale = useSharedValue(1);
  const translateX = useSharedValue(0);
  const translateY = useSharedValue(0);
  const dismissY = useSharedValue(0);

  const touchDown = useSharedValue({ x: 0, y: 0 });
  const panStart = useSharedValue({ x: 0, y: 0, pager: 0, dismiss: 0 });
  const panMode = useSharedValue<PanMode>(PanMode.PAN);
  const pinchStart = useSharedValue({ scale: 1, x: 0, y: 0, originX: 0, originY: 0 });
  const isPinching = useSharedValue(false);
  /** True once one finger of the pinch is up: what the other does is a drag. */
  const pinchReleased = useSharedValue(false);
  const panNeedsRebase = useSharedValue(false);

  const resetPage = () => {
    'worklet';
    pagerOffset.value = 0;
    scale.value = 1;
    translateX.value = 0;
    translateY.value = 0;
  };

  const getBounds = (targetScale: number) => {
    'worklet';
    const fitted = fitContain(contentSizes.value[activeIndex.value], viewport.value);
    return getTranslateBounds(fitted, viewport.value, targetScale);
  };

  const getPagerOffset = (offset: number) => {
    'worklet';
    const { width } = viewport.value;
    const isBeyondEnd =
      (activeIndex.value === 0 && offset > 0) || (activeIndex.value >= count - 1 && offset < 0);
    return isBeyondEnd ? rubberBand(offset, width) : clamp(offset, -width, width);
  };

  /** Moves to a page. It counts only once it has arrived: a finger that stops it on its way takes it over. */
  const settlePager = (target: number) => {
    'worklet';
    const delta = target - activeIndex.value;
    pagerOffset.value = withTiming(-delta * viewport.value.width, SETTLE_CONFIG, (finished) => {
      'worklet';
      if (!finished || delta === 0) return;
      activeIndex.value = target;
      resetPage();
      scheduleOnRN(onIndexChange, target);
    });
  };

  const settleTranslate = (value: number, velocity: number, bound: number) => {
    'worklet';
    return Math.abs(value) > bound
      ? withTiming(clamp(value, -bound, bound), SETTLE_CONFIG)
      : withDecay({ velocity, clamp: [-bound, bound] });
  };

  const zoomTo = (targetScale: number, focalX: number, focalY: number) => {
    'worklet';
    const ratio = targetScale / scale.value;
    const bounds = getBounds(targetScale);
    const x = getFocalTranslate(focalX, focalX, translateX.value, ratio);
    const y = getFocalTranslate(focalY, focalY, translateY.value, ratio);
    scale.value = withTiming(targetScale, SETTLE_CONFIG);
    translateX.value = withTiming(clamp(x, -bounds.x, bounds.x), SETTLE_CONFIG);
    translateY.value = withTiming(clamp(y, -bounds.y, bounds.y), SETTLE_CONFIG);
  };

  const pinch = Gesture.Pinch()
    .enabled(canZoom)
    .onTouchesUp(({ numberOfTouches }, manager) => {
      if (!isPinching.value || numberOfTouches >= 2) return;
      pinchReleased.value = true;
      manager.end();
    })
    .onStart(({ focalX, focalY }) => {
      isPinching.value = true;
      if (panMode.value === PanMode.DISMISS) {
        panMode.value = PanMode.PAN;
        dismissY.value = withTiming(0, SETTLE_CONFIG);
      }
      if (pagerOffset.value !== 0) settlePager(activeIndex.value);
      for (const value of [scale, translateX, translateY]) cancelAnimation(value);
      pinchStart.value = {
        scale: scale.value,
        x: translateX.value,
        y: translateY.value,
        originX: focalX - viewport.value.width / 2,
        originY: focalY - viewport.value.height / 2,
      };
    })
    .onUpdate((event) => {
      if (pinchReleased.value) return;
      const start = pinchStart.value;
      const pinched = clamp(start.scale * event.scale, MIN_PINCH_SCALE, maxScale * MAX_PINCH_OVERSHOOT);
      const ratio = pinched / start.scale;
      const focalX = event.focalX - viewport.value.width / 2;
      const focalY = event.focalY - viewport.value.height / 2;
      scale.value = pinched;
      translateX.value = getFocalTranslate(focalX, start.originX, start.x, ratio);
      translateY.value = getFocalTranslate(focalY, start.originY, start.y, ratio);
    })
    .onEnd(() => zoomTo(clamp(scale.value, 1, maxScale), 0, 0))
    .onFinalize(() => {
      pinchReleased.value = false;
      if (!isPinching.value) return;
      isPinching.value = false;
      panNeedsRebase.value = true;
    });

  const pan = Gesture.Pan()
    .onBegin(({ absoluteX, absoluteY }) => {
      touchDown.value = { x: absoluteX, y: absoluteY };
    })
    .onStart(({ absoluteX, absoluteY }) => {
      panNeedsRebase.value = false;
      for (const value of [translateX, translateY, pagerOffset, dismissY]) cancelAnimation(value);
      panStart.value = {
        x: translateX.value,
        y: translateY.value,
        pager: pagerOffset.value,
        dismiss: dismissY.value,
      };
      // The direction is read from the touch itself: the gesture's own translation begins at 0 only here.
      const { x, y } = touchDown.value;
      const isVertical = Math.abs(absoluteY - y) > Math.abs(absoluteX - x);
      const canDismiss = swipeToClose && !isPinching.value && scale.value <= ZOOMED_EPSILON;
      panMode.value = canDismiss && isVertical ? PanMode.DISMISS : PanMode.PAN;
    })
    .onUpdate(({ translationX, translationY }) => {
      if (isPinching.value) return;
      if (panNeedsRebase.value) {
        panNeedsRebase.value = false;
        panMode.value = PanMode.PAN;
        panStart.value = {
          x: translateX.value - translationX,
          y: translateY.value - translationY,
          pager: pagerOffset.value,
          dismiss: dismissY.value,
        };
      }
      const start = panStart.value;
      if (panMode.value === PanMode.DISMISS) {
        dismissY.value = start.dismiss + translationY;
        return;
      }
      const bounds = getBounds(scale.value);
      const x = start.x + translationX;
      const boundX = clamp(x, -bounds.x, bounds.x);
      if (scale.value > ZOOMED_EPSILON) {
        const y = start.y + translationY;
        const boundY = clamp(y, -bounds.y, bounds.y);
        translateX.value = boundX + rubberBand(x - boundX, viewport.value.width);
        translateY.value = boundY + rubberBand(y - boundY, viewport.value.height);
        return;
      }
      translateX.value = boundX;
      pagerOffset.value = getPagerOffset(start.pager + x - boundX);
    })
    .onEnd(({ velocityX, velocityY }) => {
      const { width, height } = viewport.value;
      if (panMode.value === PanMode.DISMISS) {
        const direction = resolveDismissDirection({ offset: dismissY.value, velocity: velocityY, height });
        if (direction === 0) {
          dismissY.value = withTiming(0, SETTLE_CONFIG);
          return;
        }
        dismissY.value = withTiming(direction * height, DISMISS_CONFIG, (finished) => {
          'worklet';
          if (finished) scheduleOnRN(onClose);
        });
        return;
      }
      const isPinchInvolved = isPinching.value || panNeedsRebase.value;
      const isZoomed = scale.value > ZOOMED_EPSILON;
      const isPaging = Math.abs(pagerOffset.value) > PAGER_EPSILON;
      const release = {
        offset: pagerOffset.value,
        velocity: isPinchInvolved ? 0 : velocityX,
        width,
        index: activeIndex.value,
        count,
      };
      settlePager(isZoomed ? activeIndex.value : resolvePageIndex(release));
      // After a pinch, the pinch itself puts the photo into its place.
      if (isPinchInvolved) return;
      const bounds = getBounds(scale.value);
      if (isZoomed) {
        translateX.value = settleTranslate(translateX.value, velocityX, bounds.x);
        translateY.value = settleTranslate(translateY.value, velocityY, bounds.y);
      } else if (!isPaging) {
        translateX.value = withDecay({ velocity: velocityX, clamp: [-bounds.x, bounds.x] });
      }
    })
    .onFinalize(() => {
      panMode.value = PanMode.PAN;
    });

  const doubleTap = Gesture.Tap()
    .enabled(canZoom)
    .numberOfTaps(2)
    .onEnd(({ x, y }, isRecognised) => {
      if (!isRecognised) return;
      if (scale.value > ZOOMED_EPSILON) zoomTo(1, 0, 0);
      else {
        const { width, height } = viewport.value;
        zoomTo(Math.min(doubleTapScale, maxScale), x - width / 2, y - height / 2);
      }
    });

  return {
    gesture: Gesture.Race(doubleTap, Gesture.Simultaneous(pinch, pan)),
    /** Places for the styles that follow the fingers. */
    place: { viewport, activeIndex, pagerOffset, scale, translateX, translateY, dismissY },
    resetZoom: () => scheduleOnUI(zoomTo, 1, 0, 0),
    goToPage(index: number) {
      if (index >= 0 && index < count) scheduleOnUI(settlePager, index);
    },
    /** Shows a page without moving there, such as when the list has become shorter. */
    jumpToPage(index: number) {
      activeIndex.value = index;
      resetPage();
    },
    resize(size: Size) {
      viewport.value = size;
      resetPage();
    },
    setContentSizes(sizes: Record<number, Size | null>) {
      contentSizes.value = sizes;
    },
  };
}
