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
import { isRtlSet } from '#/foundation/texts/layout-direction';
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
  /** Called for the tab that the rider taps. The bar shows `index` and never changes it by itself. */
  onIndexChange(index: number): void;
  /** The place of a pager between its pages, if there is one; the mark then follows the finger. */
  position?: SharedValue<number>;
  animationDuration?: number;
  scrollable?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const MOST_IN_VIEW = 3;
/** Points of the track around the segments. Touches there count as well. */
const TRACK = 4;

const sum = (widths: number[]) => widths.reduce((all, width) => all + width, 0);

/** Value at a place between two segments, each of which has its own. */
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
  const [measured, setMeasured] = useState<Record<number, number>>({});
  const widths = items.map((_, each) => measured[each] ?? 0);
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
  const isShown = isReady && items.every((_, each) => each in measured);

  const scrollIntoView = (wanted: number, animated: boolean) => {
    const width = widths[wanted];
    if (!scrollable || !isShown || width === undefined) return;
    const most = Math.max(0, sum(widths) - viewport);
    const middle = sum(widths.slice(0, wanted)) + width / 2 - viewport / 2;
    const passed = Math.max(0, Math.min(middle, most));
    scroller.current?.scrollTo({ x: scrollOffset(isRtlSet() ? most - passed : passed, most), animated });
  };
  useEffect(() => scrollIntoView(index, false), [measured, viewport]);

  const segmentWidth = (): ViewStyle => {
    if (position) return styles.equal;
    if (!scrollable || !isReady) return styles.byContent;
    // A long word or large letters make a segment wider, rather than lose the end of it.
    return { minWidth: viewport / Math.max(1, Math.min(MOST_IN_VIEW, items.length)), maxWidth: viewport };
  };

  const row = (
    <View style={[styles.row, !isShown && styles.hidden]}>
      <Indicator place={place} widths={widths} fixedWidth={position && measured[index]} />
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
            const { width } = event.nativeEvent.layout;
            setMeasured((known) => (known[each] === width ? known : { ...known, [each]: width }));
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
  /** Widths of the segments. */
  widths: number[];
  fixedWidth?: number;
}

function Indicator({ place, widths, fixedWidth }: IndicatorProps) {
  const styles = useStyles(sheet);
  // Segments are counted from where the row starts, which is its right end in a right-to-left layout.
  const starts = widths.map((_, index) => sum(widths.slice(0, index)));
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

/** One of the two copies of a tab's label, which fade into each other as the mark passes. */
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
