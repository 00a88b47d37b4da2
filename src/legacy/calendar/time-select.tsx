import { useIsFocused } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Text } from '#/components/legacy';
import { ModalBox } from '#/components/legacy/modal-box';
import { Colors } from '#/design/theming/legacy-palette';
import { strings } from '#/foundation/texts/translations';
import { Button } from '../booking-dialog/widgets/next-button';
import { TimePicker } from '../booking-dialog/widgets/time-picker';
import { calendarLook } from './look';
import type { CalendarAction } from './reducer';
import type { CalendarState } from './state';
import { BookingCalendarTestID as TestID } from './test-ids';

interface Props {
  calendarState: CalendarState;
  calendarDispatch(action: CalendarAction): void;
  filterComponent: boolean;
}

/** When the rider comes for the vehicle and brings it back. Under another screen it waits with both times. */
export function TimeSelectModal({ calendarState, calendarDispatch, filterComponent }: Props) {
  const { bottom } = useSafeAreaInsets();
  const isFocused = useIsFocused();
  const { ground, number } = calendarLook();
  const { startingTimeSlots, startingTime, endingTimeSlots, endingTime, prolongationData } = calendarState;
  if (!calendarState.showTimeSlots || !isFocused) return null;

  const column = (label: string, times: string[], time: string | undefined, ids: [string, string]) => (
    <View style={styles.column}>
      <Text numberOfLines={2} style={[styles.label, { color: number }]}>
        {label}
      </Text>
      <TimePicker
        label={label}
        timeslots={times}
        selectedItem={time}
        onItemSelected={(payload) =>
          calendarDispatch({
            type: ids[0] === TestID.startTimePicker ? 'SELECT_START_TIME' : 'SELECT_END_TIME',
            payload,
          })
        }
        testID={ids[0]}
        wheelTestID={ids[1]}
      />
    </View>
  );
  return (
    <ModalBox
      swipeToClose={false}
      backButtonClose
      onClosed={() => calendarDispatch({ type: 'CLEAR' })}
      backdropColor={Colors.colors.MODAL_BACKDROP}
      backdropOpacity={0.4}
      style={[styles.sheet, { height: HEIGHT + bottom, paddingBottom: bottom, backgroundColor: ground }]}
    >
      <View style={styles.content} testID={TestID.timeSheet}>
        <View style={styles.columns}>
          {prolongationData ? null : (
            <>
              {column(strings('Booking.pickUpTime'), startingTimeSlots, startingTime, [
                TestID.startTimePicker,
                TestID.startTimeWheel,
              ])}
              <Text style={[styles.dash, { color: number }]}>-</Text>
            </>
          )}
          {column(strings('Booking.returnTime'), endingTimeSlots, endingTime, [
            TestID.endTimePicker,
            TestID.endTimeWheel,
          ])}
        </View>
        <Button
          label={strings(filterComponent ? 'Bookings.filters.apply' : 'Booking.nextStep')}
          onPress={() => calendarDispatch({ type: 'FINISH', filter: filterComponent })}
          testID={TestID.confirmButton}
        />
      </View>
    </ModalBox>
  );
}

const HEIGHT = 310;
const LABEL_HEIGHT = 60;

const styles = StyleSheet.create({
  sheet: { borderTopStartRadius: 20, borderTopEndRadius: 20 },
  content: { flex: 1, justifyContent: 'space-evenly' },
  columns: { flexDirection: 'row', justifyContent: 'center', alignItems: 'center' },
  column: { alignItems: 'center' },
  label: {
    height: LABEL_HEIGHT,
    maxWidth: 130,
    textAlign: 'center',
    textAlignVertical: 'center',
    lineHeight: 20,
    paddingTop: 20,
    fontSize: 13,
    fontWeight: '700',
    textTransform: 'uppercase',
  },
  dash: { marginTop: LABEL_HEIGHT, marginHorizontal: 6, fontSize: 20 },
});
