import { StyleSheet, TouchableOpacity } from 'react-native';
import { Icon } from '#/components/icon-font';
import { ink } from '#/components/legacy/ink';
import { TextComponent } from '#/components/legacy/text';
import { Colors } from '#/design/theming/legacy-palette';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';

/** The note on where exactly the vehicle stands. A press shows all of it. */
export const ParkingSpotBadge = ({ note }: { note: string }) => (
  <TouchableOpacity
    accessibilityRole="button"
    accessibilityLabel={note}
    hitSlop={10}
    onPress={() => showAlert({ title: strings('ParkingSpotBadge.dialogTitle'), message: note })}
    style={[styles.badge, { borderColor: ink(Colors.colors.GRAY_1000) }]}
  >
    <Icon name="parking" size={14} color={ink()} />
    <TextComponent numberOfLines={1} style={[styles.note, { color: ink() }]}>
      {note}
    </TextComponent>
  </TouchableOpacity>
);

const styles = StyleSheet.create({
  badge: {
    alignSelf: 'flex-start',
    maxWidth: 160,
    minHeight: 24,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    borderWidth: 1,
    borderRadius: 12,
    paddingHorizontal: 8,
  },
  note: { flexShrink: 1, fontSize: 12, fontWeight: '500' },
});
