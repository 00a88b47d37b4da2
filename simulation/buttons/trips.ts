import type { BookingRequestDraft, CategoryOption } from '../../src/booking-request/draft';
import type { Wanted } from '../bundle';
import type { Phone } from '../phone';
import { type Button, forRiders, oneOf } from './button';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
/** A station that lends mopeds, cars and vans. */
const STATION = 12;
const CAR = 5;

/** The time of a wish. No two wishes have the same, so what is booked twice can be told by it. */
const timeOf = (phone: Phone, pick: number) => {
  const start = Math.ceil(Date.now() / HOUR + 2 + pick) * HOUR + phone.presses() * MINUTE;
  return { startTime: new Date(start), endTime: new Date(start + 2 * HOUR) };
};

const wish = (phone: Phone, pick: number) => {
  const { startTime, endTime } = timeOf(phone, pick);
  return {
    branchId: STATION,
    vehicleCategoryId: CAR,
    startTime: startTime.toISOString(),
    endTime: endTime.toISOString(),
  };
};

const booked = ({ state }: Phone) =>
  state().bookings.getBookings.bookings.filter(({ startTime }) => Date.parse(startTime) > Date.now());

/** The booking flow as far as its last screen. While it is open, "Confirm" stands for one booking or change. */
interface Flow {
  draft?: BookingRequestDraft;
  isRunning: boolean;
  session: number;
}
/** The open booking flow of each run of the app. */
const flows = new WeakMap<ReturnType<Phone['app']>, Flow>();

function flowOf({ app, state }: Phone) {
  const flow = flows.get(app());
  return flow?.session === state().credentials.session ? flow : undefined;
}

const vehicle = (id: number): CategoryOption => ({
  id,
  name: '',
  pricing: {},
  availableTimeSlots: [],
  requirements: [],
});

type Times = ReturnType<typeof timeOf>;

const newTrip = async (times: Times): Promise<BookingRequestDraft> => ({
  ...times,
  branchId: STATION,
  vehicleCategory: vehicle(CAR),
  rentalType: 'PERSONAL',
});

async function changedTrip(phone: Phone, times: Times, id: number): Promise<BookingRequestDraft> {
  const { bookingToInitial, BookingService, dispatch } = phone.app();
  const { requestBookingGet } = BookingService.endpoints;
  const booking = await dispatch(
    requestBookingGet.initiate(id, { subscribe: false, forceRefetch: true }),
  ).unwrap();
  return {
    ...bookingToInitial(booking, 'edit'),
    ...times,
    vehicleCategory: vehicle(booking.vehicleCategoryId ?? CAR),
    rentalType: 'PERSONAL',
  };
}

/** Presses "Confirm". Whoever got no answer may press again; whoever reads why not gives up. */
function confirm(
  phone: Phone,
  pick: number,
  begin: (times: Times) => Promise<BookingRequestDraft>,
): Wanted | undefined {
  const app = phone.app();
  // The times are taken before the press counts, as with all wishes.
  const times = timeOf(phone, pick);
  const { session } = phone.state().credentials;
  const flow = flowOf(phone) ?? { isRunning: false, session };
  if (flow.isRunning) return undefined;
  return async (dispatch) => {
    if (flow.isRunning) return;
    flow.isRunning = true;
    flows.set(app, flow);
    try {
      flow.draft ??= await begin(times);
      await app.sendBooking(flow.draft, false);
      dispatch(app.bookings.getBookings());
      flows.delete(app);
    } catch (error) {
      const status = Number((error as { status?: number | null }).status);
      if (!flow.draft || (status >= 400 && status < 500)) flows.delete(app);
    }
    flow.isRunning = false;
  };
}

export const trips = {
  'look at my trips': forRiders(({ app }) => app().bookings.getBookings()),
  'confirm a booking': forRiders((phone, pick) => confirm(phone, pick, newTrip)),
  'confirm a change of my booking': forRiders((phone, pick) => {
    const booking = oneOf(booked(phone), pick);
    return (
      booking && !flowOf(phone) && confirm(phone, pick, (times) => changedTrip(phone, times, booking.id))
    );
  }),
  'book a car': forRiders((phone, pick) => {
    if (phone.state().map.bookingVehicle.inProgress) return undefined;
    const { map, NavigationService: navigation } = phone.app();
    return map.bookingVehicle({ ...wish(phone, pick), rentalType: 'PERSONAL', additions: [], navigation });
  }),
  'change a trip': forRiders((phone, pick) => {
    const booking = oneOf(booked(phone), pick);
    if (!booking || phone.state().map.bookingVehicle.inProgress) return undefined;
    const { map, NavigationService: navigation } = phone.app();
    const params = { ...wish(phone, pick), additions: [] };
    return map.editBooking({ bookingId: booking.id, params, navigation });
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
