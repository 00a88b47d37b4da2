/*
 * Shows photos in a modal over the whole screen and joins two kinds of state. React state holds
 * the index, the measured size and the sizes of the files; the shared values in `place`, which
 * come from useViewerGestures, move the track, the pulled photos and the fading parts without a
 * new drawing. Pages report their file sizes upwards, and an effect hands them on to the gestures.
 * Page changes come back through one callback, which also tells the caller.
 */
import { useEffect, useState } from 'react';
import { type LayoutChangeEvent, Modal, useWindowDimensions, View } from 'react-native';
import { GestureDetector, GestureHandlerRootView } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { withoutFingers } from '#/platform/accessibility';
import { LeftToRight } from '#/platform/locales';
import { IconButton } from '../icon-button';
import { useTranslations } from '../kit-texts';
import { StyleSheet, useStyles } from '../style-sheet';
import { CarouselCounter } from './counter';
import { clampIndex, DISMISS_THRESHOLD, fadeUntil, type Size } from './geometry';
import { type PhotoLabels, useHeardPhotos } from './heard';
import { ImageViewerPage } from './image-viewer-page';
import { getCarouselImageKey, type PhotoSource } from './source';
import { useViewerGestures } from './use-viewer-gestures';

interface ContentProps extends PhotoLabels {
  images: PhotoSource[];
  /**
   * The viewer doesn't hide itself: the close button, the system's request and the accessibility
   * escape just call this, and the caller must then set `visible` to false.
   */
  onClose(): void;
  closeAccessibilityLabel?: string;
  /** The photo to begin with; read once, at each opening. */
  initialIndex?: number;
  onIndexChange?(index: number): void;
  maxScale?: number;
  doubleTapScale?: number;
  swipeToClose?: boolean;
  showCounter?: boolean;
}

interface Props extends ContentProps {
  visible?: boolean;
  testID?: string;
}

/** Photos on the whole screen, to page through, to zoom into and to swipe away. */
export const ImageViewer = ({ visible = false, testID, ...props }: Props) => (
  <Modal
    visible={visible}
    transparent
    animationType="fade"
    statusBarTranslucent
    navigationBarTranslucent
    onRequestClose={props.onClose}
    accessibilityLabel={useTranslations().photos}
    testID={testID}
  >
    {visible && <ImageViewerContent {...props} />}
  </Modal>
);

/**
 * Mounted only while the viewer is visible, so index, sizes and gestures start afresh at each
 * opening.
 */
function ImageViewerContent({
  images,
  onClose,
  closeAccessibilityLabel,
  initialIndex = 0,
  onIndexChange,
  maxScale = 4,
  doubleTapScale = 2.5,
  swipeToClose = true,
  showCounter = true,
  accessibilityLabel,
  getImageAccessibilityLabel,
}: ContentProps) {
  const styles = useStyles(sheet);
  const count = images.length;
  const window = useWindowDimensions();
  // The window's size is a first guess that lets the pages be drawn at once; `measure` corrects it
  // after the layout.
  const [size, setSize] = useState<Size>({ width: window.width, height: window.height });
  const [index, setIndex] = useState(() => clampIndex(initialIndex, count));
  /** Sizes of the photos as their files have them; null for one that could not be loaded. */
  const [contentSizes, setContentSizes] = useState<Record<number, Size | null>>({});

  const heard = useHeardPhotos({ accessibilityLabel, getImageAccessibilityLabel }, index, count);

  // Page turns by gesture and corrections after the list has shrunk both pass through here, so the
  // caller hears of both. The opening itself isn't reported.
  const changeIndex = (next: number) => {
    setIndex(next);
    onIndexChange?.(next);
  };
  // Zooming is refused only for a photo known to have failed, whose size is null. One that is
  // still loading has undefined here and counts as zoomable.
  const { gesture, place, ...viewer } = useViewerGestures({
    count,
    initialIndex: index,
    initialSize: size,
    maxScale,
    doubleTapScale,
    swipeToClose,
    canZoom: contentSizes[index] !== null,
    onIndexChange: changeIndex,
    onClose,
  });

  useEffect(() => viewer.setContentSizes(contentSizes), [contentSizes]);
  // Builds on the latest record, not on the one of this drawing: neighbouring pages can load
  // before the next drawing, and one size would otherwise wipe out the other.
  const setContentSize = (page: number, contentSize: Size | null) =>
    setContentSizes((known) => ({ ...known, [page]: contentSize }));

  // Differs from the index only when the list has become shorter: at index 4 with 3 photos left it
  // is 2, and with none left 0.
  const last = clampIndex(index, count);
  useEffect(() => {
    // Once changeIndex has stored `last`, the two are equal and the effect rests.
    if (last === index) return;
    viewer.jumpToPage(last);
    changeIndex(last);
  }, [last, index]);

  const measure = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    const { width, height } = layout;
    // A new object with equal numbers would still cause another drawing, so an unchanged layout
    // ends here.
    if (width === size.width && height === size.height) return;
    // The gestures keep a viewport of their own, so they must learn of a new size along with the
    // React state that sizes the pages.
    viewer.resize({ width, height });
    setSize({ width, height });
  };

  const { viewport, activeIndex, pagerOffset, dismissY } = place;
  // Gone at half the height: in a viewport 600 points high, a pull of 150 either way leaves an
  // opacity of 0.5.
  const backdrop = useAnimatedStyle(() => ({
    opacity: fadeUntil(viewport.value.height / 2, dismissY.value),
  }));
  // Fades much sooner than the backdrop: at a height of 600 it is gone after 90 points, the
  // distance that a slow drag must pass to close the viewer.
  const header = useAnimatedStyle(() => ({
    opacity: fadeUntil(viewport.value.height * DISMISS_THRESHOLD, dismissY.value),
  }));
  const pulled = useAnimatedStyle(() => ({ transform: [{ translateY: dismissY.value }] }));
  // On page 2 of a viewport 300 wide, with an offset of -50, the track stands at -600 - 50 = -650.
  // A negative offset thus brings the next page in.
  const track = useAnimatedStyle(() => ({
    transform: [{ translateX: -activeIndex.value * viewport.value.width + pagerOffset.value }],
  }));

  // The header lies outside the gesture area and the pulled view, so it fades in its place while
  // the photos move. Its box-none lets touches beside the button through to the photos.
  return (
    <GestureHandlerRootView style={styles.whole} onAccessibilityEscape={onClose}>
      <Animated.View style={[styles.backdrop, backdrop]} />
      <GestureDetector gesture={gesture}>
        <Animated.View
          accessible
          {...heard}
          {...withoutFingers({
            increment: () => viewer.goToPage(index + 1),
            decrement: () => viewer.goToPage(index - 1),
          })}
          onLayout={measure}
          style={[styles.viewport, pulled]}
        >
          <LeftToRight style={styles.whole}>
            <Animated.View style={[styles.track, { width: count * size.width, height: size.height }, track]}>
              {images.map((source, page) => {
                const key = getCarouselImageKey(source, page);
                // Only the shown photo and its direct neighbours are mounted. The others leave an
                // empty box of the same size, because the track's position counts on every page
                // having its full width.
                return Math.abs(page - index) > 1 ? (
                  <View key={key} style={size} />
                ) : (
                  <ImageViewerPage
                    key={key}
                    source={source}
                    pageIndex={page}
                    size={size}
                    place={place}
                    onImageLoad={setContentSize}
                    onImageError={(failed) => {
                      setContentSize(failed, null);
                      // A neighbour that fails out of sight must not undo the zoom of the photo
                      // being looked at.
                      if (failed === index) viewer.resetZoom();
                    }}
                  />
                );
              })}
            </Animated.View>
          </LeftToRight>
        </Animated.View>
      </GestureDetector>
      <Animated.View pointerEvents="box-none" style={[styles.header, header]}>
        <IconButton
          icon="X"
          variant="ghost"
          size="medium"
          iconSize="5"
          iconColor="neutral.0"
          accessibilityLabel={closeAccessibilityLabel}
          onPress={onClose}
          style={styles.close}
        />
        {showCounter && count > 1 && (
          <View style={styles.counter}>
            <CarouselCounter index={index} total={count} />
          </View>
        )}
      </Animated.View>
    </GestureHandlerRootView>
  );
}

/**
 * The header keeps clear of the screen's insets. The counter fills the whole header to stand in
 * its middle whatever the button's width, and takes no touches, since it lies on top of that
 * button.
 */
const sheet = StyleSheet.create(
  ({ colors, spacing, borderRadius, addColorTransparency }, { insets: { top, left, right } }) => ({
    whole: { flex: 1 },
    backdrop: { ...StyleSheet.absoluteFillObject, backgroundColor: colors.neutral[950] },
    viewport: { flex: 1, overflow: 'hidden' },
    track: { flexDirection: 'row' },
    header: {
      position: 'absolute',
      top: top + spacing['2'],
      left: left + spacing['4'],
      right: right + spacing['4'],
      height: spacing['10'],
      flexDirection: 'row',
      alignItems: 'center',
    },
    close: {
      borderRadius: borderRadius.round,
      backgroundColor: addColorTransparency(colors.neutral[950], 0.64),
    },
    counter: {
      ...StyleSheet.absoluteFillObject,
      alignItems: 'center',
      justifyContent: 'center',
      pointerEvents: 'none',
    },
  }),
);
