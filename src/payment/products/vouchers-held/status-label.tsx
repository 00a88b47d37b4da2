import { StyleSheet, View } from 'react-native';
import { Text } from '#/components/legacy';
import { Colors } from '#/design/theming/legacy-palette';
import { labelOn } from '#/design/tokens/colors';
import { textOr } from '#/foundation/texts/text';

/** The status in words. Operators may have one that the app has no words for. */
export const statusText = (status = '') => textOr(`Subscriptions.status.${status}`, status);

export function StatusLabel({ text, isGood = false }: { text: string; isGood?: boolean }) {
  const { DANGER, SUCCESS, WHITE } = Colors.colors;
  const face = isGood ? SUCCESS : DANGER;
  if (!text) return null;
  return (
    <View style={[styles.label, { backgroundColor: face }]}>
      <Text style={[styles.text, { color: labelOn(face, WHITE) }]}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  label: { alignSelf: 'flex-start', borderRadius: 10, paddingHorizontal: 8, paddingVertical: 2 },
  text: { fontSize: 11, fontWeight: '700' },
});
