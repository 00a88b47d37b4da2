/*
 * Shows the parts of the booking screens in two groups, each under the wrapper it is drawn with:
 * Legacy inside Operator, and Themed inside BookingTheme. Fixed branch and date values feed the
 * pick-up and return cards. PaymentInfo is placed under a small Redux store made for it, so no
 * other part of the page sees that store.
 */
import { configureStore } from '@reduxjs/toolkit';
import { type PropsWithChildren, useMemo } from 'react';
import { Provider } from 'react-redux';
import { BookingDateCard } from '#/bookings/parts/booking-date-card';
import { BookingDetailRow } from '#/bookings/parts/booking-detail-row';
import { DownloadInvoiceButton } from '#/bookings/parts/download-invoice-button';
import { LocationGuidelinesButton } from '#/bookings/parts/location-guidelines-button';
import { PickUpReturnInfoCard } from '#/bookings/parts/pick-up-return-info-card';
import { Spinner } from '#/components/legacy';
import { IconButton } from '#/components/themed';
import type { RootState } from '#/foundation/store';
import { PaymentInfo } from '#/legacy/payment-info';
import { AlertCard } from '#/payment/products/alert-card';
import { BookingTheme } from '../booking-theme';
import { Sample } from '../gallery';
import { Operator } from '../operator';

/**
 * The coordinates are longitude first, then latitude, as GeoJSON orders them. The tuple cast is
 * needed because a plain array literal would widen to number[].
 */
const branch = {
  timeZoneId: 'Europe/Vienna',
  position: { type: 'Point' as const, coordinates: [16.3, 48.2] as [number, number] },
  contactInfo: { address: { street: 'Upper Riverside Promenade at the Old Grain Market 128' } },
};
/**
 * An instant in UTC. In the branch's zone, one hour ahead in early March, it is 10:00 on 7 March
 * 2025.
 */
const date = '2025-03-07T09:00:00Z';

/**
 * Puts its children under a react-redux Provider whose state holds one card and nothing else.
 */
const Paying = ({ children }: PropsWithChildren) => {
  // The empty dependency list keeps one store for as long as the component is mounted; a store
  // made on each render would make the subscribers below start over.
  const store = useMemo(() => {
    const state = { payment: { creditCards: { cards: [{ brand: 'VISA', last4: '4242' }] } } };
    // The reducer ignores its arguments and returns the same object, so dispatched actions leave
    // the state as it is. The cast passes a state with only the payment branch as RootState, so a
    // child that reads another slice gets undefined without a type error.
    return configureStore({ reducer: () => state as unknown as RootState });
  }, []);
  return <Provider store={store}>{children}</Provider>;
};

/**
 * The two info cards cover both types: pick-up has a date and directions enabled, return has no
 * date and directions disabled.
 */
const Legacy = () => (
  <>
    <Sample name="when">
      <BookingDateCard icon="calendar" title="Start time" timeText="2025-03-07, 10:00" />
      <BookingDateCard icon="calendar" title="End time" timeText="2025-03-08, 18:30" />
      <BookingDateCard icon="calendar" title="Today" timeText="10:00" isBookingToday />
    </Sample>
    <Sample name="where" stacked>
      <PickUpReturnInfoCard type="pickUp" branch={branch} date={date} enableGetDirection />
      <PickUpReturnInfoCard type="return" branch={branch} enableGetDirection={false} />
    </Sample>
    <Sample name="more" stacked>
      <LocationGuidelinesButton locationGuidelines="Ring twice" />
      <DownloadInvoiceButton invoiceId={7} />
      <Spinner />
      <Paying>
        <PaymentInfo />
      </Paying>
    </Sample>
  </>
);

/**
 * The second detail row pairs a long address with a control at its end, which shows how the two
 * share the width. The last alert card omits severity and so shows the component's own default.
 */
const Themed = () => (
  <>
    <Sample name="details" stacked>
      <BookingDetailRow icon="calendar" label="Pick-up" value="7 March, 10:00" />
      <BookingDetailRow
        icon="map-pin"
        label="Station"
        value="Upper Riverside Promenade at the Old Grain Market 128"
        endNode={<IconButton icon="direction" accessibilityLabel="Directions" />}
      />
    </Sample>
    <Sample name="alert cards" stacked>
      <AlertCard severity="error" message="We couldn't load alternative times. Please try again." />
      <AlertCard severity="success" title="Booked" message="The car is yours at ten." closeable />
      <AlertCard severity="warning" message="The station closes at six." />
      <AlertCard message="All prices include taxes." />
    </Sample>
  </>
);

export default () => (
  <>
    <Operator>
      <Legacy />
    </Operator>
    <BookingTheme>
      <Themed />
    </BookingTheme>
  </>
);
