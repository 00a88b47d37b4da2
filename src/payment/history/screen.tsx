import { useEffect, useMemo } from 'react';
import { SectionList, StyleSheet, TouchableOpacity, View } from 'react-native';
import { selectAllSettings, selectCustomer } from '#/backend/auth/selectors';
import { Icon } from '#/components/icon-font';
import { ScreenSafeArea, Spinner, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { styles as paymentStyles } from '#/components/legacy/payment-styles';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { Colors } from '#/design/theming/legacy-palette';
import { dayjs } from '#/foundation/dates';
import type { BalanceHistoryEntry } from '#/foundation/records';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { getDefaultBalance } from '#/foundation/texts/payment-labels';
import { getPriceWithCurrency } from '#/foundation/texts/prices';
import { strings } from '#/foundation/texts/translations';
import { getBalanceHistory, redirectToSingleRentalHistory, setInitialBalanceHistory } from '../actions';
import { describeEntry, groupByDay } from './entries';

const formatDay = (day: string) =>
  day &&
  dayjs(day)
    .format(strings('BalanceHistory.dateFormat') || 'll')
    .toUpperCase();

/** What came to the rider's credit and what went, day by day. */
export function BalanceHistory() {
  const dispatch = useAppDispatch();
  const { balances } = useAppSelector(selectCustomer);
  const { balanceHistoryList, inProgress, nextPage, allBalancesFetched, errors } = useAppSelector(
    ({ payment }) => payment.balanceHistory,
  );
  const balance = getDefaultBalance(balances) ?? balances?.[0];
  const balanceId = balance?.id;
  const days = useMemo(() => groupByDay(balanceHistoryList), [balanceHistoryList]);

  const loadMore = () => {
    if (balanceId !== undefined && !allBalancesFetched) {
      dispatch(getBalanceHistory({ balanceId: Number(balanceId), pageNumber: nextPage }));
    }
  };
  useEffect(() => {
    loadMore();
    return () => void dispatch(setInitialBalanceHistory());
  }, []);

  const isEmpty = balanceHistoryList.length === 0;
  /** A page of nothing but zeros, or one that failed, says nothing about those behind it. */
  const hasMore = balanceId !== undefined && !allBalancesFetched && (nextPage > 0 || 'kind' in errors);
  const footer = () => {
    if (inProgress) return isEmpty ? null : <Spinner />;
    if (hasMore) {
      return (
        <TouchableOpacity accessibilityRole="button" hitSlop={12} onPress={loadMore}>
          <Text style={[styles.more, { color: ink(Colors.colors.PRIMARY) }]}>
            {strings('BalanceHistory.loadMore')}
          </Text>
        </TouchableOpacity>
      );
    }
    return isEmpty ? null : (
      <Text style={{ color: ink(Colors.colors.GRAY) }}>{strings('BalanceHistory.noMoreBalances')}</Text>
    );
  };
  const nothing = inProgress ? (
    <Spinner size={30} />
  ) : hasMore ? null : (
    <Text style={[styles.none, { color: ink() }]}>{strings('BalanceHistory.noBalances')}</Text>
  );
  return (
    <ScreenSafeArea style={paymentStyles(Colors.colors).payment}>
      <SectionList
        sections={days}
        keyExtractor={({ id, createdAt }, index) => `${id ?? createdAt}-${index}`}
        stickySectionHeadersEnabled={false}
        contentContainerStyle={[styles.list, isEmpty && styles.middle]}
        renderSectionHeader={({ section: { day } }) => (
          <Text accessibilityRole="header" style={[styles.day, { color: ink(Colors.colors.GRAY_700) }]}>
            {formatDay(day)}
          </Text>
        )}
        renderItem={({ item }) => <BalanceHistoryItem entry={item} currency={balance?.currency} />}
        ListEmptyComponent={nothing}
        ListFooterComponent={footer()}
        ListFooterComponentStyle={styles.footer}
      />
    </ScreenSafeArea>
  );
}

function BalanceHistoryItem({ entry, currency }: { entry: BalanceHistoryEntry; currency?: string }) {
  const dispatch = useAppDispatch();
  const category = useAppSelector(({ map }) =>
    map.vehiclesCategories.categories?.find(({ id }) => id === entry.vehicleCategoryId),
  );
  const ownColors = useAppSelector(
    (state) =>
      selectAllSettings(state)[`theme.colors.balancehistory${Colors.colors.COLORMODE ? '.dark' : ''}`],
  );
  const { icon, color, title, time } = describeEntry(entry, category, ownColors);
  const { rentalId, value } = entry;
  return (
    <TouchableOpacity
      accessibilityRole={rentalId ? 'button' : undefined}
      activeOpacity={1}
      disabled={!rentalId}
      onPress={() => rentalId && dispatch(redirectToSingleRentalHistory({ rentalId }))}
      style={styles.row}
    >
      <View style={[styles.icon, { backgroundColor: color }]}>
        <Icon name={icon} size={20} color="#ffffff" />
      </View>
      <View style={styles.words}>
        <Text style={[styles.title, { color: ink() }]}>{title}</Text>
        <Text style={{ color: ink(Colors.colors.GRAY_700) }}>{time}</Text>
      </View>
      <Text style={[styles.value, { color: ink() }]}>{getPriceWithCurrency(value, currency, 2, '+')}</Text>
    </TouchableOpacity>
  );
}

export const balanceHistoryNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({
    title: 'BalanceHistory.title',
    close: { onPress: () => navigation.navigate('Payment') },
  }),
  gestureEnabled: false,
});

const styles = StyleSheet.create({
  list: { paddingHorizontal: 25, paddingBottom: 32 },
  middle: { flexGrow: 1, justifyContent: 'center' },
  none: { fontSize: 16, textAlign: 'center' },
  day: { fontSize: 13, fontWeight: '700', marginTop: 24, marginBottom: 8 },
  row: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 12 },
  icon: { width: 36, height: 36, borderRadius: 8, alignItems: 'center', justifyContent: 'center' },
  words: { flex: 1 },
  title: { fontSize: 16, fontWeight: '600' },
  value: { fontSize: 16, fontWeight: '600', fontVariant: ['tabular-nums'] },
  footer: { alignItems: 'center', paddingTop: 24 },
  more: { fontSize: 16, fontWeight: '700' },
});
