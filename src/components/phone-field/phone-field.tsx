import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, TextInput, type TextStyle, TouchableOpacity, View } from 'react-native';
import { noOutline } from '#/design/accessibility';
import { Colors } from '#/design/theming/legacy-palette';
import { LeftToRight } from '#/platform/locales';
import { type CountryCode, CountryPicker, callingCodeOf, countryName, Flag } from '../countries';
import { placeholderColor } from '../forms/styles';
import { Icon } from '../icon-font';
import { ink } from '../legacy/ink';
import { TextComponent } from '../legacy/text';
import { readCountry, readTyped, toNumber } from './number';

interface PhoneFieldProps {
  /** The country to begin with, as settings write it: "at". */
  initialCountry: string;
  initialValue?: string;
  /** Called with the number as "+43…" without blanks, which is the form that backends take. */
  onChange(number: string): void;
  /** The field's name for riders who can't see it. */
  label: string;
  placeholder?: string;
  autoFocus?: boolean;
  disabled?: boolean;
  onFocus?(): void;
  onBlur?(): void;
  /** Style of the number. */
  textStyle?: StyleProp<TextStyle>;
  testID?: string;
  ref?: Ref<TextInput>;
}

const clearCodes = /^\s*(\+|00)/;

/** A phone number of any country. Numbers run from left to right in every language. */
export function PhoneField({
  initialCountry,
  initialValue = '',
  onChange,
  label,
  placeholder,
  autoFocus,
  disabled = false,
  onFocus,
  onBlur,
  textStyle,
  testID,
  ref,
}: PhoneFieldProps) {
  const [typed, setTyped] = useState(() => readTyped(initialValue, readCountry(initialCountry)));
  const [isChoosing, setIsChoosing] = useState(false);
  const own = useRef<TextInput>(null);
  useImperativeHandle(ref, () => own.current as TextInput);
  const { country, text } = typed;

  const change = (next: typeof typed) => {
    setTyped(next);
    onChange(toNumber(next));
  };

  return (
    <LeftToRight style={styles.row}>
      <TouchableOpacity
        accessibilityRole="button"
        accessibilityLabel={`${countryName(country)} ${callingCodeOf(country)}`}
        disabled={disabled}
        hitSlop={8}
        onPress={() => setIsChoosing(true)}
        style={styles.country}
      >
        <CallingCode
          country={country}
          hidden={clearCodes.test(text)}
          textStyle={[styles.typed, textStyle]}
          withCaret
        />
      </TouchableOpacity>
      <TextInput
        ref={own}
        accessibilityLabel={label}
        allowFontScaling={false}
        autoComplete="tel"
        autoFocus={autoFocus}
        editable={!disabled}
        keyboardType="phone-pad"
        onBlur={onBlur}
        onChangeText={(next) => change(readTyped(next, country))}
        onFocus={onFocus}
        placeholder={placeholder}
        placeholderTextColor={placeholderColor()}
        style={[styles.number, styles.typed, { color: ink() }, textStyle]}
        testID={testID}
        value={text}
      />
      <CountryPicker
        visible={isChoosing}
        selected={country}
        withCallingCodes
        onClose={() => setIsChoosing(false)}
        onSelect={({ cca2 }) => {
          setIsChoosing(false);
          change({ country: cca2, text });
          own.current?.focus();
        }}
      />
    </LeftToRight>
  );
}

interface CallingCodeProps {
  country: CountryCode;
  /** Hides the calling code while the rider types one. */
  hidden?: boolean;
  textStyle?: StyleProp<TextStyle>;
  withCaret?: boolean;
}

/** The country's flag and what its numbers begin with. */
export const CallingCode = ({ country, hidden, textStyle, withCaret }: CallingCodeProps) => (
  <View style={styles.row}>
    <Flag code={country} />
    {withCaret && (
      <Icon name="caret-down" size={14} color={ink(Colors.colors.GRAY_1000)} style={styles.caret} />
    )}
    {!hidden && <TextComponent style={[styles.code, textStyle]}>{callingCodeOf(country)}</TextComponent>}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  country: { justifyContent: 'center', minHeight: 44 },
  caret: { marginStart: 4 },
  code: { marginStart: 8, fontSize: 18, writingDirection: 'ltr' },
  number: { flex: 1, minWidth: 0, height: 50, marginStart: 8, padding: 0, ...noOutline },
  typed: { fontSize: 16 },
});
