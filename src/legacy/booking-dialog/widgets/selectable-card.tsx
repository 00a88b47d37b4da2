/*
 * Provides the pressable frame for an extra of a booking, with the caller's texts on the left, a
 * round mark on the right and an optional note below. Selection is controlled from outside: a
 * press only calls onPress, and the look changes when isSelected comes back changed. The matching
 * text styles are exported for those who fill the card.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { ariaState } from '#/design/accessibility';
import { Colors } from '#/design/theming/legacy-palette';
import { getContrastingTextColor, labelOn } from '#/design/tokens/colors';

interface Props {
  isSelected: boolean;
  onPress(): void;
  /** A note in a band along the card's lower edge. */
  note?: string;
  testID?: string;
}

/** An extra of a booking. A tap anywhere takes it or gives it back. */
export function SelectableCard({ isSelected, onPress, note, testID, children }: PropsWithChildren<Props>) {
  const { GRAY_600, SUCCESS, WHITE } = Colors.colors;
  // One color serves the border, the ring and the band, so they change together. The note's text
  // color is derived from it as well, to stay readable in both states.
  const frame = isSelected ? SUCCESS : GRAY_600;
  return (
    <TouchableOpacity
      accessibilityRole="checkbox"
      {...ariaState({ checked: isSelected })}
      onPress={onPress}
      style={[styles.card, { borderColor: frame }]}
      testID={testID}
    >
      <View style={styles.content}>
        <View style={styles.texts}>{children}</View>
        <View style={[styles.mark, { borderColor: frame, backgroundColor: isSelected ? SUCCESS : WHITE }]}>
          {isSelected ? <Icon name="check" size={21} color={labelOn(SUCCESS, WHITE)} /> : null}
        </View>
      </View>
      {note ? (
        <View style={[styles.band, { backgroundColor: frame }]}>
          <Text style={[styles.note, { color: getContrastingTextColor(frame) }]}>{note}</Text>
        </View>
      ) : null}
    </TouchableOpacity>
  );
}

export const selectableCardText = StyleSheet.create({
  name: { fontSize: 17, fontWeight: '600' },
  line: { fontSize: 14, lineHeight: 20 },
});

/**
 * Hiding the overflow clips the band to the card's rounded lower corners. The mark is 25 wide, so
 * a radius of 13, just over half, makes it a circle.
 */
const styles = StyleSheet.create({
  card: { width: '90%', alignSelf: 'center', borderWidth: 1, borderRadius: 8, overflow: 'hidden' },
  content: { flexDirection: 'row', gap: 12, padding: 15 },
  texts: { flex: 1, gap: 6 },
  mark: {
    width: 25,
    height: 25,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 13,
  },
  band: { paddingVertical: 6, paddingHorizontal: 12 },
  note: { textAlign: 'center', fontSize: 13 },
});
