import { useEffect, useState } from 'react';
import { SectionList, StyleSheet, TouchableOpacity, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { Retry, ScreenSafeArea, Spinner, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { styles as paymentStyles } from '#/components/legacy/payment-styles';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { cardShadow } from '#/components/legacy/shadows';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { dayjs } from '#/foundation/dates';
import type { Voucher } from '#/foundation/records';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { limitTextLength } from '#/foundation/texts/text';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { getVoucherSections } from '../voucher-rules';
import { getConstraintVouchers } from '../vouchers';
import VoucherBenefitText from './benefit-text';
import { VoucherDetails } from './details';
import { StatusLabel, statusText } from './status-label';

export const VouchersTestID = createTestIDFactory('vouchers', {
  screen: 'screen',
  backButton: 'back-button',
});

/** What the rider holds, as the wallet has loaded it. */
export function Vouchers() {
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  const { vouchers, inProgress } = useAppSelector(({ voucher }) => voucher.getConstraintVouchers);
  const [selected, select] = useState<Voucher>();
  useEffect(() => track(AnalyticsEvent.ProductListViewed, { listSurface: 'voucher' }), []);
  return (
    <ScreenSafeArea style={paymentStyles(Colors.colors).payment} testID={VouchersTestID.screen}>
      {vouchers?.length ? (
        <VouchersList vouchers={vouchers} chooseVoucher={select} />
      ) : inProgress ? (
        <Spinner size={30} />
      ) : vouchers ? (
        <NoVouchers />
      ) : (
        <View style={styles.list}>
          <Retry onPress={() => dispatch(getConstraintVouchers())} />
        </View>
      )}
      {selected && <VoucherDetails voucher={selected} close={() => select(undefined)} />}
    </ScreenSafeArea>
  );
}

const NoVouchers = () => (
  <View style={styles.none}>
    <Icon name="voucher" size={58} color={ink(Colors.colors.DANGER)} />
    <Text style={[styles.noneText, { color: ink() }]}>{strings('Vouchers.noVouchers')}</Text>
  </View>
);

interface VouchersListProps {
  vouchers: Voucher[];
  chooseVoucher(voucher: Voucher): void;
}

function VouchersList({ vouchers, chooseVoucher }: VouchersListProps) {
  const { available, others } = getVoucherSections(vouchers);
  const sections = [
    { title: strings('Vouchers.availableSection'), data: available },
    { title: strings('Vouchers.usedExpiredSection'), data: others },
  ].filter(({ data }) => data.length);
  return (
    <SectionList
      sections={sections}
      contentContainerStyle={styles.list}
      stickySectionHeadersEnabled={false}
      showsVerticalScrollIndicator={false}
      keyExtractor={({ voucherableCode = 'voucher', validFrom = '' }, index) =>
        `${voucherableCode}-${validFrom}-${index}`
      }
      renderSectionHeader={({ section }) => (
        <Text accessibilityRole="header" style={[styles.section, { color: ink() }]}>
          {section.title.toUpperCase()}
        </Text>
      )}
      renderItem={({ item }) => <VoucherItem voucher={item} onPress={() => chooseVoucher(item)} />}
    />
  );
}

function VoucherItem({ voucher, onPress }: { voucher: Voucher; onPress(): void }) {
  const { BLACK, GRAY_400, WHITE } = Colors.colors;
  const { name, voucherableCode, status, validFrom, validUntil } = voucher;
  return (
    <TouchableOpacity
      accessibilityRole="button"
      onPress={onPress}
      style={[styles.card, { backgroundColor: WHITE }]}
    >
      <View style={styles.head}>
        <View style={styles.icon}>
          <Icon name="voucher" size={24} color="#ffffff" />
        </View>
        <View style={styles.words}>
          <Text style={[styles.title, { color: inkOn(WHITE, BLACK) }]}>
            {limitTextLength(name || voucherableCode, 25)}
          </Text>
          {status === 'ACTIVE' ? (
            <VoucherBenefitText voucherable={voucher} />
          ) : (
            <StatusLabel text={statusText(status)} />
          )}
        </View>
      </View>
      <View style={[styles.divider, { backgroundColor: GRAY_400 }]} />
      <View style={styles.dates}>
        {validFrom && <Moment label="Vouchers.starts" date={validFrom} />}
        {validUntil && <Moment label="Vouchers.expires" date={validUntil} />}
      </View>
    </TouchableOpacity>
  );
}

function Moment({ label, date }: { label: TextKey; date: string }) {
  const { BLACK, GRAY, WHITE } = Colors.colors;
  const moment = dayjs(date);
  const time = moment.format(strings('Vouchers.timeFormat') || 'LT');
  return (
    <View style={styles.moment}>
      <Text style={[styles.label, { color: inkOn(WHITE, GRAY) }]}>{strings(label).toUpperCase()}</Text>
      <Text style={[styles.date, { color: inkOn(WHITE, BLACK) }]}>
        {moment.format(strings('Vouchers.dateFormat') || 'll')}
      </Text>
      <Text style={{ color: inkOn(WHITE, GRAY) }}>{strings('Vouchers.timeAt', { time })}</Text>
    </View>
  );
}

export const vouchersNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({
    title: 'Vouchers.title',
    back: { onPress: () => navigation.goBack(), testID: VouchersTestID.backButton },
  }),
  gestureEnabled: false,
});

const styles = StyleSheet.create({
  none: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 25 },
  noneText: { fontSize: 16, textAlign: 'center' },
  list: { paddingHorizontal: 25, paddingBottom: 32 },
  section: { fontSize: 14, fontWeight: '700', marginTop: 24, marginBottom: 12 },
  card: { borderRadius: 8, padding: 16, marginBottom: 16, ...cardShadow },
  head: { flexDirection: 'row', gap: 12 },
  icon: {
    width: 44,
    height: 44,
    borderRadius: 8,
    backgroundColor: '#000000',
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1, gap: 4 },
  title: { fontSize: 16, fontWeight: '700' },
  divider: { height: 1, marginVertical: 12 },
  dates: { flexDirection: 'row', gap: 12 },
  moment: { flex: 1, gap: 2 },
  label: { fontSize: 11, fontWeight: '600' },
  date: { fontWeight: '600' },
});
