import { StyleSheet, View } from 'react-native';
import { Text } from '#/components/legacy';
import { Colors, type LegacyPalette } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';

type ColorKey = keyof LegacyPalette;

const good = ['GREEN_300', 'SUCCESS_60'] as const;
const bad = ['DANGER_300', 'DANGER_200'] as const;
const open = ['PAPAYA_WHIP', 'ORANGE'] as const;

const looks: Record<string, readonly [face: ColorKey, label: ColorKey]> = {
  active: good,
  mostPopular: good,
  cancelled: bad,
  expired: bad,
  switching: open,
  pending: open,
};

/** The status of something that the rider holds. A variant without colours of its own stays plain. */
export function StatusBadge({ variant, label }: { variant: string; label: string }) {
  const { [variant]: look } = looks;
  const face = look && String(Colors.colors[look[0]]);
  return (
    <View style={[styles.badge, face && { backgroundColor: face }]}>
      <Text style={[styles.label, look && face && { color: inkOn(face, String(Colors.colors[look[1]])) }]}>
        {label.toUpperCase()}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  badge: { alignSelf: 'flex-start', borderRadius: 4, paddingHorizontal: 8, paddingVertical: 3 },
  label: { fontSize: 11, fontWeight: '700' },
});
