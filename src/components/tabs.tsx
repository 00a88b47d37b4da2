import { type ReactNode, useRef, useState } from 'react';
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import { TabBar } from '#/design';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { LeftToRight } from '#/platform/locales';

interface Props<Key extends string> {
  routes: { key: Key; title: string }[];
  index: number;
  onIndexChange(index: number): void;
  renderScene(key: Key): ReactNode;
  tabBarStyle?: StyleProp<ViewStyle>;
}

/** Pages side by side under a bar. The rider taps the bar or swipes, and its mark follows the finger. */
export function Tabs<Key extends string>({
  routes,
  index,
  onIndexChange,
  renderScene,
  tabBarStyle,
}: Props<Key>) {
  const [width, setWidth] = useState(0);
  const scroller = useRef<ScrollView>(null);
  const position = useSharedValue(index);
  // Pages are counted from the left in the scroller, which runs so in every layout; the order of the tabs
  // doesn't.
  const last = routes.length - 1;
  const placeOf = (page: number) => (isRtlSet() ? last - page : page);
  const pages = isRtlSet() ? routes.toReversed() : routes;
  const show = (page: number, animated = true) =>
    scroller.current?.scrollTo({ x: placeOf(page) * width, animated });

  return (
    <View style={styles.whole}>
      <TabBar
        items={routes}
        index={index}
        position={position}
        onIndexChange={(page) => {
          onIndexChange(page);
          show(page);
        }}
        style={tabBarStyle}
      />
      <View style={styles.whole} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
        {width > 0 && (
          <LeftToRight>
            <ScrollView
              ref={scroller}
              horizontal
              pagingEnabled
              showsHorizontalScrollIndicator={false}
              keyboardShouldPersistTaps="handled"
              contentOffset={{ x: placeOf(index) * width, y: 0 }}
              onContentSizeChange={() => show(index, false)}
              scrollEventThrottle={16}
              onScroll={({ nativeEvent }) => {
                const place = nativeEvent.contentOffset.x / width;
                position.set(isRtlSet() ? last - place : place);
                const page = Math.round(isRtlSet() ? last - place : place);
                if (page !== index && Math.abs(place - Math.round(place)) < 0.01) onIndexChange(page);
              }}
              style={styles.whole}
            >
              {pages.map(({ key }) => (
                <View key={key} style={{ width }}>
                  {renderScene(key)}
                </View>
              ))}
            </ScrollView>
          </LeftToRight>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ whole: { flex: 1 } });
