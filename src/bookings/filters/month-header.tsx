import { View } from 'react-native';
import { weekDayNames } from 'react-native-calendars/src/dateutils';
import { StyleSheet, Text, useStyles } from '#/design';

const MONDAY = 1;

/**
 * A month's name over its days. In browsers, the library's own header is a control without a name, and its columns are
 * too narrow for Arabic weekdays.
 */
export function MonthHeader({ month }: { month: { toString(format: string): string } }) {
  const styles = useStyles(sheet);
  return (
    <>
      <Text accessibilityRole="header" variant="paragraph.medium" textAlign="center" style={styles.month}>
        {month.toString('MMMM yyyy')}
      </Text>
      <View aria-hidden style={styles.week}>
        {weekDayNames(MONDAY).map((name: string) => (
          <Text
            key={name}
            allowFontScaling={false}
            numberOfLines={1}
            variant="paragraph.xSmall"
            color="text.sub"
            textAlign="center"
            style={styles.day}
          >
            {name}
          </Text>
        ))}
      </View>
    </>
  );
}

const sheet = StyleSheet.create(({ spacing }) => ({
  month: { marginVertical: spacing['4'] },
  week: { flexDirection: 'row', marginBottom: spacing['2'] },
  day: { flex: 1 },
}));
