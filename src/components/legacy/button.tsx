/*
 * Draws two buttons that take their icon as children. `ButtonComponent` lays icon, title and an
 * optional second icon in a row and reads the global palette; its title is white whatever the
 * background. `ButtonIconRightComponent` gets its palette as a prop, keeps the title centred and
 * chooses the title's ink to suit the face. In both, the caller's container styles come last and
 * win.
 */
import type { ReactNode } from 'react';
import {
  type StyleProp,
  StyleSheet,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewStyle,
} from 'react-native';
import { Colors, type LegacyPalette } from '#/design/theming/legacy-palette';
import { buttonInk } from './ink';
import { buttonShadow } from './shadows';
import { TextComponent } from './text';

interface ButtonProps {
  title?: string;
  onPress?(): void;
  /** The icon of the button. */
  children?: ReactNode;
  containerStyles?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * A caller that gives `containerStyles` a light background must set a title colour in `textStyles`
 * too, as the white is not adapted.
 */
interface ButtonComponentProps extends ButtonProps {
  textStyles?: StyleProp<TextStyle>;
  /**
   * Moves the children behind the title; a `secondIcon` still comes after them.
   */
  iconAfterText?: boolean;
  iconContainerStyles?: StyleProp<ViewStyle>;
  /** An icon at the end, after the title. */
  secondIcon?: ReactNode;
  secondIconContainerStyles?: StyleProp<ViewStyle>;
}

/** A button with an icon and a title in a row. */
export function ButtonComponent({
  title,
  onPress,
  children,
  containerStyles,
  textStyles,
  iconAfterText = false,
  iconContainerStyles,
  secondIcon,
  secondIconContainerStyles,
  testID,
}: ButtonComponentProps) {
  const { BLACK_100, WHITE } = Colors.colors;
  const icon = (
    <View style={[styles.icon, iconAfterText && styles.apart, iconContainerStyles]}>{children}</View>
  );
  // The title gets its own margin only behind a real icon: the icon's 10 at its end and the
  // title's 10 make 20 between them. With the icon after the title, the icon carries the margin
  // instead and the space is 10.
  const isAfterIcon = Boolean(children) && !iconAfterText;
  return (
    <TouchableOpacity
      accessibilityRole="button"
      onPress={onPress}
      style={[styles.row, { backgroundColor: BLACK_100 }, containerStyles]}
      testID={testID}
    >
      {!iconAfterText && icon}
      <TextComponent
        style={[styles.label, styles.middle, { color: WHITE }, isAfterIcon && styles.apart, textStyles]}
      >
        {title}
      </TextComponent>
      {iconAfterText && icon}
      {secondIcon ? <View style={[styles.icon, secondIconContainerStyles]}>{secondIcon}</View> : null}
    </TouchableOpacity>
  );
}

/** A button as wide as its place, the title in the middle and the icon at the end. */
export function ButtonIconRightComponent({
  colors,
  title,
  onPress,
  children,
  containerStyles,
  testID,
}: ButtonProps & { colors: LegacyPalette }) {
  const usual = colors.COLORMODE ? colors.WHITE : colors.BLACK_100;
  // The ink must fit the colour that is really seen, so a background among the caller's styles
  // goes before the usual one. Flattening resolves nested style lists, and gives undefined when
  // there are no styles, hence the empty object.
  const { backgroundColor: face = usual } = StyleSheet.flatten(containerStyles) ?? {};
  return (
    <TouchableOpacity
      accessibilityRole="button"
      onPress={onPress}
      style={[styles.wide, { backgroundColor: face }, containerStyles]}
      testID={testID}
    >
      <TextComponent style={[styles.label, styles.centered, { color: buttonInk(`${face as string}`) }]}>
        {title}
      </TextComponent>
      <View style={styles.atEnd}>{children}</View>
    </TouchableOpacity>
  );
}

/**
 * The icon of a wide button is placed absolutely, so it takes no room from the title: in a width
 * of 300 the title has 300 - 2 × 45 = 210, centred. At 13 from the top of 48, an icon 22 high has
 * 13 below it as well; another height needs another `top`.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: 8,
    paddingVertical: 14,
    paddingHorizontal: 16,
    ...buttonShadow,
  },
  icon: { alignSelf: 'center', marginEnd: 10 },
  label: { fontSize: 16, fontWeight: '500', letterSpacing: -0.3 },
  middle: { alignSelf: 'center', flexShrink: 1 },
  apart: { marginStart: 10 },
  wide: {
    width: '100%',
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    // The title keeps clear of the icon on one side, and as much on the other.
    paddingHorizontal: 45,
    ...buttonShadow,
  },
  centered: { textAlign: 'center' },
  atEnd: { position: 'absolute', top: 13, end: 15 },
});
