/*
 * Lets the rider choose the period of a booking and shows it once it is complete. FilterCalendar
 * looks at the period from its parent: with both times it shows them with an edit button,
 * otherwise it shows one of two pickers, depending on the booking flow. The older picker takes the
 * period from the store, where the older dialog leaves it. The newer one collects two days and two
 * clocks in its own state and reports them only when the rider applies them. Days and Clocks hold
 * no choice themselves and send each tap up to PeriodPicker.
 */
import { type ComponentType, useEffect, useMemo, useRef, useState } from 'react';
import { ScrollView, useWindowDimensions, View } from 'react-native';
import CalendarList from 'react-native-calendars/src/calendar-list';
import { selectMainSettings } from '#/backend/auth/selectors';
import { useBookingFlow } from '#/components/features';
import { useSettings } from '#/components/settings';
import {
  Button,
  ListRow,
  PressableWithRipple,
  Section,
  StyleSheet,
  Text,
  useStyles,
  useTheme,
} from '#/design';
import { Colors } from '#/design/theming/legacy-palette';
import { type BookingFilters, closeBookingDialog } from '#/foundation/actions/map';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { MonthHeader } from './month-header';
import {
  afterTap,
  type Clock,
  clocksOf,
  type Day,
  firstMoment,
  type Period,
  readMoment,
  writeMoment,
  zoneOfStations,
} from './period';

type Calendar = BookingFilters['calendar'];

/** The calendar of the older booking dialog. As a filter it leaves the period in the data of the next booking. */
export type OlderCalendar = ComponentType<{ filterComponent: true }>;

/**
 * updateData takes a whole period, and an empty object clears it. The older calendar comes in as a
 * component, so this code needs no import of it.
 */
interface FilterCalendarProps {
  calendar: Calendar;
  updateData(calendar: Calendar): void;
  OlderCalendar: OlderCalendar;
}

/** The filter for when the rider wants to drive. */
export function FilterCalendar({ calendar, updateData, OlderCalendar }: FilterCalendarProps) {
  const isOlder = useBookingFlow({ trackExposure: false }) === 'legacy';
  const styles = useStyles(sheet);
  const { dateFormat } = useAppSelector(selectMainSettings);
  const { startTime, endTime } = calendar;
  // A period with only one of its times counts as not chosen. The edit button relies on this: it
  // sends an empty period, and the parent's new value brings the picker back.
  if (!startTime || !endTime) {
    return isOlder ? (
      <OlderPeriodPicker Calendar={OlderCalendar} onPick={updateData} />
    ) : (
      <PeriodPicker onPick={updateData} />
    );
  }
  return (
    <View style={styles.chosen}>
      <Section>
        <ListRow
          icon="Calendar"
          title={strings('Bookings.filters.startTime')}
          value={readMoment(startTime, dateFormat)}
        />
        <ListRow
          icon="Calendar"
          title={strings('Bookings.filters.endTime')}
          value={readMoment(endTime, dateFormat)}
        />
      </Section>
      <Button variant="secondary" title={strings('Bookings.filters.edit')} onPress={() => updateData({})} />
    </View>
  );
}

interface OlderPeriodPickerProps {
  Calendar: OlderCalendar;
  onPick(calendar: Calendar): void;
}

/**
 * The calendar of the older dialog, for operators who book with that: it must offer the times that the rider has
 * searched for.
 */
function OlderPeriodPicker({ Calendar, onPick }: OlderPeriodPickerProps) {
  const dispatch = useAppDispatch();
  const styles = useStyles(sheet);
  const { startTime, endTime } = useAppSelector(({ map }) => map.bookingData);
  // The older calendar has no callback, so its result is noticed through the store. The effect
  // also runs after mounting, so a period that is there already is picked at once.
  useEffect(() => {
    // Waits until both times are there, so a half-chosen period is not reported and the dialog
    // stays open.
    if (!startTime || !endTime) return;
    onPick({ startTime, endTime });
    dispatch(closeBookingDialog());
  }, [startTime, endTime]);
  // The effect depends on the times alone. With onPick in the list, a parent that passes a new
  // function at each render would be called again for the same period.
  return (
    <View style={[styles.older, { backgroundColor: Colors.colors.BACKGROUND }]}>
      <Calendar filterComponent />
    </View>
  );
}

/**
 * Gives the first wish that is on offer, in the order of the arguments. With 09:00 and 09:30 on
 * offer, the wishes undefined, 09:15 and 09:30 give 09:30; if none fits, the result is undefined
 * and the caller uses its own default.
 */
const firstOffered = (clocks: readonly Clock[], ...wishes: (Clock | undefined)[]) =>
  wishes.find((wish) => wish && clocks.includes(wish));

/** The calendar that takes both days in one tap each, then the times. */
function PeriodPicker({ onPick }: { onPick(calendar: Calendar): void }) {
  const styles = useStyles(sheet);
  const { properties } = useSettings().booking;
  // Days and clocks are counted in the zone of the selected station, or else in one derived from
  // the stations on the map, not simply in that of the phone.
  const zone = useAppSelector(({ map }) => map.selectedBranch?.timeZoneId ?? zoneOfStations(map.branch));
  const [period, setPeriod] = useState<Period>({});
  // Holds only what the rider has tapped. A clock that the new day does not offer is passed over
  // but stays here, so it counts again if another day offers it.
  const [clocks, setClocks] = useState<{ start?: Clock; end?: Clock }>({});
  // A missing setting, 0 or text that is no number falls back to 30.
  const step = Number(properties?.timeGap) || 30;
  const { start, end } = period;
  const startClocks = clocksOf(start, step, zone);
  const endClocks = clocksOf(end, step, zone);
  // A tapped clock comes first, then the operator's preset, then the earliest on offer. The end
  // uses the same order but falls back to the latest, so without any choice the period is as long
  // as the two days allow.
  const startClock =
    firstOffered(startClocks, clocks.start, properties?.preselectedStartingTime) ?? startClocks[0];
  const endClock = firstOffered(endClocks, clocks.end, properties?.preselectedEndingTime) ?? endClocks.at(-1);

  const apply = () => {
    // The clocks can be missing although both days are set, namely when a day has none left to
    // offer.
    if (!start || !end || !startClock || !endClock) return;
    // The clocks matter only on one and the same day: 10:00 to 10:00 is refused there, while 18:00
    // to 09:00 is fine if the end is on a later day. They are compared as text, which needs hours
    // with two digits, as "9:30" would sort after "10:00".
    if (start === end && endClock <= startClock) {
      showAlert({
        title: strings('Booking.timeSelectionError.title'),
        message: strings('Booking.timeSelectionError.description'),
      });
      return;
    }
    // Days and clocks are joined to moments only here, both in the same zone that their lists were
    // made with.
    onPick({ startTime: writeMoment(start, startClock, zone), endTime: writeMoment(end, endClock, zone) });
  };
  return (
    <View style={styles.whole}>
      <Days
        period={period}
        zone={zone}
        range={Number(properties?.maxDateRange) || 14}
        onTap={(day) => setPeriod(afterTap(period, day))}
      />
      {start && end ? (
        <>
          <Clocks
            title={strings('Bookings.filters.startTime')}
            clocks={startClocks}
            chosen={startClock}
            onChoose={(clock) => setClocks({ ...clocks, start: clock })}
          />
          <Clocks
            title={strings('Bookings.filters.endTime')}
            clocks={endClocks}
            chosen={endClock}
            onChoose={(clock) => setClocks({ ...clocks, end: clock })}
          />
          <Button title={strings('Bookings.filters.apply')} onPress={apply} />
        </>
      ) : null}
    </View>
  );
}

/**
 * `range` is the number of days after the first one that can still be chosen.
 */
interface DaysProps {
  period: Period;
  zone?: string;
  range: number;
  onTap(day: Day): void;
}

function Days({ period: { start, end }, zone, range, onTap }: DaysProps) {
  const styles = useStyles(sheet);
  const { colors, spacing } = useTheme();
  const { width } = useWindowDimensions();
  // These two are new objects at each render, so the memo below depends on the text of the first
  // day and on the range instead.
  const first = firstMoment(zone);
  const last = first.plus({ days: range });
  const marks = useMemo(() => {
    const look = { color: colors.brand.base, textColor: colors.brand.onFill };
    const marked: Record<Day, object> = {};
    if (!start) return marked;
    // The loop goes from noon to noon, away from the hours that a clock change usually skips or
    // repeats. The extra day is needed for the last day: if `last` is at 08:00, noon of that day
    // is later and would be left out. Should the loop run a day too far, the check of the names
    // drops that day.
    for (let day = first.set({ hour: 12 }); day <= last.plus({ days: 1 }); day = day.plus({ days: 1 })) {
      const name = day.toISODate() ?? '';
      // ISO dates sort as text in the order of time, so plain comparison is enough. While only the
      // start is chosen it also serves as the end, and a single day is marked.
      if (name < start || name > (end ?? start)) continue;
      // On a period of one day both flags are true, so the mark is rounded off on both sides.
      marked[name] = { ...look, startingDay: name === start, endingDay: name === (end ?? start) };
    }
    return marked;
  }, [start, end, colors, first.toISODate(), range]);
  // The scroll range is counted in months, not days. From December to January it is 1 * 12 + 1 -
  // 12 = 1 month, and within one month it is 0.
  return (
    <CalendarList
      // The calendar reads its colours only once, so other colours need a new one.
      key={colors.bg.white}
      current={first.toISODate() ?? undefined}
      minDate={first.toISODate() ?? undefined}
      maxDate={last.toISODate() ?? undefined}
      pastScrollRange={0}
      futureScrollRange={Math.max(0, (last.year - first.year) * 12 + last.month - first.month)}
      firstDay={1}
      customHeader={MonthHeader}
      calendarWidth={width - 2 * spacing['4']}
      markingType="period"
      markedDates={marks}
      onDayPress={({ dateString }) => onTap(dateString)}
      showsVerticalScrollIndicator={false}
      style={styles.days}
      theme={{
        calendarBackground: colors.bg.white,
        dayTextColor: colors.text.strong,
        todayTextColor: colors.text.strong,
        textDisabledColor: colors.text.disabled,
      }}
    />
  );
}

interface ClocksProps {
  title: string;
  clocks: readonly Clock[];
  chosen?: Clock;
  onChoose(clock: Clock): void;
}

/**
 * Used for the style of a clock and for the scroll offset, which must agree or the row would stop
 * at the wrong place.
 */
const CLOCK_WIDTH = 72;

function Clocks({ title, clocks, chosen, onChoose }: ClocksProps) {
  const styles = useStyles(sheet);
  const scroller = useRef<ScrollView>(null);
  // Called when the size of the content changes, because before the row is laid out there is
  // nothing to scroll. A tap leaves the size as it is, so the row does not jump under the rider's
  // finger.
  const showChosen = () => {
    // Scrolls to the clock before the chosen one, so that the rider sees there are earlier ones.
    // With the chosen clock at index 18 the offset is 17 * 80 = 1360. At index 0, or when nothing
    // is chosen and indexOf gives -1, the maximum keeps it at 0.
    const before = Math.max(0, clocks.indexOf(chosen ?? '') - 1);
    scroller.current?.scrollTo({ x: before * (CLOCK_WIDTH + 8), animated: false });
  };
  // In the style array chosenClock comes after clock, so its border colour replaces the soft one.
  return (
    <View style={styles.clocks}>
      <Text variant="label.small">{title}</Text>
      <ScrollView
        horizontal
        role="radiogroup"
        aria-label={title}
        showsHorizontalScrollIndicator={false}
        ref={scroller}
        onContentSizeChange={showChosen}
        contentContainerStyle={styles.clockRow}
      >
        {clocks.map((clock) => (
          <PressableWithRipple
            key={clock}
            role="radio"
            aria-checked={clock === chosen}
            onPress={() => onChoose(clock)}
            style={[styles.clock, clock === chosen && styles.chosenClock]}
          >
            <Text variant="label.medium" color={clock === chosen ? 'brand.onFill' : 'text.strong'}>
              {clock}
            </Text>
          </PressableWithRipple>
        ))}
      </ScrollView>
    </View>
  );
}

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  whole: { flex: 1, gap: spacing['3'] },
  older: { flex: 1, borderRadius: borderRadius.md, overflow: 'hidden' },
  chosen: { gap: spacing['4'] },
  days: { flex: 1 },
  clocks: { gap: spacing['1'] },
  clockRow: { gap: spacing['2'] },
  clock: {
    width: CLOCK_WIDTH,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: colors.stroke.soft,
    borderRadius: borderRadius.sm,
  },
  chosenClock: { backgroundColor: colors.brand.base, borderColor: colors.brand.base },
}));
