import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, TouchableOpacity, View, type ViewStyle } from 'react-native';
import { Colors } from '#/design/theming/legacy-palette';
import { Icon } from '../icon-font';

interface CheckBoxProps {
  isChecked: boolean;
  onChange(): void;
  /** What stands beside the box; a press on it counts, too. */
  children?: ReactNode;
  customContainerStyles?: StyleProp<ViewStyle>;
  customBoxStyles?: StyleProp<ViewStyle>;
  customIconContainerStyles?: StyleProp<ViewStyle>;
  iconName?: string;
  iconSize?: number;
  iconColor?: string;
  testID?: string;
}

export const CheckBox = ({
  isChecked,
  onChange,
  children,
  customContainerStyles,
  customBoxStyles,
  customIconContainerStyles,
  iconName = 'check',
  iconSize = 25,
  iconColor = Colors.colors.PRIMARY,
  testID,
}: CheckBoxProps) => (
  <TouchableOpacity
    accessibilityRole="checkbox"
    aria-checked={isChecked}
    hitSlop={11}
    onPress={onChange}
    style={[styles.container, customContainerStyles]}
    testID={testID}
  >
    <View style={[styles.box, { borderColor: Colors.colors.BLACK_500 }, customBoxStyles]}>
      <View style={[styles.glyph, customIconContainerStyles]}>
        {isChecked && <Icon name={iconName} size={iconSize} color={iconColor} />}
      </View>
    </View>
    {children}
  </TouchableOpacity>
);

const styles = StyleSheet.create({
  container: { flexDirection: 'row', alignItems: 'center' },
  box: {
    width: 22,
    height: 22,
    borderWidth: 1,
    borderRadius: 4,
    alignItems: 'center',
    justifyContent: 'center',
  },
  glyph: { width: 20, height: 20, alignItems: 'center', justifyContent: 'center' },
});
