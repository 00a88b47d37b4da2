import { StyleSheet, TouchableOpacity } from 'react-native';
import { Colors } from '#/design/theming/legacy-palette';
import { strings } from '#/foundation/texts/translations';
import { Icon } from '../icon-font';
import { ink } from './ink';

interface DirectionButtonProps {
  onPress(): void;
  disabled?: boolean;
  /** Colour of the icon, for a ground that doesn't follow the operator's dark mode. */
  color?: string;
}

/** A button that shows the way to something; grey while nobody knows where that is. */
export function DirectionButton({ onPress, disabled, color: wished = ink() }: DirectionButtonProps) {
  const color = disabled ? Colors.colors.GRAY : wished;
  return (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={strings('StationDetails.directions')}
      disabled={disabled}
      onPress={onPress}
      style={[styles.button, { borderColor: color }]}
    >
      <Icon name="direction" size={20} color={color} />
    </TouchableOpacity>
  );
}

const styles = StyleSheet.create({
  button: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 8,
  },
});
