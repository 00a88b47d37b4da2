import { StyleSheet, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { ModalBottom, ProgressBar, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { dayjs } from '#/foundation/dates';
import { now } from '#/foundation/dates/clock';
import type { Voucher } from '#/foundation/records';
import { limitTextLength } from '#/foundation/texts/text';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { VoucherValueText } from './benefit-text';
import { StatusLabel, statusText } from './status-label';
import { grantOf, useShowsGross } from './worth';

/** All about one voucher. */
export function VoucherDetails({ voucher, close }: { voucher: Voucher; close(): void }) {
  const showsGross = useShowsGross();
  const { name, status, validFrom, validUntil, canceledAt } = voucher;
  const { numberOfRentals, remainingNumberOfRentals } = voucher;
  const { BLUE_400 } = Colors.colors;
  const hasTrips = typeof numberOfRentals === 'number' && typeof remainingNumberOfRentals === 'number';
  const grant = grantOf(voucher, showsGross);
  const trips =
    hasTrips &&
    strings('Subscriptions.remainingNumberOfTrips', { remainingNumberOfRentals, numberOfRentals });
  const text = { color: ink() };
  return (
    <ModalBottom
      isOpen
      closeModal={close}
      backdropPressToClose={false}
      backButtonClose
      customBackdropColor={BLUE_400}
      backdropOpacity={0.4}
    >
      <View style={styles.content}>
        <View style={styles.head}>
          <View style={[styles.frame, { borderColor: Colors.colors.GRAY_400 }]}>
            <Icon name="promotion" size={22} color={ink()} />
          </View>
          <View style={styles.words}>
            <Text accessibilityRole="header" style={[styles.title, text]}>
              {limitTextLength(name, 25)}
            </Text>
            {grant ? <Text style={text}>{[grant, trips].filter(Boolean).join(' ')}</Text> : null}
          </View>
          <View style={styles.end}>
            <VoucherValueText voucherable={voucher} style={[styles.title, text]} />
            <StatusLabel text={limitTextLength(statusText(status), 10)} isGood={status === 'ACTIVE'} />
          </View>
        </View>
        {validUntil && <TimeLeft from={validFrom} until={validUntil} />}
        {validFrom && <DateRow label="Subscriptions.startDate" date={validFrom} />}
        {validUntil && <DateRow label="Subscriptions.endDate" date={validUntil} />}
        {canceledAt && <DateRow label="Subscriptions.canceledAt" date={canceledAt} />}
        {!validUntil && <Text style={text}>{strings('Subscriptions.nonEndDateText')}</Text>}
      </View>
    </ModalBottom>
  );
}

function TimeLeft({ from, until }: { from?: string; until: string }) {
  const { DANGER, ORANGE, SUCCESS } = Colors.colors;
  const end = dayjs(until);
  const left = Math.max(0, end.diff(now(), 'day'));
  const time = strings('Subscriptions.timeLeft', { time: left });
  return (
    <View>
      {from && (
        <ProgressBar
          state={left}
          length={end.diff(from, 'day')}
          progressBarColors={[DANGER, ORANGE, SUCCESS]}
          customProgressBar={styles.bar}
        />
      )}
      <View style={styles.left}>
        <Icon name="calendar" size={18} color={ink()} />
        <Text style={{ color: ink() }}>{time}</Text>
      </View>
    </View>
  );
}

const DateRow = ({ label, date }: { label: TextKey; date: string }) => (
  <View style={styles.row}>
    <Text style={{ color: ink() }}>{strings(label)}</Text>
    <Text style={[styles.date, { color: ink() }]}>{dayjs(date).format('ll - LT')}</Text>
  </View>
);

const styles = StyleSheet.create({
  content: { gap: 16, paddingBottom: 32 },
  head: { flexDirection: 'row', gap: 12 },
  frame: {
    width: 44,
    height: 44,
    borderWidth: 1,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1, gap: 4 },
  end: { alignItems: 'flex-end', gap: 6 },
  title: { fontSize: 16, fontWeight: '700' },
  bar: { width: '100%', paddingBottom: 8 },
  left: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: 8 },
  date: { fontWeight: '600', fontVariant: ['tabular-nums'] },
});
