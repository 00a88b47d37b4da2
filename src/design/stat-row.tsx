/*
 * Lays out labelled figures side by side in one raised card, in cells of equal width with a
 * divider between neighbours.
 */
import { View, type ViewProps } from 'react-native';
import { StyleSheet, useStyles } from './style-sheet';
import { Text } from './text';

interface Props extends ViewProps {
  /**
   * The label is also the React key, so no two items may share one.
   */
  items: { label: string; value: string | number; testID?: string }[];
}

export function StatRow({ items, style, ...props }: Props) {
  const styles = useStyles(sheet);
  // Of three items the first two get a divider and the last doesn't. A value too long for its cell
  // shrinks to stay on one line.
  return (
    <View {...props} style={[styles.row, style]}>
      {items.map(({ label, value, testID }, index) => (
        <View key={label} testID={testID} style={[styles.cell, index < items.length - 1 && styles.divided]}>
          <Text variant="paragraph.xSmall" color="text.soft" textAlign="center">
            {label}
          </Text>
          <Text
            variant="label.medium"
            fontWeight="bold"
            textAlign="center"
            numberOfLines={1}
            adjustsFontSizeToFit
            style={styles.value}
          >
            {value}
          </Text>
        </View>
      ))}
    </View>
  );
}

/**
 * Android draws the shadow from `elevation`, iOS from the offset, opacity and radius. Digits of
 * equal width keep a changing value from shifting, and the divider's end side follows the reading
 * direction.
 */
const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'stretch',
    backgroundColor: colors.bg.white,
    borderRadius: borderRadius.md,
    shadowColor: colors.shadow.default,
    shadowOpacity: 0.06,
    shadowOffset: { width: 0, height: 0 },
    shadowRadius: 12,
    elevation: 3,
  },
  cell: { flex: 1, gap: spacing['0.5'], paddingVertical: spacing['3'], paddingHorizontal: spacing['2'] },
  value: { fontVariant: ['tabular-nums'] },
  divided: { borderEndWidth: 1, borderColor: colors.stroke.soft },
}));
