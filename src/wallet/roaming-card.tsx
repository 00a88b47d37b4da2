import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Text } from '#/components/legacy';
import { cardShadow } from '#/components/legacy/shadows';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import { strings } from '#/foundation/texts/translations';

/** The card that tells riders abroad that credit pays for nothing there. */
export function RoamingActiveCard() {
  const { height } = useWindowDimensions();
  const { BLACK, GRAY_700, WHITE } = Colors.colors;
  return (
    <View style={[styles.card, { marginTop: height / 100, backgroundColor: WHITE }]}>
      <Text accessibilityRole="header" style={[styles.title, { color: inkOn(WHITE, BLACK) }]}>
        {strings('InternationalisationModal.walletRoamingModal.title')}
      </Text>
      <Text style={[styles.text, { color: inkOn(WHITE, GRAY_700) }]}>
        {strings('InternationalisationModal.walletRoamingModal.description')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: 8, paddingHorizontal: 16, paddingVertical: 14, ...cardShadow },
  title: { fontSize: 16, lineHeight: 22, fontWeight: '600' },
  text: { fontSize: 15, lineHeight: 20, fontWeight: '500', marginTop: 5 },
});
