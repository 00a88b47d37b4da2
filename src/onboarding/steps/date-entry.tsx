import type { Dayjs } from 'dayjs';
import { Fragment, useEffect, useRef, useState } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { selectMainSettings } from '#/backend/auth/selectors';
import { noOutline } from '#/components/forms';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { dayjs } from '#/foundation/dates';
import { now } from '#/foundation/dates/clock';
import { useAppSelector } from '#/foundation/store';
import { plainDigits } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';
import { LeftToRight } from '#/platform/locales';
import { checkBirthDate, partsInOrder, type TypedDate } from './birth-date';

interface CustomDateTimePickerProps {
  /** The last day on which the rider may have been born; today unless told. */
  minDate?: Dayjs;
  /** Called with an empty text until the date is whole and can be true. */
  onChange(date: string): void;
  testIDs?: Partial<TypedDate>;
}

const placeholders: TypedDate = { day: 'dd', month: 'mm', year: 'yyyy' };

/** A birth date in three fields. It always starts empty. */
export function CustomDateTimePicker({ minDate, onChange, testIDs = {} }: CustomDateTimePickerProps) {
  const { dateFormat } = useAppSelector(selectMainSettings);
  const [typed, setTyped] = useState<TypedDate>({ day: '', month: '', year: '' });
  const [message, setMessage] = useState('');
  const [isFocused, setIsFocused] = useState(false);
  const fields = useRef<(TextInput | null)[]>([]);
  const parts = partsInOrder(dateFormat);
  const { ACTIVE, DANGER, GRAY, GRAY_1000 } = Colors.colors;

  useEffect(() => {
    const today = dayjs(now());
    const check = checkBirthDate(typed, minDate ?? today, today);
    onChange(check.result === 'ok' ? check.date : '');
    if (check.result === 'ok') setMessage('');
    if (check.result === 'invalid') setMessage(strings('Profile.pleaseEnterValidDate'));
    if (check.result === 'too-young') setMessage(strings('Profile.minYears', { minYears: check.minYears }));
  }, [typed]);

  const change = (index: number, text: string) => {
    const part = parts[index];
    if (!part) return;
    const digits = plainDigits(text).replace(/\D/g, '');
    setTyped((last) => ({ ...last, [part]: digits }));
    if (part !== 'year' && digits.length === 2) fields.current[index + 1]?.focus();
  };

  /** Goes on deleting in the field before this one, when this one is empty. */
  const deleteBefore = (index: number) => {
    const before = parts[index - 1];
    if (!before) return;
    change(index - 1, typed[before].slice(0, -1));
    fields.current[index - 1]?.focus();
  };

  return (
    <View>
      <LeftToRight style={[styles.row, { borderColor: isFocused ? ACTIVE : GRAY }]}>
        {parts.map((part, index) => (
          <Fragment key={part}>
            {index > 0 && <Text style={[styles.slash, { color: GRAY_1000 }]}>/</Text>}
            <TextInput
              ref={(field) => {
                fields.current[index] = field;
              }}
              accessibilityLabel={`${strings('Profile.date')} ${placeholders[part]}`}
              allowFontScaling={false}
              autoFocus={index === 0}
              keyboardType="number-pad"
              maxLength={placeholders[part].length}
              onBlur={() => setIsFocused(false)}
              onChangeText={(text) => change(index, text)}
              onFocus={() => setIsFocused(true)}
              onKeyPress={(event) => {
                if (event.nativeEvent.key !== 'Backspace' || typed[part]) return;
                // Without this, a browser would delete once more, in the field that has the focus then.
                event.preventDefault();
                deleteBefore(index);
              }}
              placeholder={placeholders[part]}
              placeholderTextColor={GRAY_1000}
              style={[styles.field, part === 'year' && styles.year, { color: ink() }]}
              testID={testIDs[part]}
              value={typed[part]}
            />
          </Fragment>
        ))}
        <Icon name="calendar" size={25} color={GRAY_1000} style={styles.calendar} />
      </LeftToRight>
      <Text accessibilityLiveRegion="polite" style={[styles.message, { color: DANGER }]}>
        {message}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: 8,
  },
  // Each field is as wide as a finger, over the slashes.
  field: {
    width: 44,
    height: 48,
    marginHorizontal: -8,
    padding: 0,
    fontSize: 16,
    textAlign: 'center',
    ...noOutline,
  },
  year: { marginHorizontal: 0 },
  slash: { marginHorizontal: 4, fontSize: 16 },
  calendar: { marginStart: 'auto' },
  message: { minHeight: 40, marginTop: 8, fontSize: 14, lineHeight: 20 },
});
