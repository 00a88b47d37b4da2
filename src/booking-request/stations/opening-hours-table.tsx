/*
 * Shows a station's opening hours as a small pill when it is open around the clock, and otherwise
 * as a card with one line of days per row. The rows module decides both the test and the grouping,
 * so this component just translates day names and lays them out.
 */
import { View } from 'react-native';
import type { OpeningTimeEntry } from '#/bookings/opening-hours';
import { Card, StyleSheet, Text, useStyles } from '#/design';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { buildOpeningHoursRows, isAlwaysOpen } from './opening-hours-rows';

/**
 * Turns a day constant into its translation key, so 'MONDAY' reads `Days.monday`. The cast is
 * needed because the key is put together at run time.
 */
const nameOf = (day: string) => strings(`Days.${day.toLowerCase()}` as TextKey);

/** The station's opening hours, by the clock on its own wall. */
export function OpeningHoursTable({ entries }: { entries?: OpeningTimeEntry[] | null }) {
  const styles = useStyles(sheet);
  // Missing or empty entries also end here, so the table below is built from at least one entry.
  if (isAlwaysOpen(entries)) {
    return (
      <View style={styles.pill}>
        <Text variant="paragraph.small" color="text.sub">
          {strings('Bookings.alwaysOpen')}
        </Text>
      </View>
    );
  }
  return (
    <Card>
      {buildOpeningHoursRows(entries).map(({ days, lines }, index) => (
        <View key={days.join('-')} style={[styles.row, index > 0 && styles.nextRow]}>
          <Text variant="paragraph.small" color="text.sub" style={styles.days}>
            {days.map(nameOf).join(' – ')}
          </Text>
          <View style={styles.hours}>
            {lines.map((line, position) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: two shifts may read the same
              <Text key={position} variant="paragraph.small" color="text.sub" textAlign="right">
                {line}
              </Text>
            ))}
          </View>
        </View>
      ))}
    </Card>
  );
}

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  pill: {
    alignSelf: 'flex-start',
    paddingHorizontal: spacing['3'],
    paddingVertical: spacing['1'],
    borderRadius: borderRadius.round,
    backgroundColor: colors.bg.weak,
  },
  row: { flexDirection: 'row', gap: spacing['4'], padding: spacing['3'] },
  nextRow: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.stroke.soft },
  days: { flex: 1 },
  hours: { alignItems: 'flex-end' },
}));
