import { StyleSheet, TouchableOpacity } from 'react-native';
import { Icon } from '#/components/icon-font';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { strings } from '#/foundation/translations';

/** Grey while it isn't known where to. */
export function DirectionButton({ onPress, disabled }: { onPress(): void; disabled?: boolean }) {
  const color = disabled ? Colors.colors.GRAY : ink();
  return (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={strings('StationDetails.directions')}
      disabled={disabled}
      hitSlop={4}
      onPress={onPress}
      style={[styles.button, { borderColor: color }]}
    >
      <Icon name="direction" size={20} color={color} />
    </TouchableOpacity>
  );
}

const styles = StyleSheet.create({
  button: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 8,
  },
});
