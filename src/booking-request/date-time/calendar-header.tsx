import { View } from 'react-native';
import { weekDayNames } from 'react-native-calendars/src/dateutils';
import { IconButton, Text, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';

interface Props {
  month: { toString(format: string): string };
  addMonth(count: number): void;
  testID: string;
}

const MONDAY = 1;

/** The calendar's month with the ways to the others. The library's own can't be used by ear or keyboard in browsers. */
export function CalendarHeader({ month, addMonth, testID }: Props) {
  const styles = useThemedStyles(stylesFn);
  const [left, right] = isRtlSet() ? ['right-arrow', 'left-arrow'] : ['left-arrow', 'right-arrow'];
  return (
    <View testID={testID}>
      <View style={styles.line}>
        <IconButton
          icon={left ?? ''}
          accessibilityLabel={strings('Map.back')}
          onPress={() => addMonth(-1)}
          testID={`${testID}.leftArrow`}
        />
        <Text accessibilityLiveRegion="polite" style={styles.month}>
          {month.toString('MMMM yyyy')}
        </Text>
        <IconButton
          icon={right ?? ''}
          accessibilityLabel={strings('Login.next')}
          onPress={() => addMonth(1)}
          testID={`${testID}.rightArrow`}
        />
      </View>
      <View aria-hidden style={styles.week}>
        {weekDayNames(MONDAY).map((name: string) => (
          <Text key={name} allowFontScaling={false} numberOfLines={1} style={styles.day}>
            {name}
          </Text>
        ))}
      </View>
    </View>
  );
}

const stylesFn = createWithTheme(({ colors: { contextual } }) => ({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginTop: 6,
    paddingHorizontal: 20,
  },
  month: { margin: 10, fontSize: 16, fontWeight: '700' },
  week: { flexDirection: 'row', marginTop: 7 },
  day: {
    flex: 1,
    marginTop: 2,
    marginBottom: 7,
    textAlign: 'center',
    fontSize: 11,
    color: contextual.text[600],
  },
}));
