/*
 * Draws one labelled fact beside an icon, with room for a separate control at the end of the row.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon, Text } from '#/components/themed';

interface BookingDetailRowProps {
  /** A glyph of the icon font. */
  icon: string;
  label: string;
  value: ReactNode;
  /** A control of its own at the end of the row. */
  endNode?: ReactNode;
}

/**
 * The icon, label and value form a single element for screen readers. `endNode` stays outside that
 * group, so it can be reached and pressed by itself.
 */
export function BookingDetailRow({ icon, label, value, endNode }: BookingDetailRowProps) {
  // A string gets the row's text style; any other node is drawn as given and brings its own.
  const isText = typeof value === 'string';
  return (
    <View style={styles.row}>
      <View
        accessible
        accessibilityRole="text"
        accessibilityLabel={`${label}: ${isText ? value : ''}`}
        style={styles.fact}
      >
        <Icon name={icon} size="sm" color="secondary" />
        <View style={styles.texts}>
          <Text size={5} color="text.400" style={styles.label}>
            {label.toLocaleUpperCase()}
          </Text>
          {isText ? (
            <Text size={4} style={styles.value}>
              {value}
            </Text>
          ) : (
            value
          )}
        </View>
      </View>
      {endNode}
    </View>
  );
}

/**
 * `fact` takes the width that is left, which pushes `endNode` to the edge.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  fact: { flex: 1, flexDirection: 'row', gap: 8 },
  texts: { flex: 1, gap: 2 },
  label: { fontWeight: 'bold' },
  value: { fontWeight: '500' },
});
