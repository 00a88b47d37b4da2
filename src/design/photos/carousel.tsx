import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import {
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Pressable,
  View,
  type ViewProps,
  type ViewStyle,
} from 'react-native';
import { ScrollView } from 'react-native-gesture-handler';
import { withoutFingers } from '#/platform/accessibility';
import { LeftToRight } from '#/platform/locales';
import { Image, type ImageProps, MissingPhoto } from '../image';
import { StyleSheet, useStyles } from '../style-sheet';
import { CarouselCounter } from './counter';
import { clampIndex, type Size } from './geometry';
import { type PhotoLabels, useHeardPhotos } from './heard';
import { getCarouselImageKey, type PhotoSource } from './source';

export interface CarouselHandle {
  scrollToIndex(index: number, animated?: boolean): void;
}

interface Props extends Omit<ViewProps, 'children' | 'accessibilityLabel'>, PhotoLabels {
  images: PhotoSource[];
  /** The photo to begin with; read once, when the carousel appears. */
  initialIndex?: number;
  onIndexChange?(index: number): void;
  onImagePress?(index: number): void;
  resizeMode?: ImageProps['resizeMode'];
  showCounter?: boolean;
  ref?: Ref<CarouselHandle>;
}

/**
 * Stops a browser's scrolling at each photo, where a quick finger would pass several. Phones do so by
 * themselves and don't know these words.
 */
const oneAtATime = { scrollSnapAlign: 'start', scrollSnapStop: 'always' } as ViewStyle;

/** Photos side by side, one at a time. They run from left to right in every layout, as in the viewer. */
export function Carousel({
  images,
  initialIndex = 0,
  onIndexChange,
  onImagePress,
  resizeMode = 'cover',
  showCounter = true,
  accessibilityLabel,
  getImageAccessibilityLabel,
  ref,
  style,
  onLayout,
  ...props
}: Props) {
  const styles = useStyles(sheet);
  const count = images.length;
  const [size, setSize] = useState<Size>();
  const [current, setCurrent] = useState(() => clampIndex(initialIndex, count));
  const index = clampIndex(current, count);
  // The present photo between two drawings: several scroll events can come in that time.
  const latest = useRef(current);
  const scroller = useRef<ScrollView>(null);
  /** Width of the pages when the photo was last put into its place. */
  const alignedWidth = useRef(0);

  const show = (next: number) => {
    if (next === latest.current) return;
    latest.current = next;
    setCurrent(next);
    onIndexChange?.(next);
  };
  const scrollToIndex = (wanted: number, animated = true) => {
    if (size && count) scroller.current?.scrollTo({ x: clampIndex(wanted, count) * size.width, animated });
  };
  useImperativeHandle(ref, () => ({ scrollToIndex }));

  const measure = (event: LayoutChangeEvent) => {
    const { width, height } = event.nativeEvent.layout;
    if (width !== size?.width || height !== size.height) setSize({ width, height });
    onLayout?.(event);
  };
  const followScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, layoutMeasurement } = nativeEvent;
    const width = alignedWidth.current;
    // Turning the phone pushes the list about, which doesn't count as paging.
    if (!width || Math.abs(layoutMeasurement.width - width) > 1) return;
    show(clampIndex(Math.round(contentOffset.x / width), count));
  };
  /**
   * Keeps the same photo in sight after the list has become shorter or the phone was turned, or shows the
   * last one.
   */
  const realignToIndex = () => {
    show(clampIndex(latest.current, count));
    scrollToIndex(latest.current, false);
    alignedWidth.current = size?.width ?? 0;
  };

  const heard = useHeardPhotos({ accessibilityLabel, getImageAccessibilityLabel }, index, count);
  const press = onImagePress && (() => onImagePress(index));
  // The whole carousel takes the press: a browser that returns to a single pressed photo would scroll back to
  // it.
  const Frame = press ? Pressable : View;
  return (
    <Frame
      accessible={count > 0}
      {...heard}
      {...withoutFingers({
        increment: () => scrollToIndex(index + 1),
        decrement: () => scrollToIndex(index - 1),
        ...(press && { activate: press }),
      })}
      onPress={press}
      {...props}
      style={[styles.frame, style]}
      onLayout={measure}
    >
      {size && count > 0 && (
        <LeftToRight aria-hidden style={styles.whole}>
          <ScrollView
            ref={scroller}
            // The carousel itself takes a keyboard's focus, not the list in it.
            tabIndex={-1}
            horizontal
            pagingEnabled
            decelerationRate="fast"
            showsHorizontalScrollIndicator={false}
            scrollEventThrottle={16}
            onScroll={followScroll}
            onContentSizeChange={realignToIndex}
          >
            {images.map((source, position) => (
              <View key={getCarouselImageKey(source, position)} style={[size, oneAtATime]}>
                {Math.abs(position - index) <= 1 && (
                  <Image
                    source={source}
                    resizeMode={resizeMode}
                    errorComponent={<MissingPhoto />}
                    style={size}
                  />
                )}
              </View>
            ))}
          </ScrollView>
        </LeftToRight>
      )}
      {showCounter && count > 1 && <CarouselCounter index={index} total={count} style={styles.counter} />}
    </Frame>
  );
}

const sheet = StyleSheet.create(({ colors, spacing }) => ({
  frame: { width: '100%', aspectRatio: 4 / 3, overflow: 'hidden', backgroundColor: colors.bg.weak },
  whole: StyleSheet.absoluteFillObject,
  counter: { position: 'absolute', right: spacing['3'], bottom: spacing['3'] },
}));
