/*
 * Draws a pressable row with a leading icon, a title and a slot at the end, which holds a spinner
 * during work and otherwise an optional icon. The row keeps no state of its own: the palette, the
 * progress and the reaction to a press all come from the caller.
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
import type { LegacyPalette } from '#/design/theming/legacy-palette';
import { Icon } from '../icon-font';
import { FramedSpinner } from './spinner';
import { TextComponent } from './text';

interface NavigationItemProps {
  colors: LegacyPalette;
  title?: string;
  onPress?(): void;
  /** The icon before the title. */
  children?: ReactNode;
  numberOfLines?: number;
  rightIcon?: string;
  /**
   * Colours the spinner as well as the icon, and falls back to `PRIMARY` of the palette passed in.
   */
  rightIconColor?: string;
  /**
   * Also disables the row, so a second press can't start the same work again.
   */
  inProgress?: boolean;
  disabled?: boolean;
  textStyles?: StyleProp<TextStyle>;
  containerStyles?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A row of a menu or of a list of steps. */
export function NavigationComponent({
  colors,
  title,
  onPress,
  children,
  numberOfLines,
  rightIcon,
  rightIconColor = colors.PRIMARY,
  inProgress = false,
  disabled = false,
  textStyles,
  containerStyles,
  testID,
}: NavigationItemProps) {
  return (
    <TouchableOpacity
      accessibilityRole="button"
      aria-busy={inProgress}
      disabled={inProgress || disabled}
      onPress={onPress}
      style={[styles.row, containerStyles]}
      testID={testID}
    >
      <View style={styles.icon}>{children}</View>
      <TextComponent
        numberOfLines={numberOfLines}
        style={[styles.title, Boolean(children) && styles.apart, textStyles]}
      >
        {title}
      </TextComponent>
      <View style={styles.end}>
        {inProgress ? (
          <FramedSpinner size={20} color={rightIconColor} />
        ) : (
          rightIcon && <Icon name={rightIcon} size={20} color={rightIconColor} />
        )}
      </View>
    </TouchableOpacity>
  );
}

/**
 * `title` and `end` share the free width 5 to 1: of 300 they get 250 and 50. The end slot keeps
 * its share even when empty, so the title doesn't move when the spinner appears.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', flexGrow: 1, height: 50, marginVertical: 5 },
  icon: { alignSelf: 'center' },
  title: { fontSize: 18, lineHeight: 22, fontWeight: '400', alignSelf: 'center', flex: 5 },
  apart: { marginStart: 18 },
  end: { flex: 1, alignItems: 'flex-end' },
});
