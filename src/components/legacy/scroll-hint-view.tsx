import { useId, useRef, useState } from 'react';
import {
  ScrollView,
  type ScrollViewProps,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import Animated, { useAnimatedStyle, withTiming } from 'react-native-reanimated';
import { Defs, LinearGradient, Rect, Stop, Svg } from 'react-native-svg';
import { Colors } from '#/design/theming/legacy-palette';

interface ScrollHintViewProps extends ScrollViewProps {
  containerStyle?: StyleProp<ViewStyle>;
  /** Colour of the ground behind the text. */
  backgroundColor?: string;
}

/** Points from the end at which nothing worth a hint is left. */
const END = 20;

/** Scrolls, and fades out at the bottom for as long as there is more to read. */
export function ScrollHintView({
  containerStyle,
  backgroundColor = Colors.colors.BACKGROUND,
  onLayout,
  onContentSizeChange,
  onScroll,
  ...props
}: ScrollHintViewProps) {
  const measures = useRef({ visible: 0, content: 0, offset: 0 });
  const [hasMore, setHasMore] = useState(false);
  const measure = (changed: Partial<typeof measures.current>) => {
    const { visible, content, offset } = Object.assign(measures.current, changed);
    setHasMore(visible > 0 && visible + offset < content - END);
  };
  const shown = useAnimatedStyle(() => ({ opacity: withTiming(hasMore ? 1 : 0, { duration: 200 }) }));
  const gradient = `scrollHint${useId().replace(/[^a-zA-Z0-9]/g, '')}`;
  return (
    <View style={containerStyle}>
      <ScrollView
        scrollEventThrottle={16}
        {...props}
        onLayout={(event) => {
          measure({ visible: event.nativeEvent.layout.height });
          onLayout?.(event);
        }}
        onContentSizeChange={(width, height) => {
          measure({ content: height });
          onContentSizeChange?.(width, height);
        }}
        onScroll={(event) => {
          measure({ offset: event.nativeEvent.contentOffset.y });
          onScroll?.(event);
        }}
      />
      <Animated.View aria-hidden style={[styles.hint, shown]}>
        <Svg width="100%" height="100%">
          <Defs>
            <LinearGradient id={gradient} x1="0" y1="0" x2="0" y2="1">
              <Stop offset="0" stopColor={backgroundColor} stopOpacity="0.15" />
              <Stop offset="1" stopColor={backgroundColor} stopOpacity="1" />
            </LinearGradient>
          </Defs>
          <Rect width="100%" height="100%" fill={`url(#${gradient})`} />
        </Svg>
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  hint: { position: 'absolute', bottom: 0, start: 0, end: 0, height: 80, pointerEvents: 'none' },
});
