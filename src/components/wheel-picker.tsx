import { useEffect, useMemo, useRef } from 'react';
import {
  Pressable,
  type ScrollView,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { withoutFingers } from '#/platform/accessibility';

/** How many rows lie between the middle of a wheel and the edge behind which it turns away. */
const reachOf = (rows: number) => Math.trunc((rows + 2) / 2);

/**
 * Height of the whole wheel. Its rows lie on half a cylinder: the further from the middle, the lower they
 * look.
 */
export function wheelPickerHeight(rows: number, rowHeight: number) {
  const reach = reachOf(rows);
  let height = rowHeight;
  for (let row = 1; row <= reach; row++) height += 2 * rowHeight * Math.cos((row * Math.PI) / 2 / reach);
  return height;
}

/** Number of rows for which there is room. */
export const fitVisibleItemCount = (height: number, rowHeight: number) =>
  [9, 7, 5].find((rows) => wheelPickerHeight(rows, rowHeight) <= height) ?? 3;

/** Milliseconds without a movement after which a wheel has come to rest. */
const REST = 120;
/** Milliseconds for which a turned wheel runs on at most after the finger has left it. */
const RUN = 3000;

interface WheelItem<Value> {
  value: Value;
  label: string;
}

interface Props<Value> {
  items: WheelItem<Value>[];
  selected?: Value;
  /** Called once the wheel rests, or when an item was tapped. */
  onSelect(value: Value): void;
  itemHeight: number;
  visibleItemCount?: number;
  /** What riders hear who can't see the wheel. */
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  /** Style of the band that marks the middle. */
  barStyle?: StyleProp<ViewStyle>;
  testID?: string;
}

export function WheelPicker<Value extends string | number>(props: Props<Value>) {
  const { items, selected, onSelect, itemHeight, visibleItemCount = 3, accessibilityLabel, testID } = props;
  const index = Math.max(
    0,
    items.findIndex(({ value }) => value === selected),
  );
  const height = wheelPickerHeight(visibleItemCount, itemHeight);
  const scroll = useRef<ScrollView>(null);
  const offset = useSharedValue(index * itemHeight);
  const resting = useRef<ReturnType<typeof setTimeout>>(undefined);
  const isHeld = useRef(false);
  const turnedAt = useRef(-RUN);
  useEffect(() => () => clearTimeout(resting.current), []);

  const turnTo = (row: number, animated: boolean) =>
    scroll.current?.scrollTo({ y: row * itemHeight, animated });
  useEffect(() => {
    if (Math.round(offset.value) !== index * itemHeight) turnTo(index, true);
  }, [index, items]);

  const rest = () => {
    if (isHeld.current) return;
    const row = Math.min(items.length - 1, Math.max(0, Math.round(offset.value / itemHeight)));
    // Only riders choose: a wheel also moves when its sheet is covered, shown again or gets another height.
    if (Date.now() - turnedAt.current > RUN) {
      if (row !== index) turnTo(index, false);
      return;
    }
    if (Math.abs(offset.value - row * itemHeight) > 1) turnTo(row, true);
    const item = items[row];
    if (item && row !== index) onSelect(item.value);
  };
  const latestRest = useRef(rest);
  useEffect(() => {
    latestRest.current = rest;
  });
  const awaitRest = () => {
    clearTimeout(resting.current);
    resting.current = setTimeout(() => latestRest.current(), REST);
  };
  const turn = () => {
    turnedAt.current = Date.now();
  };
  const hold = (held: boolean) => () => {
    turn();
    isHeld.current = held;
    awaitRest();
  };
  /** From now on the wheel follows, also when another touch stops it halfway. */
  const choose = (row: number) => {
    turnedAt.current = -RUN;
    if (row === index) turnTo(row, true);
    else if (items[row]) onSelect(items[row].value);
  };

  const padding = (height - itemHeight) / 2;
  const content = useMemo(() => ({ paddingVertical: padding }), [padding]);
  return (
    <View
      accessible
      accessibilityRole="adjustable"
      accessibilityLabel={accessibilityLabel}
      {...withoutFingers({ increment: () => choose(index + 1), decrement: () => choose(index - 1) })}
      aria-valuemin={0}
      aria-valuemax={Math.max(0, items.length - 1)}
      aria-valuenow={index}
      aria-valuetext={items[index]?.label}
      style={[styles.wheel, { height }, props.style]}
      testID={testID}
      onTouchMove={turn}
      {...({ onWheel: turn } as object)}
    >
      <View style={[styles.bar, { top: padding, height: itemHeight }, props.barStyle]} />
      <Animated.ScrollView
        ref={scroll as never}
        // The wheel itself takes a keyboard's focus, not the list in it.
        tabIndex={-1}
        nestedScrollEnabled
        showsVerticalScrollIndicator={false}
        snapToInterval={itemHeight}
        decelerationRate="fast"
        scrollEventThrottle={16}
        contentOffset={{ x: 0, y: index * itemHeight }}
        contentContainerStyle={content}
        onContentSizeChange={() => turnTo(index, false)}
        // The list is turned again once it is laid out: in a sheet that is still opening, the first turn may
        // have found no room.
        onLayout={() => turnTo(index, false)}
        onScroll={({ nativeEvent }) => {
          offset.value = nativeEvent.contentOffset.y;
          awaitRest();
        }}
        onScrollBeginDrag={hold(true)}
        onScrollEndDrag={hold(false)}
      >
        {items.map(({ value, label }, row) => (
          <Row
            key={value}
            {...{ row, offset, itemHeight, label }}
            reach={reachOf(visibleItemCount)}
            radius={height / 2}
            textStyle={props.textStyle}
            onPress={() => choose(row)}
          />
        ))}
      </Animated.ScrollView>
    </View>
  );
}

interface RowProps {
  row: number;
  label: string;
  /** How far the wheel is turned. */
  offset: SharedValue<number>;
  itemHeight: number;
  reach: number;
  radius: number;
  textStyle?: StyleProp<TextStyle>;
  onPress(): void;
}

function Row({ row, label, offset, itemHeight, reach, radius, textStyle, onPress }: RowProps) {
  const place = useAnimatedStyle(() => {
    const distance = row - offset.value / itemHeight;
    const angle = (Math.max(-reach, Math.min(reach, distance)) / reach) * (Math.PI / 2);
    const front = Math.cos(angle);
    return {
      opacity: front * front,
      transform: [
        { translateY: radius * Math.sin(angle) - distance * itemHeight },
        { scaleY: Math.max(front, 0.01) },
      ],
    };
  });
  return (
    <Animated.View style={place}>
      <Pressable
        accessible={false}
        tabIndex={-1}
        onPress={onPress}
        style={[styles.row, { height: itemHeight }]}
      >
        <Text numberOfLines={1} maxFontSizeMultiplier={1.3} style={textStyle}>
          {label}
        </Text>
      </Pressable>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  wheel: { overflow: 'hidden' },
  bar: { position: 'absolute', left: 0, right: 0, pointerEvents: 'none' },
  row: { justifyContent: 'center' },
});
