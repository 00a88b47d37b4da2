import type { Phone } from '../phone';
import { type Button, forRiders, oneOf } from './button';

const HOUR = 3_600_000;
/** A station that lends mopeds, cars and vans. */
const STATION = 12;
const CAR = 5;

const wish = (pick: number) => {
  const start = Math.ceil(Date.now() / HOUR + 2 + pick) * HOUR;
  const at = (time: number) => new Date(time).toISOString();
  return { branchId: STATION, vehicleCategoryId: CAR, startTime: at(start), endTime: at(start + 2 * HOUR) };
};

const booked = ({ state }: Phone) =>
  state().bookings.getBookings.bookings.filter(({ startTime }) => Date.parse(startTime) > Date.now());

export const trips = {
  'look at my trips': forRiders(({ app }) => app().bookings.getBookings()),
  'book a car': forRiders(({ state, app }, pick) => {
    if (state().map.bookingVehicle.inProgress) return undefined;
    const { map, NavigationService: navigation } = app();
    return map.bookingVehicle({ ...wish(pick), rentalType: 'PERSONAL', additions: [], navigation });
  }),
  'change a trip': forRiders((phone, pick) => {
    const booking = oneOf(booked(phone), pick);
    if (!booking || phone.state().map.bookingVehicle.inProgress) return undefined;
    const { map, NavigationService: navigation } = phone.app();
    return map.editBooking({ bookingId: booking.id, params: { ...wish(pick), additions: [] }, navigation });
  }),
  'cancel a trip': forRiders((phone, pick) => {
    const booking = oneOf(booked(phone), pick);
    const isBusy = phone.state().bookings.cancelBooking.inProgressCancelBooking;
    return booking && !isBusy && phone.app().bookings.cancelBooking({ bookingId: booking.id });
  }),
  'pick up the booked vehicle': forRiders(({ state, app }) => {
    const { activeBooking, pickUp } = state().map;
    const { id, state: stage } = activeBooking.booking ?? {};
    if (!id || stage === 'DELIVERED' || pickUp.inProgress) return undefined;
    return app().map.pickUpVehicle({ bookingId: id });
  }),
} satisfies Record<string, Button>;
