import {
  type StyleProp,
  StyleSheet,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewStyle,
} from 'react-native';
import { Colors } from '#/design/theming/legacy-palette';
import { isVisibleOn, labelOn } from '#/design/tokens/colors';
import { checkIsStringValid } from '#/foundation/texts/text';
import { Icon } from '../icon-font';
import { brandInk, buttonInk } from './ink';
import { cardShadow } from './shadows';
import { FramedSpinner } from './spinner';
import { TextComponent } from './text';

interface ButtonSubmitProps {
  text?: string | false;
  call?(): void;
  /**
   * Shows a spinner, and presses still count. An owner whose action must not run twice, such as a payment, sets
   * `disabled` as well.
   */
  inProgress?: boolean;
  disabled?: boolean;
  /** A white button with a coloured edge, for the second choice. */
  white?: boolean;
  /** Name of an icon, before the text or alone. */
  icon?: string | false;
  /** The next four are for a button with an icon alone. */
  iconColor?: string;
  iconSize?: number;
  isCustomIconSize?: boolean;
  customIconStyle?: StyleProp<ViewStyle>;
  buttonCustomStyle?: StyleProp<ViewStyle>;
  buttonCustomText?: StyleProp<TextStyle>;
  /** Style of the button's place, instead of the kit's own. */
  buttonCustomContainerStyle?: StyleProp<ViewStyle>;
  customButtonWrapperStyles?: StyleProp<ViewStyle>;
  customButtonWrapperWhiteStyles?: StyleProp<ViewStyle>;
  /** Style of a disabled button, instead of the kit's own. */
  buttonWrapperDisabledStyle?: StyleProp<ViewStyle>;
  /**
   * What the button does, for one with an icon alone. Without it riders who hear the button hear the icon's
   * name.
   */
  accessibilityLabel?: string;
  testID?: string;
}

/** The main button of a screen. */
export function ButtonSubmit({
  text,
  call,
  inProgress = false,
  disabled = false,
  white = false,
  icon,
  iconColor,
  iconSize = 22,
  isCustomIconSize = false,
  customIconStyle,
  buttonCustomStyle,
  buttonCustomText,
  buttonCustomContainerStyle = styles.place,
  customButtonWrapperStyles,
  customButtonWrapperWhiteStyles,
  buttonWrapperDisabledStyle,
  accessibilityLabel = text || icon || undefined,
  testID,
}: ButtonSubmitProps) {
  const { ACTIVE_BUTTON, COLORMODE, GRAY, PRIMARY, WHITE } = Colors.colors;
  const outlinedInk = disabled ? buttonInk(GRAY) : brandInk();
  const contentInk = white ? outlinedInk : buttonInk();
  const labelStyle = white
    ? [styles.label, styles.boldLabel, { color: outlinedInk }]
    : [styles.label, { color: disabled ? WHITE : buttonInk() }];

  const face = () => {
    if (disabled) return buttonWrapperDisabledStyle ?? [styles.face, { backgroundColor: GRAY }];
    return white
      ? [
          styles.face,
          styles.outlined,
          { backgroundColor: WHITE, borderColor: PRIMARY },
          customButtonWrapperWhiteStyles,
        ]
      : [styles.face, { backgroundColor: ACTIVE_BUTTON }, customButtonWrapperStyles];
  };

  const iconAlone = (name: string) => {
    const { backgroundColor } = StyleSheet.flatten<ViewStyle>([face(), buttonCustomStyle]);
    // Many operators have one colour for buttons and icons: on such a button the icon is white or black.
    const ownColor = COLORMODE || !isVisibleOn(backgroundColor, PRIMARY) ? buttonInk() : PRIMARY;
    const wish = iconColor ?? (white ? outlinedInk : ownColor);
    const color = typeof backgroundColor === 'string' ? labelOn(backgroundColor, wish) : wish;
    return <Icon name={name} size={iconSize} color={color} />;
  };

  const content = () => {
    if (inProgress) return <FramedSpinner size={30} color={contentInk} />;
    const hasText = checkIsStringValid(text);
    const hasIcon = checkIsStringValid(icon);
    if (hasIcon && !hasText) {
      return isCustomIconSize ? (
        <View style={styles.middle}>
          <View style={customIconStyle}>{iconAlone(icon)}</View>
        </View>
      ) : (
        <View style={customIconStyle}>
          <TextComponent style={labelStyle}>{iconAlone(icon)}</TextComponent>
        </View>
      );
    }
    return (
      <View style={styles.row}>
        {hasText && hasIcon && (
          <View style={styles.side}>
            <TextComponent numberOfLines={1} style={styles.leading}>
              <Icon name={icon} size={22} color={contentInk} />
            </TextComponent>
          </View>
        )}
        {hasText && (
          <View style={hasIcon ? styles.between : styles.whole}>
            <TextComponent numberOfLines={1} style={[labelStyle, buttonCustomText]}>
              {text}
            </TextComponent>
          </View>
        )}
        {hasText && hasIcon && <View style={styles.side} />}
      </View>
    );
  };

  return (
    <View style={buttonCustomContainerStyle}>
      <TouchableOpacity
        accessibilityRole="button"
        accessibilityLabel={accessibilityLabel}
        aria-busy={inProgress}
        disabled={disabled}
        onPress={call}
        style={[face(), buttonCustomStyle, white && COLORMODE && { borderColor: WHITE }]}
        testID={testID}
      >
        {content()}
      </TouchableOpacity>
    </View>
  );
}

const styles = StyleSheet.create({
  place: { width: '100%', alignItems: 'center', justifyContent: 'center', marginBottom: 15 },
  // The label is centred, not placed by its line: letters of other scripts stand higher or lower in theirs.
  face: {
    height: 52,
    width: '100%',
    justifyContent: 'center',
    marginTop: 5,
    borderRadius: 8,
    ...cardShadow,
  },
  outlined: { borderWidth: 2 },
  row: { flexDirection: 'row', alignItems: 'center' },
  middle: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  whole: { flex: 1 },
  /** Both sides have the same width, so that the text between them stands in the middle. */
  side: { flex: 1, minWidth: 55 },
  between: { flexShrink: 1 },
  leading: { textAlign: 'center', marginStart: 15, width: 40, fontWeight: '700' },
  label: { textAlign: 'center', fontSize: 18, fontWeight: '600' },
  boldLabel: { fontWeight: '700' },
});
