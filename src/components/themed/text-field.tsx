/*
 * Draws a labelled text input in a frame, with optional icons or custom nodes at both ends, a
 * clear button, and a line of help or error text below. Variant, size, colour, error, focus and
 * theme mode go into one memoized record, from which the styles are built and the default icon
 * colour is picked. Focus is the only state kept here: the text belongs to the caller, who also
 * hears of clearing through onChangeText. The remaining props, ref included, go on to the
 * TextInput.
 */
import { type ReactNode, type Ref, useMemo, useState } from 'react';
import {
  type StyleProp,
  TextInput,
  type TextInputProps,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewStyle,
} from 'react-native';
import { noOutline } from '#/design/accessibility';
import type { AppTheme, ThemeMode } from '#/design/theming/state';
import { createWithTheme } from '#/design/theming/themed-styles';
import { getTextAlign } from '#/foundation/texts/layout-direction';
import { type ColorName, type ColorToken, grays, resolveFrameColor, resolveInk } from './colors';
import { Icon } from './icon';
import { Text } from './text';
import { useTheme, useThemedStyles } from './theme';

/**
 * What the styles depend on besides the theme. A value that stylesFn reads must be here and in the
 * memo's dependency list, or the styles go stale.
 */
interface Look {
  variant: 'outlined' | 'filled' | 'standard';
  size: 'sm' | 'md' | 'lg';
  color: ColorName;
  hasError: boolean;
  isDisabled: boolean;
  isFocused: boolean;
  mode: ThemeMode;
}

export interface TextFieldProps
  extends Partial<Pick<Look, 'variant' | 'size' | 'color'>>,
    Omit<TextInputProps, 'style'> {
  label?: string;
  helperText?: string;
  errorText?: string;
  /**
   * Turns on the error look without a text. helperText is hidden then too, as only errorText can
   * show in that state.
   */
  error?: boolean;
  disabled?: boolean;
  /** Glyphs of the icon font. */
  startIcon?: string;
  endIcon?: string;
  onPressStartIcon?(): void;
  onPressEndIcon?(): void;
  /** These stand in place of the icons. */
  startAdornment?: ReactNode;
  endAdornment?: ReactNode;
  /** Whether the field offers to empty it once it holds a text. */
  clearable?: boolean;
  clearIconName?: string;
  iconColor?: ColorToken;
  startIconColor?: ColorToken;
  /**
   * Colours the clear button as well.
   */
  endIconColor?: ColorToken;
  containerStyle?: StyleProp<ViewStyle>;
  /** Style of the frame around the text. */
  style?: StyleProp<ViewStyle>;
  inputStyle?: StyleProp<TextStyle>;
  labelStyle?: StyleProp<TextStyle>;
  helperTextStyle?: StyleProp<TextStyle>;
  ref?: Ref<TextInput>;
}

export function TextField({
  label,
  helperText,
  errorText,
  error = false,
  variant = 'outlined',
  size = 'md',
  color = 'primary',
  disabled = false,
  startIcon,
  endIcon,
  onPressStartIcon,
  onPressEndIcon,
  startAdornment,
  endAdornment,
  clearable = false,
  clearIconName = 'x',
  iconColor,
  startIconColor,
  endIconColor,
  containerStyle,
  style,
  inputStyle,
  labelStyle,
  helperTextStyle,
  onFocus,
  onBlur,
  ...props
}: TextFieldProps) {
  const { mode } = useTheme();
  const [isFocused, setIsFocused] = useState(false);
  // A non-empty errorText is enough to switch to the error look.
  const hasError = error || Boolean(errorText);
  const look = useMemo(
    () => ({ variant, size, color, hasError, isDisabled: disabled, isFocused, mode }),
    [variant, size, color, hasError, disabled, isFocused, mode],
  );
  const styles = useThemedStyles(stylesFn, look);

  const { value, secureTextEntry, onChangeText } = props;
  // Needs a controlled value: with defaultValue alone the button doesn't appear, nor does it in a
  // disabled or secure field.
  const isClearable = clearable && Boolean(value) && !disabled && !secureTextEntry;
  const message = hasError ? errorText : helperText;
  const ownIconColor = iconColor ?? defaultIconColor(look);

  // Without onPress the glyph sits in a plain View and is no button. With it, the glyph's name
  // becomes the spoken label unless another is given, as with 'Clear'. An undefined slotColor
  // falls back to iconColor, then to the default for the current look.
  const slot = (icon: string, slotColor = ownIconColor, onPress?: () => void, name = icon) => {
    const glyph = <Icon name={icon} color={slotColor} />;
    if (!onPress) return <View style={styles.slot}>{glyph}</View>;
    return (
      <TouchableOpacity
        accessibilityRole="button"
        accessibilityLabel={name}
        activeOpacity={0.6}
        hitSlop={SLOT_MARGIN}
        onPress={onPress}
        style={styles.slot}
      >
        {glyph}
      </TouchableOpacity>
    );
  };
  // An endAdornment replaces endIcon together with its press handler, but the clear button still
  // follows it.
  const end = (
    <>
      {endAdornment ? (
        <View style={styles.slot}>{endAdornment}</View>
      ) : (
        endIcon && slot(endIcon, endIconColor, onPressEndIcon)
      )}
      {isClearable && slot(clearIconName, endIconColor, () => onChangeText?.(''), 'Clear')}
    </>
  );

  // The disabled style comes after containerStyle, so its opacity wins. On the TextInput, the
  // spread props can replace what stands before them, such as editable, but not the focus handlers
  // and style after them.
  return (
    <View aria-disabled={disabled} style={[styles.field, containerStyle, disabled && styles.disabled]}>
      {label ? <Text style={[styles.label, labelStyle]}>{label}</Text> : null}
      <View style={[styles.frame, style]}>
        {startAdornment ? (
          <View style={styles.slot}>{startAdornment}</View>
        ) : (
          startIcon && slot(startIcon, startIconColor, onPressStartIcon)
        )}
        <TextInput
          accessibilityLabel={label}
          accessibilityState={{ disabled, expanded: isFocused }}
          aria-disabled={disabled}
          editable={!disabled}
          placeholderTextColor={styles.placeholder.color}
          {...props}
          onFocus={(event) => {
            setIsFocused(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setIsFocused(false);
            onBlur?.(event);
          }}
          style={[styles.input, inputStyle]}
        />
        {end}
      </View>
      {message ? <Text style={[styles.message, helperTextStyle]}>{message}</Text> : null}
    </View>
  );
}

/**
 * A medium slot is 20 + 8 = 28 wide; 8 more on either side bring its touch width to 44.
 */
const SLOT_MARGIN = { top: 12, bottom: 12, left: 8, right: 8 };

/**
 * Disabled outranks error: a disabled field with an error gets 'text.400' icons.
 */
function defaultIconColor({ isDisabled, hasError, color }: Look): ColorToken {
  if (isDisabled) return 'text.400';
  if (hasError) return 'error';
  return color === 'default' ? 'text.950' : color;
}

const measures = ({ borderRadius }: AppTheme['metrics']) => ({
  sm: { vertical: 8, horizontal: 10, fontSize: 14, icon: 18, radius: borderRadius.xs },
  md: { vertical: 9, horizontal: 12, fontSize: 15, icon: 20, radius: borderRadius.sm },
  lg: { vertical: 14, horizontal: 14, fontSize: 18, icon: 22, radius: borderRadius.md },
});

const stylesFn = createWithTheme(({ colors, metrics }, look: Look) => {
  const { variant, size, color, hasError, isDisabled, isFocused, mode } = look;
  const { vertical, horizontal, fontSize, icon, radius } = measures(metrics)[size];
  const { xs } = metrics.spacing;
  const gray = grays(colors, mode);
  // The palette's pale red can't be read by day.
  const errorColor = colors.base.red[mode === 'dark' ? 100 : 700];

  // Keeps the order used for the icons, with focus last: a focused field with an error stays in
  // the error colour.
  const borderColor = () => {
    if (isDisabled) return gray[200];
    if (hasError) return errorColor;
    return isFocused ? resolveFrameColor(colors, color) : gray[200];
  };
  const fill = () => {
    if (isDisabled) return gray[100];
    return variant === 'filled' ? gray[50] : gray[0];
  };
  // The input's negative margin takes back the frame's vertical padding and border: for md it is
  // -9 - 1 = -10. Whoever changes the frame's border width must change that 1 too.
  return {
    field: { width: '100%' },
    disabled: { opacity: 0.6 },
    label: { fontWeight: '600', marginBottom: xs },
    frame: {
      minHeight: 44,
      flexDirection: 'row',
      alignItems: 'center',
      gap: xs,
      paddingVertical: vertical,
      paddingHorizontal: horizontal,
      borderColor: borderColor(),
      backgroundColor: fill(),
      ...(variant === 'standard' ? { borderBottomWidth: 1 } : { borderWidth: 1, borderRadius: radius }),
    },
    slot: { width: icon + 8, alignItems: 'center', justifyContent: 'center' },
    // The text takes all of the frame, and so do touches.
    input: {
      flex: 1,
      minWidth: 0,
      alignSelf: 'stretch',
      padding: 0,
      marginVertical: -vertical - 1,
      textAlign: getTextAlign(),
      ...noOutline,
      fontSize,
      color: gray[950],
    },
    placeholder: { color: resolveInk(colors, 'text.400') },
    message: { fontSize: 12, marginTop: xs, color: hasError ? errorColor : gray[600] },
  };
});
