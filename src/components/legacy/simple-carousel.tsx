import { type ComponentProps, Fragment, type ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { ScrollView } from 'react-native-gesture-handler';
import Animated, {
  Extrapolation,
  interpolate,
  interpolateColor,
  type SharedValue,
  useAnimatedScrollHandler,
  useAnimatedStyle,
  useSharedValue,
} from 'react-native-reanimated';
import { LeftToRight } from '#/platform/locales';

interface DotColors {
  dotColor: string;
  dotCurrentColor: string;
}

interface SimpleCarouselProps<Item> extends DotColors {
  data: Item[];
  /** Draws a page as wide as the window. */
  renderItem(item: Item, index: number): ReactNode;
  /** Gestures that go on during a swipe, such as dragging the sheet that holds the carousel. */
  simultaneousHandlers?: ComponentProps<typeof ScrollView>['simultaneousHandlers'];
}

const AnimatedScrollView = Animated.createAnimatedComponent(ScrollView);

/** Pages side by side. They run from left to right in every layout, as photos do elsewhere. */
export function SimpleCarousel<Item>({
  data,
  renderItem,
  simultaneousHandlers,
  ...colors
}: SimpleCarouselProps<Item>) {
  const offset = useSharedValue(0);
  const follow = useAnimatedScrollHandler(({ contentOffset }) => {
    offset.value = contentOffset.x;
  });
  const pages = [...data.entries()];
  return (
    <LeftToRight style={styles.frame}>
      <AnimatedScrollView
        horizontal
        style={styles.pages}
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={1}
        simultaneousHandlers={simultaneousHandlers}
        onScroll={follow}
      >
        {pages.map(([index, item]) => (
          <Fragment key={index}>{renderItem(item, index)}</Fragment>
        ))}
      </AnimatedScrollView>
      {pages.length > 1 && (
        <View pointerEvents="none" style={styles.dots}>
          {pages.map(([index]) => (
            <Dot key={index} index={index} offset={offset} {...colors} />
          ))}
        </View>
      )}
    </LeftToRight>
  );
}

interface DotProps extends DotColors {
  index: number;
  offset: SharedValue<number>;
}

function Dot({ index, offset, dotColor, dotCurrentColor }: DotProps) {
  const { width } = useWindowDimensions();
  const style = useAnimatedStyle(() => {
    const places = [width * (index - 1), width * index, width * (index + 1)];
    return {
      width: interpolate(offset.value, places, [8, 16, 8], Extrapolation.CLAMP),
      backgroundColor: interpolateColor(offset.value, places, [dotColor, dotCurrentColor, dotColor]),
    };
  });
  return <Animated.View style={[styles.dot, style]} />;
}

const styles = StyleSheet.create({
  frame: { alignItems: 'center', overflow: 'hidden' },
  pages: { width: '100%' },
  dots: { position: 'absolute', bottom: 8, flexDirection: 'row' },
  dot: { height: 8, borderRadius: 4, marginHorizontal: 5 },
});
