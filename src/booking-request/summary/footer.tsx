/*
 * Draws the foot of the summary: the total of the draft, a comparison with the old price while a
 * booking is edited, and the button that confirms. The price query and the draft state are joined
 * into one set of values, which is split between the count line, the comparison and the total.
 * Whether the operator must first be asked decides both the button's text and how confirming is
 * done. The button stays locked until the draft, the price query and that check have settled and a
 * required reason is given.
 */
import { View } from 'react-native';
import { useSettings } from '#/components/settings';
import { ActivityIndicator, Button, IconButton, Text, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';
import {
  resolvePriceWithVat,
  unlistedAdditionsOf,
  useDraftPriceQuery,
  useOriginalBookingPrice,
  writePrice,
} from '../prices';
import { useBookingRequest } from '../state';
import { BookingRequestTestID } from '../test-ids';
import { useRequiresBookingRequest } from './request-check';
import { useConfirm } from './use-confirm';

/** What the draft costs with everything that was chosen for it. */
function useTotal() {
  const { showGrossPrice } = useSettings().booking;
  const { data, isFetching, isError, refetch } = useDraftPriceQuery();
  const { state } = useBookingRequest();
  // The vehicle's own currency stands in until the price query has answered.
  const currency = data?.currency ?? state.vehicleCategory?.pricing.currency;
  // After a failure the last known price may be the answer to an older question.
  const known = isError ? undefined : data;
  const { price, isGrossPrice } = resolvePriceWithVat(showGrossPrice, known?.grossPrice, known?.netPrice);
  // Counts the additions in the draft plus those that unlistedAdditionsOf finds beyond them: two
  // in the draft and one unlisted give 3.
  const count = (state.additions?.length ?? 0) + unlistedAdditionsOf(state, data).length;
  return { price, isGrossPrice, currency, count, isFetching, isError, refetch };
}

/** What the change does to the price. */
function Comparison({ price, currency }: { price: number; currency?: string }) {
  const styles = useThemedStyles(stylesFn);
  const { showGrossPrice } = useSettings().booking;
  const { oldGrossPrice, oldNetPrice } = useOriginalBookingPrice();
  // The same gross or net setting is applied to the old price as to the new one, so that the two
  // can be compared.
  const old = resolvePriceWithVat(showGrossPrice, oldGrossPrice, oldNetPrice).price;
  // Without an old price there is nothing to compare with. The loose check lets an old price of 0
  // through.
  if (old == null) return null;
  // The sign is written by hand and the amount without it: from 100 to 80 the difference is -20,
  // shown as a minus and 20. An unchanged price gets a plus and 0.
  const difference = price - old;
  return (
    <View style={styles.comparison}>
      <View style={styles.line}>
        <Text size={4} color="text.600">
          {strings('Bookings.summary.originalPrice')}
        </Text>
        <Text size={4} color="text.600" style={styles.old}>
          {writePrice(old, currency)}
        </Text>
      </View>
      <View style={styles.line}>
        <Text size={4} color="text.600">
          {strings('Bookings.summary.priceDifference')}
        </Text>
        <Text size={4} style={styles.bold}>
          {(difference < 0 ? '\u2212' : '+') + writePrice(Math.abs(difference), currency)}
        </Text>
      </View>
    </View>
  );
}

/**
 * Derived from the hook, so a value added there reaches Total by itself. The count is left out
 * because the footer writes it in its own line.
 */
type TotalProps = Omit<ReturnType<typeof useTotal>, 'count'>;

/**
 * Shows one of three things: the price, a spinner, or a button to ask again.
 */
function Total({ price, isGrossPrice, currency, isFetching, isError, refetch }: TotalProps) {
  const styles = useThemedStyles(stylesFn);
  const busy = <ActivityIndicator size="small" testID={BookingRequestTestID.totalPriceLoading} />;
  // A price of 0 is a price and is shown; only a missing one leads to the spinner or the reload
  // button.
  if (price == null) {
    // Reloading is offered only once a request has failed and none is running. A query that hasn't
    // answered yet, without an error, counts as busy.
    if (isFetching || !isError) return busy;
    return (
      <Button variant="text" size="small" onPress={() => refetch()} testID={BookingRequestTestID.totalPrice}>
        {strings('Alert.reload')}
      </Button>
    );
  }
  // A price that is being asked for again stays visible with the spinner beside it, so the line
  // doesn't jump empty at each change of the draft.
  return (
    <View style={styles.price}>
      <View style={styles.title}>
        {isFetching ? busy : null}
        <Text size={2} style={styles.bold} testID={BookingRequestTestID.totalPrice}>
          {writePrice(price, currency)}
        </Text>
      </View>
      <Text size={4} color="text.600" testID={BookingRequestTestID.totalVatLabel}>
        {strings(isGrossPrice ? 'Bookings.inclVat' : 'Bookings.exclVat').trim()}
      </Text>
    </View>
  );
}

/** The price, and the one button that books. */
export function BookingSummaryFooter() {
  const { track } = useAnalytics();
  const styles = useThemedStyles(stylesFn);
  const navigation = useAppNavigation();
  const { reason: reasonSetting } = useSettings().booking;
  const { state, isReady } = useBookingRequest();
  // The count is taken out so that the rest can be spread into Total as it is.
  const { count, ...total } = useTotal();
  const { requiresBookingRequest, isLoading } = useRequiresBookingRequest();
  // Gets the same flag that picks the button's text below, so what the button says and what
  // confirming does rest on one answer.
  const { confirm, isSending } = useConfirm(requiresBookingRequest);

  // Only business trips can lack a reason, and only where the setting says "required". The text is
  // trimmed first, so a reason of nothing but spaces still locks the button.
  const lacksReason =
    state.rentalType === 'BUSINESS' && reasonSetting?.businessUser === 'required' && !state.reason?.trim();
  // The comparison needs both an edit mode and a known new price; while the price is missing it is
  // left out altogether rather than compared with nothing.
  return (
    <View style={styles.footer}>
      {state.editMode && total.price != null ? (
        <Comparison price={total.price} currency={total.currency} />
      ) : null}
      <View style={styles.line}>
        <View style={styles.words}>
          <View style={styles.title}>
            <Text style={styles.bold} testID={BookingRequestTestID.totalLabel}>
              {strings('Bookings.total')}
            </Text>
            <IconButton
              icon="info"
              size="sm"
              accessibilityLabel={strings('BookingRequest.screenTitles.priceDetails')}
              onPress={() => {
                track(AnalyticsEvent.PriceDetailsOpened, { flow: 'new' });
                navigation.navigate('PriceDetailsScreen');
              }}
              testID={BookingRequestTestID.priceDetailsButton}
            />
          </View>
          <Text size={4} color="text.600" testID={BookingRequestTestID.addOnsCountLabel}>
            {count ? strings('Bookings.addOnsActive', { count }) : strings('Bookings.noAddOnsActive')}
          </Text>
        </View>
        <Total {...total} />
      </View>
      <Button
        fullWidth
        loading={isSending}
        disabled={!isReady || total.isFetching || isLoading || lacksReason}
        onPress={confirm}
        testID={BookingRequestTestID.summaryConfirmButton}
      >
        {strings(requiresBookingRequest ? 'BookingRequest.request' : 'BookingRequest.confirm')}
      </Button>
    </View>
  );
}

/**
 * The row called line is shared by the comparison and the total; words may shrink there, so a long
 * label gives way to the price instead of pushing it out.
 */
const stylesFn = createWithTheme(({ colors, metrics: { spacing } }) => ({
  footer: {
    gap: spacing.sm,
    paddingHorizontal: spacing.md,
    paddingTop: spacing.sm,
    paddingBottom: spacing.md,
    borderTopWidth: 1,
    borderTopColor: colors.contextual.background[200],
    backgroundColor: colors.contextual.background[0],
  },
  comparison: { gap: spacing.xxs },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: spacing.sm },
  words: { flexShrink: 1 },
  title: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  price: { alignItems: 'flex-end' },
  bold: { fontWeight: '700' },
  old: { textDecorationLine: 'line-through' },
}));
