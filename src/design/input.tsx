import { type ReactNode, type Ref, useState } from 'react';
import {
  type StyleProp,
  TextInput,
  type TextInputProps,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { getTextAlign } from '#/foundation/texts/layout-direction';
import { noOutline, touchMargin } from './accessibility';
import { StyleSheet, useStyles } from './style-sheet';
import { Text, useControlHeight } from './text';
import type { DesignTheme } from './theme';
import { useTheme } from './theme-provider';
import { resolveInk } from './token-paths';

const BORDER = 1;

const buildInputSizes = ({ spacing }: DesignTheme) => ({
  xSmall: {
    height: spacing['8'],
    paddingHorizontal: spacing['2'],
    paddingVertical: spacing['1.5'],
    gap: spacing['1.5'],
  },
  small: {
    height: spacing['9'],
    paddingHorizontal: spacing['2.5'],
    paddingVertical: spacing['2'],
    gap: spacing['2'],
  },
  medium: {
    height: spacing['10'],
    paddingHorizontal: spacing['3'],
    paddingVertical: spacing['2.5'],
    gap: spacing['2'],
  },
  large: {
    height: spacing['11'],
    paddingHorizontal: spacing['3'],
    paddingVertical: spacing['3'],
    gap: spacing['2'],
  },
  xLarge: {
    height: spacing['12'],
    paddingHorizontal: spacing['3'],
    paddingVertical: spacing['3.5'],
    gap: spacing['2'],
  },
});

const buildInputVariants = ({ colors, shadows }: DesignTheme) => ({
  default: { plain: { borderWidth: BORDER, borderColor: colors.stroke.soft }, shadow: shadows.subtle },
  elevated: { plain: {}, shadow: shadows.raised },
});

interface FieldState {
  variant: keyof ReturnType<typeof buildInputVariants>;
  isDisabled: boolean;
  hasError: boolean;
  isFocused: boolean;
}

function fieldLook(theme: DesignTheme, { variant, isDisabled, hasError, isFocused }: FieldState): ViewStyle {
  const { bg, state, stroke } = theme.colors;
  if (isDisabled) return { backgroundColor: bg.weak };
  const { plain, shadow } = buildInputVariants(theme)[variant];
  const framed = (borderColor: string) => ({ borderWidth: BORDER, borderColor });
  const border = hasError ? framed(state.error.base) : isFocused ? framed(stroke.strong) : plain;
  return { backgroundColor: bg.white, ...shadow, ...border };
}

interface Props extends Omit<TextInputProps, 'style'> {
  label?: string;
  /** What is wrong with the text; an empty one says that nothing is, and hides the hint. */
  error?: string;
  hint?: string;
  size?: keyof ReturnType<typeof buildInputSizes>;
  variant?: FieldState['variant'];
  LeftElement?: ReactNode;
  RightElement?: ReactNode;
  containerStyle?: StyleProp<ViewStyle>;
  fieldStyle?: StyleProp<ViewStyle>;
  inputStyle?: StyleProp<TextStyle>;
  labelStyle?: StyleProp<TextStyle>;
  ref?: Ref<TextInput>;
}

export function Input({
  label,
  error,
  hint,
  editable = true,
  size = 'medium',
  variant = 'default',
  LeftElement,
  RightElement,
  containerStyle,
  fieldStyle,
  inputStyle,
  labelStyle,
  onFocus,
  onBlur,
  pointerEvents,
  ...props
}: Props) {
  const theme = useTheme();
  const styles = useStyles(sheet);
  const [isFocused, setIsFocused] = useState(false);
  const isDisabled = !editable;
  const hasError = !!error;
  const { lineHeight, ...typography } = theme.typography.paragraph.small;
  const measures = buildInputSizes(theme)[size];
  const height = useControlHeight(measures.height, lineHeight);
  // A touch anywhere on the frame, not only on the line of text, brings up the keyboard.
  const beyond = measures.paddingVertical + BORDER + touchMargin(height);
  const helper = error ?? hint;
  const { text } = theme.colors;
  return (
    <View aria-disabled={isDisabled} style={[styles.wrapper, containerStyle]}>
      {label ? (
        <Text variant="label.small" color={isDisabled ? 'text.disabled' : 'text.strong'} style={labelStyle}>
          {label}
        </Text>
      ) : null}
      <View
        style={[
          styles.field,
          measures,
          { height },
          fieldLook(theme, { variant, isDisabled, hasError, isFocused }),
          fieldStyle,
        ]}
      >
        {LeftElement}
        <View style={[styles.touchArea, { pointerEvents, marginVertical: -beyond }]}>
          <TextInput
            style={[
              styles.input,
              typography,
              { color: isDisabled ? text.disabled : text.strong },
              inputStyle,
            ]}
            placeholderTextColor={isDisabled ? text.disabled : resolveInk(theme, 'text.soft')}
            editable={editable}
            accessibilityLabel={label}
            aria-disabled={isDisabled}
            {...props}
            onFocus={(event) => {
              setIsFocused(true);
              onFocus?.(event);
            }}
            onBlur={(event) => {
              setIsFocused(false);
              onBlur?.(event);
            }}
          />
        </View>
        {RightElement}
      </View>
      {helper ? (
        <Text
          variant="paragraph.xSmall"
          color={hasError ? 'state.error.base' : 'text.sub'}
          accessibilityLiveRegion={hasError ? 'polite' : 'none'}
        >
          {helper}
        </Text>
      ) : null}
    </View>
  );
}

const sheet = StyleSheet.create(({ spacing, borderRadius }) => ({
  wrapper: { gap: spacing['1'] },
  field: { flexDirection: 'row', alignItems: 'center', borderRadius: borderRadius['10'] },
  touchArea: { flex: 1, alignSelf: 'stretch' },
  input: { flex: 1, padding: 0, margin: 0, textAlign: getTextAlign(), ...noOutline },
}));
