import { StyleSheet, View } from 'react-native';
import { Text } from '#/components/legacy';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';

export type BadgeVariant = 'active' | 'mostPopular' | 'cancelled' | 'expired' | 'switching' | 'pending';

const faces = {
  active: ['GREEN_300', 'SUCCESS_60'],
  mostPopular: ['GREEN_300', 'SUCCESS_60'],
  cancelled: ['DANGER_300', 'DANGER_200'],
  expired: ['DANGER_300', 'DANGER_200'],
  switching: ['PAPAYA_WHIP', 'ORANGE'],
  pending: ['PAPAYA_WHIP', 'ORANGE'],
} as const satisfies Record<BadgeVariant, [face: string, label: string]>;

/** How something stands that the rider has bought or can buy. */
export function StatusBadge({ variant, label }: { variant: BadgeVariant; label: string }) {
  const [face, text] = faces[variant].map((key) => Colors.colors[key]) as [string, string];
  return (
    <View style={[styles.badge, { backgroundColor: face }]}>
      <Text numberOfLines={1} style={[styles.label, { color: inkOn(face, text) }]}>
        {label.toUpperCase()}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  badge: { alignSelf: 'flex-start', borderRadius: 10, paddingHorizontal: 8, paddingVertical: 3 },
  label: { fontSize: 11, fontWeight: '700' },
});
