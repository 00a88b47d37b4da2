import { type ReactNode, useRef, useState } from 'react';
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  StyleSheet,
  TouchableOpacity,
  useWindowDimensions,
  View,
} from 'react-native';
import { Icon } from '#/components/icon-font';
import { CheckBox, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { withoutFingers } from '#/platform/accessibility';
import { LeftToRight } from '#/platform/locales';
import { TutorialTestID } from './test-ids';

interface TutorialSwiperProps<Item> {
  data: Item[];
  /** Draws a page as wide as the window. */
  renderItem(item: Item): ReactNode;
  keyExtractor(item: Item, index: number): string;
  /** Called when another page came into view. */
  onShow?(item: Item): void;
  onDone(isSkippedForever: boolean): void;
  /** Skips the tutorial. Without it, the button leads to the last page. */
  onSkip?(): void;
  showSkipButton?: boolean;
  showSkipForeverCheckbox?: boolean;
}

/** Pages to swipe through, with a bar that leads through them as well. */
export function TutorialSwiper<Item>({
  data,
  renderItem,
  keyExtractor,
  onShow,
  onDone,
  onSkip,
  showSkipButton = true,
  showSkipForeverCheckbox = false,
}: TutorialSwiperProps<Item>) {
  const [isSkippedForever, setIsSkippedForever] = useState(false);
  const last = data.length - 1;
  const { index, scrollTo, pager } = usePages(last, (next) => onShow?.(data[next] as Item));
  const isLast = index === last;
  const canSkip = showSkipButton && !isLast;
  const { BLACK_500, GRAY_1000, PRIMARY, WHITE } = Colors.colors;

  return (
    <View style={styles.whole}>
      <LeftToRight style={styles.whole}>
        <ScrollView
          {...pager}
          horizontal
          pagingEnabled
          showsHorizontalScrollIndicator={false}
          scrollEventThrottle={16}
          contentContainerStyle={isRtlSet() && styles.fromRight}
        >
          {data.map((item, position) => (
            <View key={keyExtractor(item, position)} aria-hidden={position !== index} style={styles.page}>
              {renderItem(item)}
            </View>
          ))}
        </ScrollView>
      </LeftToRight>
      <View style={styles.foot}>
        {isLast && showSkipForeverCheckbox && (
          <CheckBox
            isChecked={isSkippedForever}
            onChange={() => setIsSkippedForever(!isSkippedForever)}
            customContainerStyles={styles.skipForever}
            testID={TutorialTestID.skipForeverCheckbox}
          >
            <Text style={[styles.skipForeverText, { color: ink(GRAY_1000) }]}>
              {strings('Tutorial.dontShowAgain')}
            </Text>
          </CheckBox>
        )}
        <View style={styles.bar}>
          <View style={[styles.side, !canSkip && styles.empty]}>
            {canSkip && (
              <TouchableOpacity
                accessibilityRole="button"
                hitSlop={10}
                onPress={onSkip ?? (() => scrollTo(last))}
                testID={TutorialTestID.skipButton}
              >
                <Text style={[styles.skip, { color: PRIMARY }]}>{strings('Tutorial.skip')}</Text>
              </TouchableOpacity>
            )}
          </View>
          <View
            accessible
            role="slider"
            aria-label={strings('Tutorial.header')}
            aria-valuetext={`${index + 1}/${data.length}`}
            {...withoutFingers({
              increment: () => scrollTo(index + 1),
              decrement: () => scrollTo(index - 1),
            })}
            style={styles.dots}
          >
            {data.map((item, position) => (
              <View
                key={keyExtractor(item, position)}
                style={[
                  styles.dot,
                  { backgroundColor: BLACK_500 },
                  position === index && { width: 20, backgroundColor: PRIMARY },
                ]}
              />
            ))}
          </View>
          <View style={[styles.side, styles.end]}>
            <TouchableOpacity
              accessibilityRole="button"
              accessibilityLabel={strings('Login.next')}
              onPress={() => (isLast ? onDone(isSkippedForever) : scrollTo(index + 1))}
              style={[styles.next, { backgroundColor: PRIMARY }]}
              testID={TutorialTestID.doneButton}
            >
              <Icon name={isRtlSet() ? 'arrows-left-long' : 'arrows-right-long'} size={26} color={WHITE} />
            </TouchableOpacity>
          </View>
        </View>
      </View>
    </View>
  );
}

/**
 * Which page is shown. Phones and browsers disagree on where a list begins that runs from right to left. This one
 * always begins at the left; in such a layout its first page stands at the right end.
 */
function usePages(last: number, onShow: (index: number) => void) {
  const { width } = useWindowDimensions();
  const scroller = useRef<ScrollView>(null);
  const [current, setCurrent] = useState(0);
  // Several scroll events can come between two drawings.
  const latest = useRef(0);
  const within = (index: number) => Math.max(0, Math.min(index, last));
  const turned = (index: number) => (isRtlSet() ? last - index : index);
  const scrollTo = (index: number, animated = true) =>
    scroller.current?.scrollTo({ x: turned(within(index)) * width, animated });

  const followScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const next = within(turned(Math.round(nativeEvent.contentOffset.x / width)));
    if (next === latest.current) return;
    latest.current = next;
    setCurrent(next);
    onShow(next);
  };
  return {
    index: within(current),
    scrollTo,
    pager: {
      ref: scroller,
      onScroll: followScroll,
      // This also runs at first, when the phone is turned and when the slides change.
      onContentSizeChange: () => scrollTo(latest.current, false),
    },
  };
}

const styles = StyleSheet.create({
  whole: { flex: 1 },
  page: { height: '100%' },
  fromRight: { flexDirection: 'row-reverse' },
  // The foot lets touches through: swipes may begin between its buttons.
  foot: {
    position: 'absolute',
    bottom: 10,
    start: 0,
    end: 0,
    paddingHorizontal: 30,
    pointerEvents: 'box-none',
  },
  skipForever: { alignSelf: 'flex-start', gap: 10, marginBottom: 12 },
  skipForeverText: { flexShrink: 1, fontSize: 14 },
  bar: { flexDirection: 'row', alignItems: 'center', gap: 10, pointerEvents: 'box-none' },
  side: { flexGrow: 1, minWidth: 50, alignItems: 'flex-start', pointerEvents: 'box-none' },
  end: { alignItems: 'flex-end' },
  /** The empty side is as wide as the button on the other one, so that the dots stay in the middle. */
  empty: { width: 50 },
  skip: { fontSize: 22, lineHeight: 28 },
  dots: { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 8 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  next: { width: 50, height: 50, borderRadius: 25, alignItems: 'center', justifyContent: 'center' },
});
