/*
 * Draws a button with an icon, a text or both, in one of several looks taken from the operator's
 * palette. `looks` builds the whole table of faces and inks, `Button` picks one entry, and that
 * entry colours the face, the label, the icon and the spinner alike. While work is in progress the
 * spinner replaces icon and text, and presses don't count.
 */
import { type StyleProp, StyleSheet, TouchableOpacity, View, type ViewStyle } from 'react-native';
import { ActivityIndicator } from '#/design/activity-indicator';
import { Colors, type LegacyPalette } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import { Icon } from '../icon-font';
import { brandInk, buttonInk } from './ink';
import { TextComponent } from './text';

/**
 * The face must name its background as a string, because `Button` hands it to `inkOn` to settle an
 * icon's own colour.
 */
interface Look {
  face: ViewStyle & { backgroundColor: string };
  label: string;
  /** Colour of the icon and the spinner. */
  content: string;
}

/**
 * A function rather than a constant, so that the colours are those of the palette at the time of
 * the render.
 */
const looks = ({ ACTIVE_BUTTON, GRAY, PRIMARY, WHITE }: LegacyPalette) => {
  const brand = brandInk();
  const outlined = (borderWidth: number, borderColor: string) => ({
    backgroundColor: WHITE,
    borderWidth,
    borderColor,
  });
  // Filled looks take their ink from `buttonInk`, the white ones from `brandInk`. `satisfies`
  // checks each entry but keeps the exact keys, from which `buttonStyle` gets its type.
  return {
    PRIMARY: { face: { backgroundColor: ACTIVE_BUTTON }, label: buttonInk(), content: buttonInk() },
    SECONDARY: { face: outlined(2, PRIMARY), label: brand, content: brand },
    SUBTLE: { face: outlined(1, GRAY), label: brand, content: brand },
    CARD: { face: { backgroundColor: WHITE, ...raised }, label: brand, content: brand },
    DISABLED: { face: { backgroundColor: GRAY }, label: buttonInk(GRAY), content: buttonInk(GRAY) },
  } satisfies Record<string, Look>;
};

/**
 * Read by `looks` only when a button renders, after the whole module has run; a call of `looks`
 * above this line while the module loads would throw. Its elevation of 3 replaces the 1 of
 * `styles.face`, since the look comes later in the style list.
 */
const raised = {
  shadowColor: '#000',
  shadowOffset: { width: 0, height: 1 },
  shadowOpacity: 0.22,
  shadowRadius: 2.22,
  elevation: 3,
};

interface ButtonProps {
  buttonStyle?: keyof ReturnType<typeof looks>;
  text?: string;
  icon?: string;
  /**
   * Goes through `inkOn` with the colour of the face; without it the icon takes the look's
   * `content`.
   */
  iconColor?: string;
  iconSize?: number;
  onPress?(): void;
  /**
   * Blocks presses as `disabled` does, but the button keeps its look.
   */
  inProgress?: boolean;
  disabled?: boolean;
  /** Whether the button takes an equal share of its row, rather than its own width. */
  fullWidth?: boolean;
  style?: StyleProp<ViewStyle>;
  /**
   * What the button does, for one with an icon alone. Without it riders who hear the button hear the icon's
   * name.
   */
  accessibilityLabel?: string;
  testID?: string;
}

/** A button for any action beside the main one of a screen. */
export function Button({
  buttonStyle = 'PRIMARY',
  text,
  icon,
  iconColor,
  iconSize = 22,
  onPress,
  inProgress = false,
  disabled = false,
  fullWidth = false,
  style,
  accessibilityLabel = text || icon,
  testID,
}: ButtonProps) {
  const all = looks(Colors.colors);
  // `disabled` wins over any chosen look. A name that isn't in the table falls back to `PRIMARY`.
  const { face, label, content } = disabled ? all.DISABLED : (all[buttonStyle] ?? all.PRIMARY);
  return (
    <View style={[fullWidth && styles.share, style]}>
      <TouchableOpacity
        accessibilityRole="button"
        accessibilityLabel={accessibilityLabel}
        aria-busy={inProgress}
        disabled={inProgress || disabled}
        onPress={onPress}
        style={[styles.face, fullWidth && styles.whole, face, !text && styles.bare]}
        testID={testID}
      >
        {inProgress ? (
          <ActivityIndicator size={30} color={content} />
        ) : (
          <>
            {icon && (
              <Icon
                name={icon}
                size={iconSize}
                color={iconColor ? inkOn(face.backgroundColor, iconColor) : content}
              />
            )}
            {icon && text && <View style={styles.gap} />}
            <TextComponent style={[styles.label, { color: label }]}>{text}</TextComponent>
          </>
        )}
      </TouchableOpacity>
    </View>
  );
}

/**
 * An icon of 22 with 16 of padding on both sides would be 54 wide; `bare` drops the padding, so an
 * icon alone gets the minimum width of 44. With `fullWidth` the outer view is itself a row, so
 * that `whole` stretches the face in width and not in height.
 */
const styles = StyleSheet.create({
  share: { flex: 1, flexDirection: 'row', maxHeight: 52 },
  face: {
    minWidth: 44,
    height: 52,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    paddingHorizontal: 16,
    elevation: 1,
  },
  whole: { flex: 1 },
  bare: { paddingHorizontal: 0 },
  gap: { width: 12 },
  label: { fontSize: 18, fontWeight: '600', textAlign: 'center', flexShrink: 1 },
});
