import { type ReactNode, useEffect, useRef, useState } from 'react';
import { type LayoutChangeEvent, ScrollView, type StyleProp, View, type ViewStyle } from 'react-native';
import Animated, {
  Easing,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { isRtlSet } from '#/foundation/layout-direction';
import { scrollOffset } from '#/platform/locales';
import { Icon } from './icon';
import type { IconName } from './icons/paths';
import { PressableWithScale, type PressableWithScaleProps } from './pressables';
import { StyleSheet, useStyles } from './style-sheet';
import { Text } from './text';
import type { Color } from './token-paths';

export interface TabBarItem extends Omit<PressableWithScaleProps, 'children' | 'onLayout'> {
  key: string;
  title: string;
  icon?: IconName;
  onLayout?(event: LayoutChangeEvent): void;
}

interface Props {
  items: TabBarItem[];
  index: number;
  /** The bar shows `index` and never changes it by itself. */
  onIndexChange(index: number): void;
  /** The place of a pager between its pages; the mark then follows the finger. */
  position?: SharedValue<number>;
  animationDuration?: number;
  scrollable?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

interface Segment {
  x: number;
  width: number;
}

const MOST_IN_VIEW = 3;
/** Around the segments. Touches there count as well. */
const TRACK = 4;

/** A value for each segment, read between two of them. */
function between(place: number, values: number[]) {
  'worklet';
  if (values.length < 2) return values[0] ?? 0;
  return interpolate(
    place,
    values.map((_, index) => index),
    values,
  );
}

export function TabBar({
  items,
  index,
  onIndexChange,
  position,
  animationDuration = 200,
  scrollable = false,
  style,
  testID,
}: Props) {
  const styles = useStyles(sheet);
  const [viewport, setViewport] = useState(0);
  const [measured, setMeasured] = useState<Record<number, Segment>>({});
  const latest = useRef(measured);
  const scroller = useRef<ScrollView>(null);

  const ownPlace = useSharedValue(index);
  useEffect(() => {
    if (position) return;
    ownPlace.value = withTiming(index, {
      duration: animationDuration,
      easing: Easing.out(Easing.cubic),
    });
  }, [index, animationDuration, position]);
  const place = position ?? ownPlace;

  const isReady = !scrollable || viewport > 0;
  const isShown = isReady && items.every((_, each) => measured[each]);

  const scrollIntoView = (wanted: number, animated: boolean) => {
    const segment = latest.current[wanted];
    if (!scrollable || !segment || viewport === 0) return;
    const most = Math.max(
      0,
      Math.max(...Object.values(latest.current).map(({ x, width }) => x + width)) - viewport,
    );
    const middle = segment.x + segment.width / 2 - viewport / 2;
    const left = Math.max(0, Math.min(middle, most));
    scroller.current?.scrollTo({ x: scrollOffset(left, most), animated });
  };

  const measure = (each: number, { nativeEvent }: LayoutChangeEvent) => {
    const { x, width } = nativeEvent.layout;
    const known = latest.current[each];
    if (known?.x === x && known.width === width) return;
    latest.current = { ...latest.current, [each]: { x, width } };
    setMeasured(latest.current);
    if (items.every((_, other) => latest.current[other])) scrollIntoView(index, false);
  };

  const segmentWidth = (): ViewStyle => {
    if (position) return styles.equal;
    if (!scrollable || !isReady) return styles.byContent;
    return { width: viewport / Math.max(1, Math.min(MOST_IN_VIEW, items.length)) };
  };

  const row = (
    <View style={[styles.row, !isShown && styles.hidden]}>
      <Indicator
        place={place}
        segments={items.map((_, each) => measured[each] ?? { x: 0, width: 0 })}
        fixedWidth={position && measured[index]?.width}
      />
      {items.map(({ key, title, icon, style: ownStyle, accessibilityLabel, onLayout, ...props }, each) => (
        <PressableWithScale
          key={key}
          hitSlop={TRACK}
          {...props}
          role="tab"
          accessibilityLabel={accessibilityLabel ?? title}
          accessibilityState={{ selected: each === index }}
          onLayout={(event) => {
            onLayout?.(event);
            measure(each, event);
          }}
          onPress={() => {
            onIndexChange(each);
            scrollIntoView(each, true);
          }}
          style={[styles.segment, segmentWidth(), ownStyle]}
        >
          <Layer place={place} segment={each} count={items.length}>
            <Label title={title} icon={icon} color="text.sub" />
          </Layer>
          <Layer place={place} segment={each} count={items.length} isSelected>
            <Label title={title} icon={icon} color="brand.onFill" />
          </Layer>
        </PressableWithScale>
      ))}
    </View>
  );
  return (
    <View role="tablist" testID={testID} style={[styles.track, scrollable && styles.clipped, style]}>
      {scrollable ? (
        <ScrollView
          ref={scroller}
          horizontal
          showsHorizontalScrollIndicator={false}
          onLayout={({ nativeEvent }) => setViewport(nativeEvent.layout.width)}
        >
          {row}
        </ScrollView>
      ) : (
        row
      )}
    </View>
  );
}

interface IndicatorProps {
  place: SharedValue<number>;
  segments: Segment[];
  fixedWidth?: number;
}

function Indicator({ place, segments, fixedWidth }: IndicatorProps) {
  const styles = useStyles(sheet);
  const widths = segments.map(({ width }) => width);
  // Counted from where the row starts, which is its right end in a right-to-left layout.
  const starts = widths.map((_, index) => widths.slice(0, index).reduce((sum, width) => sum + width, 0));
  const toEnd = isRtlSet() ? -1 : 1;
  const moved = useAnimatedStyle(() => ({
    width: fixedWidth ?? between(place.value, widths),
    transform: [{ translateX: toEnd * between(place.value, starts) }],
  }));
  return <Animated.View style={[styles.indicator, moved]} />;
}

interface LayerProps {
  place: SharedValue<number>;
  segment: number;
  count: number;
  isSelected?: boolean;
  children: ReactNode;
}

/** One of the label's two copies. They fade into each other as the indicator passes. */
function Layer({ place, segment, count, isSelected = false, children }: LayerProps) {
  const styles = useStyles(sheet);
  const faded = useAnimatedStyle(() => {
    const share = count < 2 ? 1 : Math.max(0, 1 - Math.abs(place.value - segment));
    return { opacity: isSelected ? share : 1 - share };
  });
  return (
    <Animated.View aria-hidden={isSelected} style={[styles.label, isSelected && styles.over, faded]}>
      {children}
    </Animated.View>
  );
}

const Label = ({ title, icon, color }: { title: string; icon?: IconName; color: Color }) => (
  <>
    {icon && <Icon name={icon} size="5" color={color} />}
    <Text variant="paragraph.medium" fontWeight="600" numberOfLines={1} color={color}>
      {title}
    </Text>
  </>
);

const sheet = StyleSheet.create(({ colors, spacing, borderRadius, shadows }) => ({
  track: {
    padding: TRACK,
    borderRadius: borderRadius.xl,
    borderWidth: 1,
    borderColor: colors.stroke.soft,
    backgroundColor: colors.bg.white,
  },
  clipped: { overflow: 'hidden' },
  row: { flexDirection: 'row', alignItems: 'stretch' },
  hidden: { opacity: 0 },
  indicator: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    start: 0,
    borderRadius: borderRadius.xl,
    backgroundColor: colors.brand.base,
    ...shadows.subtle,
  },
  segment: {
    alignItems: 'center',
    justifyContent: 'center',
    paddingVertical: spacing['2'],
    paddingHorizontal: spacing['3'],
    borderRadius: borderRadius.sm,
  },
  equal: { flex: 1 },
  byContent: { flexGrow: 1, flexShrink: 1 },
  label: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: spacing['1'] },
  over: { ...StyleSheet.absoluteFillObject, paddingHorizontal: spacing['3'] },
}));
