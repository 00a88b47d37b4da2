import { type ReactNode, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import {
  type StyleProp,
  StyleSheet,
  Text,
  TextInput,
  type TextInputProps,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import { noOutline } from '#/design/accessibility';
import { plainDigits } from '#/foundation/texts/text';
import { LeftToRight } from '#/platform/locales';

export interface CodeCell {
  index: number;
  /** The character in the cell; empty where nothing is typed yet. */
  symbol: string;
  isFocused: boolean;
}

interface CodeFieldProps extends Pick<TextInputProps, 'autoFocus' | 'onFocus' | 'onBlur' | 'testID'> {
  /** Number of cells. */
  length: number;
  value: string;
  onChange(code: string): void;
  renderCell(cell: CodeCell): ReactNode;
  /** The field's name for riders who can't see it. */
  label: string;
  /** Whether codes have letters besides digits; the letters are capitals. */
  hasLetters?: boolean;
  /** Style of the row of cells. */
  style?: StyleProp<ViewStyle>;
  ref?: Ref<TextInput>;
}

/** The code after a change of the field's text: one that is pasted, with or without words around it, replaces what stood there. */
export function readCode(text: string, before: string, length: number, hasLetters = false) {
  const symbols = plainDigits(text);
  const code = hasLetters ? symbols.toUpperCase().replace(/[^A-Z0-9]/g, '') : symbols.replace(/\D/g, '');
  const added = code.startsWith(before) ? code.slice(before.length) : code;
  return (added.length >= length ? added : code).slice(0, length);
}

/**
 * A code of a few characters, each in a cell of its own. One field lies over all cells, so the phone can fill in
 * a code that has just arrived. Codes run from left to right in every language.
 */
export function CodeField({
  length,
  value,
  onChange,
  renderCell,
  label,
  hasLetters = false,
  autoFocus,
  onFocus,
  onBlur,
  style,
  testID,
  ref,
}: CodeFieldProps) {
  const [isFocused, setIsFocused] = useState(false);
  const own = useRef<TextInput>(null);
  useImperativeHandle(ref, () => own.current as TextInput);
  const ends = useRef<number[]>([]);

  /** Empties the touched cell and all behind it, so that the rider goes on from there. */
  const clearFrom = (x: number) => {
    const cell = ends.current.findIndex((end) => x <= end);
    if (cell >= 0 && cell < value.length) onChange(value.slice(0, cell));
  };

  return (
    <LeftToRight
      onStartShouldSetResponderCapture={({ nativeEvent }) => {
        clearFrom(nativeEvent.locationX);
        return false;
      }}
      style={[styles.row, style]}
    >
      {[...Array(length).keys()].map((index) => (
        <LeftToRight
          key={index}
          aria-hidden
          onLayout={({ nativeEvent: { layout } }) => {
            ends.current[index] = layout.x + layout.width;
          }}
        >
          {renderCell({
            index,
            symbol: value[index] ?? '',
            isFocused: isFocused && index === Math.min(value.length, length - 1),
          })}
        </LeftToRight>
      ))}
      <TextInput
        ref={own}
        accessibilityLabel={label}
        autoComplete={hasLetters ? 'off' : 'one-time-code'}
        autoCapitalize={hasLetters ? 'characters' : 'none'}
        autoCorrect={false}
        autoFocus={autoFocus}
        caretHidden
        keyboardType={hasLetters ? 'default' : 'number-pad'}
        onBlur={(event) => {
          setIsFocused(false);
          onBlur?.(event);
        }}
        onChangeText={(text) => {
          const code = readCode(text, value, length, hasLetters);
          onChange(code);
          if (code.length === length) own.current?.blur();
        }}
        onFocus={(event) => {
          setIsFocused(true);
          onFocus?.(event);
        }}
        style={styles.field}
        testID={testID}
        value={value}
      />
    </LeftToRight>
  );
}

const BLINK = 500;

/** Stands in the empty cell that takes the next character. */
export function BlinkingCursor({ style }: { style?: StyleProp<TextStyle> }) {
  const [isShown, setIsShown] = useState(true);
  useEffect(() => {
    const timer = setInterval(() => setIsShown((shown) => !shown), BLINK);
    return () => clearInterval(timer);
  }, []);
  return (
    <Text allowFontScaling={false} style={style}>
      {isShown ? '|' : ' '}
    </Text>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  field: {
    ...StyleSheet.absoluteFill,
    padding: 0,
    ...noOutline,
    fontSize: 16,
    color: 'transparent',
    opacity: 0.02,
  },
});
