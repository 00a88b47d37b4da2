import NativePicker, { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { useEffect, useRef } from 'react';
import { Platform } from 'react-native';
import type { DateTimePickerProps, DateTimePicker as Picker } from './types';

export type * from './types';

/** Android asks in two dialogs: first the day, then the time. */
function Dialogs(props: DateTimePickerProps) {
  const latest = useRef(props);
  latest.current = props;
  useEffect(() => {
    const { value, minimum: minimumDate, maximum: maximumDate } = latest.current;
    const ask = (mode: 'date' | 'time', start: Date, then: (date: Date) => void) =>
      DateTimePickerAndroid.open({
        mode,
        value: start,
        ...(mode === 'date' && { minimumDate, maximumDate }),
        onChange: ({ type }, date) => {
          if (type === 'set' && date) then(date);
          else latest.current.onClose();
        },
      });
    ask('date', value, (day) =>
      ask('time', day, (date) => {
        latest.current.onChange(date);
        latest.current.onClose();
      }),
    );
    return () => {
      DateTimePickerAndroid.dismiss('date').catch(() => {});
      DateTimePickerAndroid.dismiss('time').catch(() => {});
    };
  }, []);
  return null;
}

/** Apple's picker stands in the page, and what it shows is chosen. */
const Wheels = ({ value, minimum, maximum, onChange, accessibilityLabel }: DateTimePickerProps) => (
  <NativePicker
    mode="datetime"
    display="spinner"
    value={value}
    minimumDate={minimum}
    maximumDate={maximum}
    onChange={(_, date) => date && onChange(date)}
    accessibilityLabel={accessibilityLabel}
  />
);

export const DateTimePicker: Picker = Platform.OS === 'android' ? Dialogs : Wheels;
