import { memo, useState } from 'react';
import { Pressable, View } from 'react-native';
import {
  type DayInfo,
  type DaysInfo,
  getDayHoursLines,
  getTodayIndex,
  type HoursLabels,
  isDayOpen,
  type OpeningTimeEntry,
} from '#/bookings/opening-hours';
import { Icon, StyleSheet, Text, useStyles } from '#/design';
import { BUSINESS_DAYS, DAYS } from '#/foundation/constants';
import { deepEqual } from '#/foundation/values';
import { describeOpening, nameDay } from './opening-status';
import { Separator } from './station-info';

interface Props {
  timeEntries?: OpeningTimeEntry[] | null;
  state?: string;
  timeZoneId?: string;
}

/** Whether a station is open; a tap shows its week. */
export const OpeningTime = memo(({ timeEntries, state, timeZoneId }: Props) => {
  const styles = useStyles(sheet);
  const [isExpanded, setExpanded] = useState(false);
  const { status, isGreen, lines, daysInfo } = describeOpening({ timeEntries, state, timeZoneId });
  return (
    <>
      <Separator />
      <Pressable
        accessibilityRole={daysInfo ? 'button' : undefined}
        aria-expanded={daysInfo ? isExpanded : undefined}
        disabled={!daysInfo}
        onPress={() => setExpanded(!isExpanded)}
        style={styles.row}
      >
        <Icon name="Clock" size={16} color={isGreen ? 'state.success.base' : 'state.warning.base'} />
        {isExpanded && daysInfo ? (
          <View style={styles.week}>
            <OpeningTimeDetails daysInfo={daysInfo} timeZoneId={timeZoneId} />
          </View>
        ) : (
          <>
            <Text variant="label.small" style={styles.status}>
              {status}
            </Text>
            <Lines lines={lines} />
          </>
        )}
        {daysInfo && <Icon name={isExpanded ? 'CaretUp' : 'CaretDown'} size={20} color="icon.sub" />}
      </Pressable>
    </>
  );
});

function Lines({
  lines,
  isFaded = false,
  isStrong = false,
}: {
  lines: string[];
  isFaded?: boolean;
  isStrong?: boolean;
}) {
  const styles = useStyles(sheet);
  return (
    <View style={styles.lines}>
      {lines.map((line, index) => (
        <Text
          // biome-ignore lint/suspicious/noArrayIndexKey: two shifts may read the same
          key={index}
          variant="paragraph.small"
          color={isFaded ? 'text.soft' : 'text.strong'}
          fontWeight={isStrong ? 'medium' : undefined}
          style={styles.hours}
        >
          {line}
        </Text>
      ))}
    </View>
  );
}

/** The lines of the week. The working days share one where their hours are the same. */
function foldWeek(daysInfo: DaysInfo, today: number) {
  const shiftsOf = (day: string) => daysInfo[day]?.shifts ?? [];
  const isFolded = BUSINESS_DAYS.every((day) => deepEqual(shiftsOf(day), shiftsOf('FRIDAY')));
  return DAYS.flatMap((day, index) => {
    const row = { title: nameDay(day), info: daysInfo[day], isToday: index === today };
    if (!isFolded || index >= BUSINESS_DAYS.length) return row;
    if (day !== 'FRIDAY') return [];
    return { ...row, title: `${nameDay('MONDAY')} - ${row.title}`, isToday: today < BUSINESS_DAYS.length };
  });
}

interface DetailsProps {
  daysInfo?: DaysInfo | null;
  timeZoneId?: string;
  labels?: HoursLabels;
}

/** The hours of the whole week. */
export const OpeningTimeDetails = memo(({ daysInfo, timeZoneId, labels }: DetailsProps) => {
  if (!daysInfo) return null;
  return foldWeek(daysInfo, getTodayIndex(timeZoneId)).map(({ title, info, isToday }, index) => (
    <Day key={title} {...{ title, info, isToday, labels }} isFirst={index === 0} />
  ));
});

interface DayProps extends Pick<DetailsProps, 'labels'> {
  title: string;
  info?: DayInfo;
  isToday: boolean;
  isFirst: boolean;
}

function Day({ title, info, isToday, isFirst, labels }: DayProps) {
  const styles = useStyles(sheet);
  const isFaded = !isDayOpen(info);
  return (
    <View style={[styles.day, !isFirst && styles.divided]}>
      <Text
        variant="paragraph.small"
        color={isFaded ? 'text.soft' : 'text.strong'}
        fontWeight={isToday ? 'medium' : undefined}
        style={styles.status}
      >
        {title}
      </Text>
      <Lines lines={getDayHoursLines(info, labels)} isFaded={isFaded} isStrong={isToday} />
    </View>
  );
}

const sheet = StyleSheet.create(({ colors, spacing }) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing['2'], minHeight: spacing['12'] },
  status: { flexShrink: 1, flexGrow: 1 },
  week: { flex: 1 },
  lines: { alignItems: 'flex-end', gap: 2, flexShrink: 1 },
  hours: { fontVariant: ['tabular-nums'] },
  day: { flexDirection: 'row', gap: spacing['2'], paddingVertical: spacing['2'] },
  divided: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.stroke.soft },
}));
