import { type StyleProp, StyleSheet, TouchableOpacity, type ViewStyle } from 'react-native';
import { RootRoute } from '#/backend/routes';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import { NavigationService } from '#/foundation/navigation';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';

interface LocationGuidelinesButtonProps {
  locationGuidelines?: string | null;
  style?: StyleProp<ViewStyle>;
  /** Called before the guidelines open. */
  onPress?(): void;
}

/** Leads to what the operator says about getting in, where the station has such a text. */
export function LocationGuidelinesButton({
  locationGuidelines,
  style,
  onPress,
}: LocationGuidelinesButtonProps) {
  if (!locationGuidelines) return null;
  const { BLACK, GRAY_200, PRIMARY } = Colors.colors;
  const title = strings('Booking.locationGuidelines');
  return (
    <TouchableOpacity
      accessibilityRole="button"
      onPress={() => {
        onPress?.();
        NavigationService.navigate(RootRoute.TextScreen, { title, text: locationGuidelines });
      }}
      style={[styles.row, { backgroundColor: GRAY_200 }, style]}
    >
      <Text style={[styles.title, { color: BLACK }]}>{title}</Text>
      <Icon
        name={isRtlSet() ? 'arrows-left-long' : 'arrows-right-long'}
        size={24}
        color={inkOn(GRAY_200, PRIMARY)}
      />
    </TouchableOpacity>
  );
}

const styles = StyleSheet.create({
  row: {
    width: '100%',
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    borderRadius: 8,
    paddingHorizontal: 16,
    paddingVertical: 10,
  },
  title: { flexShrink: 1, fontSize: 14, fontWeight: '500' },
});
