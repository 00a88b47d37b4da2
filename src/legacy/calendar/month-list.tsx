import { type ReactNode, type Ref, useImperativeHandle, useMemo, useRef } from 'react';
import { FlatList, type StyleProp, StyleSheet, Text, type TextStyle, View } from 'react-native';
import { dayjs } from '#/foundation/dates';
import { now } from '#/foundation/dates/clock';

export interface MonthListHandle {
  /** Any day of the month, "2024-06-05". */
  scrollToMonth(day: string): void;
}

interface Props {
  /** A day in the month on top, "2024-06-05"; without it, the phone's today. */
  firstDay?: string;
  /** How many months follow the first one. */
  maxMonthRange: number;
  renderDay(day: string): ReactNode;
  /** The list draws its days anew when this changes. */
  marks?: unknown;
  /** Colours the names of months and weekdays. */
  textStyle?: StyleProp<TextStyle>;
  lineColor?: string;
  ref?: Ref<MonthListHandle>;
}

interface Month {
  name: string;
  title: string;
  /** Weeks of seven days. Days of other months are empty. */
  weeks: (string | undefined)[][];
  offset: number;
  height: number;
}

const TITLE = 56;
export const WEEK = 48;

function monthsFrom(firstDay: string | undefined, range: number): Month[] {
  const first = dayjs(firstDay ?? now()).startOf('month');
  let offset = 0;
  return Array.from({ length: range + 1 }, (_, index) => {
    const month = first.add(index, 'month');
    const name = month.format('YYYY-MM');
    // Weeks begin on Monday.
    const lead = (month.day() + 6) % 7;
    const days: (string | undefined)[] = [
      ...Array(lead).fill(undefined),
      ...Array.from({ length: month.daysInMonth() }, (_, day) => `${name}-${`${day + 1}`.padStart(2, '0')}`),
    ];
    const weeks = Array.from({ length: Math.ceil(days.length / 7) }, (_, week) =>
      Array.from({ length: 7 }, (_, day) => days[week * 7 + day]),
    );
    const height = TITLE + weeks.length * WEEK;
    offset += height;
    return { name, title: month.format('MMMM YYYY'), weeks, offset: offset - height, height };
  });
}

/** The days from Monday to Sunday, of any week. */
const weekdays = () => Array.from({ length: 7 }, (_, day) => dayjs(new Date(2024, 0, 1 + day)).format('ddd'));

/** A list of months. Its owner decides what a day looks like, and what a tap on it does. */
export function MonthList({ firstDay, maxMonthRange, renderDay, marks, textStyle, lineColor, ref }: Props) {
  const list = useRef<FlatList<Month>>(null);
  const start = firstDay?.slice(0, 7);
  const months = useMemo(
    () => monthsFrom(start && `${start}-01`, Math.max(0, maxMonthRange)),
    [start, maxMonthRange],
  );
  useImperativeHandle(
    ref,
    () => ({
      scrollToMonth(day) {
        const month = months.find(({ name }) => day.startsWith(name));
        if (month) list.current?.scrollToOffset({ offset: month.offset, animated: true });
      },
    }),
    [months],
  );
  return (
    <View style={styles.whole}>
      <View aria-hidden style={[styles.week, styles.names, { borderBottomColor: lineColor }]}>
        {weekdays().map((name) => (
          <Text key={name} numberOfLines={1} maxFontSizeMultiplier={1.2} style={[styles.weekday, textStyle]}>
            {name}
          </Text>
        ))}
      </View>
      <FlatList
        ref={list}
        data={months}
        extraData={marks}
        keyExtractor={({ name }) => name}
        getItemLayout={(_, index) => ({
          index,
          offset: months[index]?.offset ?? 0,
          length: months[index]?.height ?? 0,
        })}
        initialNumToRender={2}
        windowSize={5}
        showsVerticalScrollIndicator={false}
        renderItem={({ item: { name, title, weeks } }) => (
          <View>
            <Text accessibilityRole="header" maxFontSizeMultiplier={1.5} style={[styles.title, textStyle]}>
              {title}
            </Text>
            {weeks.map((week) => (
              <View key={`${name} ${week.find(Boolean)}`} style={styles.week}>
                {week.map((day, index) => (
                  <View key={day ?? index} style={styles.place}>
                    {day ? renderDay(day) : null}
                  </View>
                ))}
              </View>
            ))}
          </View>
        )}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  whole: { flex: 1, alignSelf: 'stretch' },
  week: { height: WEEK, flexDirection: 'row', marginHorizontal: 8 },
  names: { height: 32, alignItems: 'center', borderBottomWidth: StyleSheet.hairlineWidth },
  weekday: { flex: 1, textAlign: 'center', fontSize: 11 },
  title: {
    // Where the months have no names in the rider's language, the letters alone would put it on the other side.
    alignSelf: 'flex-start',
    height: TITLE,
    paddingTop: 24,
    marginHorizontal: 20,
    fontSize: 13,
    fontWeight: '700',
    letterSpacing: 1.06,
    textTransform: 'uppercase',
  },
  place: { flex: 1, justifyContent: 'center' },
});
