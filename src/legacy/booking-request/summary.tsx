/*
 * Shows the whole request with its estimated price and sends it when the rider confirms. The
 * request and its display extras come from `useBookingRequest`, and the price is queried from the
 * same draft; a spinner stands in until the price is there and while the request is being sent.
 * Confirming leaves for the map whether it succeeds or fails, and on success the bookings screen
 * follows. A failed price query is explained to the rider and also ends at the map.
 */
import { skipToken } from '@reduxjs/toolkit/query';
import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { writePrice } from '#/booking-request/prices';
import { type BookingPrice, useRequestBookingEstimatedPricingQuery } from '#/booking-request/service';
import { formatInStationTz } from '#/booking-request/station-time';
import { getBookings } from '#/bookings/actions';
import { BookingDateCard } from '#/bookings/parts/booking-date-card';
import { Screen } from '#/components/layouts';
import { useSettings } from '#/components/settings';
import { Button, IconButton, Text, useThemedStyles } from '#/components/themed';
import { Picture } from '#/design';
import { createWithTheme } from '#/design/theming/themed-styles';
import { closeBookingDialog } from '#/foundation/actions/map';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { explainFailure } from '#/foundation/failure/error-alert';
import { NavigationService, useAppNavigation } from '#/foundation/navigation';
import { getMapDirections } from '#/foundation/places/position';
import type { Booking } from '#/foundation/records';
import { useAppDispatch } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { stringsWithPrices } from '#/foundation/texts/prices';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { getDistanceUnitShort } from '../booking-dialog/vehicle-category-card';
import { type StationSummary, useBookingRequest } from './draft';
import { sendRequest } from './send';
import { Waiting } from './waiting';

const flow = 'legacy';

/** Leaves for the map, and closes the dialog below, from which the rider came. */
function useLeaveForMap() {
  const dispatch = useAppDispatch();
  return () => {
    dispatch(closeBookingDialog());
    NavigationService.navigate('Map');
  };
}

/**
 * Passes on a chosen set of the booking's fields for the success modal, not the whole record.
 * `hasActiveBookings` is given as true outright, because `confirm` starts reloading the bookings
 * after this call.
 */
function showRequested(booking: Booking) {
  const { startTime, endTime, vehicleCategoryId, cancellationInformation, branchId, endBranchId } = booking;
  NavigationService.navigate('Bookings', {
    hasActiveBookings: true,
    successBookingModal: {
      ...{ startTime, endTime, vehicleCategoryId, cancellationInformation, branchId, endBranchId },
      isRequestBooking: true,
    },
  });
}

/** Sends the request once, however often the rider presses. */
function useConfirm() {
  const { track } = useAnalytics();
  const dispatch = useAppDispatch();
  const leaveForMap = useLeaveForMap();
  const { draft, buildPayload } = useBookingRequest();
  const [isSending, setIsSending] = useState(false);
  // A ref changes at once, while state shows up with the next render, so a quick second press is
  // stopped here and not by `isSending`. It is not reset after a failure; the rider is taken to
  // the map instead.
  const isSent = useRef(false);
  const confirm = async () => {
    if (isSent.current) return;
    isSent.current = true;
    setIsSending(true);
    try {
      // The payload is built inside the `try`, so an error thrown while building it is handled
      // like a failed request.
      const booking = await sendRequest(buildPayload());
      track(AnalyticsEvent.BookingConfirmed, {
        bookingId: booking.id,
        rentalType: draft.rentalType ?? '',
        isRequestBooking: true,
        flow,
      });
      // The order matters, as both calls navigate and the last one decides where the rider ends
      // up. Swapped, the rider would land on the map and miss the success modal.
      leaveForMap();
      showRequested(booking);
      // Not awaited: the rider is already on the bookings screen while the list is loaded again.
      dispatch(getBookings());
    } catch {
      track(AnalyticsEvent.BookingConfirmFailed, { mode: 'create', isRequestBooking: true, flow });
      leaveForMap();
    }
  };
  return { confirm, isSending };
}

function usePrice() {
  const leaveForMap = useLeaveForMap();
  const { branchId, startTime, endTime, vehicleCategoryId } = useBookingRequest().draft;
  // If one of the four values is missing, the query is skipped, there is no price, and the screen
  // keeps waiting. The check also narrows the types for the query's arguments.
  const isKnown = branchId && startTime && endTime && vehicleCategoryId;
  const { currentData, isFetching, error } = useRequestBookingEstimatedPricingQuery(
    isKnown ? { branchId, startTime, endTime, vehicleCategoryId } : skipToken,
  );
  // Depends on `error` alone. `leaveForMap` is a new function on each render, so listing it would
  // explain the same error again on every render that follows.
  useEffect(() => {
    if (!error) return;
    explainFailure(error);
    leaveForMap();
  }, [error]);
  // During a refetch `currentData` can still hold the earlier price. Hiding it keeps the rider
  // from confirming an amount that is being worked out again.
  return isFetching ? undefined : currentData;
}

/** The last step: the whole request once more, before the operator is asked. */
export function BookingSummaryScreen() {
  const { track } = useAnalytics();
  const { draft, extras } = useBookingRequest();
  const styles = useThemedStyles(stylesFn);
  const navigation = useAppNavigation();
  const price = usePrice();
  const { confirm, isSending } = useConfirm();
  // Holds the category as it was on the first render, so the view event below is sent on mount and
  // later changes to the draft don't send another.
  const first = useRef({ id: draft.vehicleCategoryId, name: extras.vehicleCategory?.name });
  useEffect(() => {
    track(AnalyticsEvent.BookingSummaryViewed, {
      mode: 'create',
      flow,
      vehicleCategoryId: first.current.id,
      vehicleCategoryName: first.current.name,
    });
  }, []);

  const { startTime, endTime, rentalType, reason } = draft;
  // `isSending` stays true once set, so the spinner remains until the rider has left, even after a
  // failure. Testing the times also narrows them to strings for the cards below.
  if (!price || isSending || !startTime || !endTime) return <Waiting />;
  const { startStation, endStation, vehicleCategory } = extras;
  const isBusiness = rentalType === 'BUSINESS';
  return (
    <Screen
      scrollable
      contentContainerStyle={styles.content}
      footer={
        <View style={styles.buttons}>
          <Button
            variant="text"
            startIcon={isRtlSet() ? 'right-arrow' : 'left-arrow'}
            onPress={() => navigation.navigate('StationAndDateSelectionNavigator')}
          >
            {strings('Bookings.summary.edit')}
          </Button>
          <Button onPress={confirm} style={styles.confirm}>
            {strings('Bookings.summary.confirm')}
          </Button>
        </View>
      }
    >
      {vehicleCategory?.imageUrl ? (
        <Picture source={vehicleCategory.imageUrl} contentFit="contain" style={styles.image} />
      ) : null}
      <Text type="heading" size={4} textAlign="center">
        {vehicleCategory?.name}
      </Text>
      <View>
        <Text>{strings(isBusiness ? 'Bookings.bookingType.business' : 'Bookings.bookingType.personal')}</Text>
        {isBusiness && reason ? <Text color="text.600">{reason}</Text> : null}
      </View>
      <TripEndpointDetails label="Bookings.pickUpDate" date={startTime} station={startStation} />
      <TripEndpointDetails label="Bookings.returnDate" date={endTime} station={endStation} />
      <View style={[styles.part, styles.row]}>
        <BookingDateCard
          icon="calendar"
          title={strings('Bookings.pickUpDate')}
          timeText={writeTime(startTime, startStation)}
          customContainerStyles={styles.half}
          textColor={styles.words.color}
        />
        <BookingDateCard
          icon="calendar"
          title={strings('Bookings.returnDate')}
          timeText={writeTime(endTime, endStation)}
          customContainerStyles={styles.half}
          textColor={styles.words.color}
        />
      </View>
      <PriceSummary price={price} />
    </Screen>
  );
}

/**
 * Writes an instant by the station's own clock, so the two ends of a trip may use different zones.
 * For a station two hours ahead of UTC, 2030-06-01T10:00Z reads "01.06 - 12:00".
 */
const writeTime = (instant: string, station?: StationSummary) =>
  formatInStationTz(instant, 'dd.MM - HH:mm', station?.timeZoneId);

interface EndpointProps {
  label: TextKey;
  date: string;
  station?: StationSummary;
}

/**
 * Serves both ends of the trip. The station may be absent, so the address can be blank, and the
 * directions button is disabled when there is no position to lead to.
 */
function TripEndpointDetails({ label, date, station }: EndpointProps) {
  const styles = useThemedStyles(stylesFn);
  return (
    <View style={[styles.part, styles.row]}>
      <View style={styles.half}>
        <Text size={4} style={styles.bold}>
          {`${strings(label)} (${writeTime(date, station)})`}
        </Text>
        <Text numberOfLines={2}>{station?.address}</Text>
      </View>
      <IconButton
        icon="direction"
        variant="outlined"
        size="lg"
        accessibilityLabel={strings('StationDetails.directions')}
        disabled={!station?.position}
        onPress={() => getMapDirections(station?.position)}
      />
    </View>
  );
}

function PriceSummary({ price }: { price: BookingPrice }) {
  const styles = useThemedStyles(stylesFn);
  const { showGrossPrice } = useSettings().booking;
  // Parts of the pricing may be absent. The `?? {}` fallbacks let the destructuring go on with
  // undefined values, and the lines for the distance rate and the included distance are then left
  // out. A value of 0 is falsy and leaves out its line too.
  const { distancePrice, currency: listed } = price.pricing ?? {};
  const { rate, included } = distancePrice?.rate ?? {};
  const unit = getDistanceUnitShort(distancePrice ?? {});
  // The currency inside `pricing` comes first. `||` also passes over an empty string, which `??`
  // would keep: '' with a `price.currency` of 'EUR' gives 'EUR'.
  const currency = (listed as string | undefined) || price.currency || '';
  // The setting picks gross or net, and a missing amount is written as 0.
  const amount = writePrice((showGrossPrice ? price.grossPrice : price.netPrice) ?? 0, currency);
  return (
    <View style={[styles.part, styles.prices]}>
      <Text color="text.600">{`${strings('Bookings.summary.bookingPrice')}: ${amount}`}</Text>
      <Text style={styles.bold}>{`${strings('Bookings.summary.total')}: ${amount}`}</Text>
      {rate ? (
        <Text>{stringsWithPrices('Bookings.summaryDistancePrice', currency, { price: rate }, { unit })}</Text>
      ) : null}
      {included ? (
        <Text color="text.600">{strings('Bookings.summaryIncludedDistance', { included, unit })}</Text>
      ) : null}
    </View>
  );
}

/**
 * Shared by the screen, the endpoint rows and the price block. `words` is read for its colour
 * value, which the date cards take as a prop.
 */
const stylesFn = createWithTheme(({ colors: { contextual }, metrics: { spacing } }) => ({
  content: { flexGrow: 1, gap: spacing.md, padding: spacing.md },
  image: { height: 120, aspectRatio: 16 / 9, alignSelf: 'center' },
  part: { paddingTop: spacing.md, borderTopWidth: 1, borderTopColor: contextual.background[200] },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  half: { flex: 1 },
  bold: { fontWeight: '700' },
  words: { color: contextual.text[950] },
  prices: { alignItems: 'flex-end', gap: spacing.xxs },
  buttons: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, padding: spacing.md },
  confirm: { flex: 1 },
}));
