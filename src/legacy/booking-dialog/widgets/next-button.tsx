/*
 * Draws the button that leads to the next step, a label with an arrow that mirrors in
 * right-to-left layouts. The colors are worked out on render from the legacy palette, and the
 * press goes straight to the caller.
 */
import { memo } from 'react';
import { StyleSheet, TouchableOpacity } from 'react-native';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { buttonInk } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { standsOut } from '#/design/tokens/colors';

interface Props {
  label: string;
  onPress(): void;
  testID?: string;
}

/** The button to the next step of the dialog. */
export function ButtonComponent({ label, onPress, testID }: Props) {
  const { ACTIVE_BUTTON, BACKGROUND, BLACK_100 } = Colors.colors;
  const face = standsOut(BACKGROUND, BLACK_100) ? BLACK_100 : ACTIVE_BUTTON;
  // Label and arrow take their color from the face just chosen, so a change to that choice carries
  // them along.
  const color = buttonInk(face);
  return (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      style={[styles.face, { backgroundColor: face }]}
      testID={testID}
    >
      <Text style={[styles.label, { color }]}>{label}</Text>
      <Icon name="right-arrow" size={16} color={color} mirrors />
    </TouchableOpacity>
  );
}

/**
 * memo compares props shallowly, so an onPress created anew on each render of the parent defeats
 * it.
 */
export const Button = memo(ButtonComponent);

const styles = StyleSheet.create({
  face: {
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    marginHorizontal: 24,
    marginTop: 6,
    borderRadius: 6,
  },
  label: { fontSize: 14, fontWeight: '700', letterSpacing: 1.007 },
});
