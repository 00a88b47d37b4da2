/*
 * Keeps each tenant's station bookings and serves the calls that search lists, make, change,
 * cancel, price and pick them up. A form passes through readForm and the checks before anything is
 * stored, so a refusal leaves the list as it was. Availability isn't stored: it is worked out from
 * the bookings in a blocking state and the number of vehicles the station lends. Time-driven
 * changes happen in settleBookings, which also frees vehicles that no longer wait. Levers and the
 * control route act for the station and for other riders, on the same booking objects.
 */
import { DateTime } from 'luxon';
import type {
  Booking,
  BookingState,
  Branch,
  RentalType,
  Vehicle,
  VehicleCategory,
} from '../../src/foundation/records';
import { DAY, HOUR, iso, MINUTE, SECOND } from '../engine/clock';
import {
  bodyOf,
  type Call,
  done,
  notFound,
  refuse,
  reply,
  replyPage,
  riderOf,
  type Subsystem,
  type Told,
  tenantOf,
} from '../engine/http';
import { kept } from '../engine/kept';
import type { Lever } from '../engine/levers';
import { categoriesOf, pricesOf } from '../fleet/categories';
import { busyVehicles, detailsOf, vehiclesOf } from '../fleet/vehicles';
import { credit } from '../money/ledger';
import { money, netOf, priceOf } from '../money/prices';
import { checkBusiness } from '../riders/groups';
import { checkRequirements } from '../riders/requirements';
import type { Rider } from '../riders/riders';
import { type Ride, reserve, start, tell as tellRide } from '../rides/rides';
import type { Tenant } from '../tenants/tenant';
import { branchesOf, findBranch } from '../town/branches';
import { kilometersBetween } from '../town/ground';
import { checkAdditions, priceOfAdditions } from './additions';
import { freeStretches, isFree, type Stretch, timeAt } from './calendar';

/**
 * Extends Stretch, so a booking can be handed to the calendar functions as it is. The object is
 * changed in place and stays the same one for life, which the cost agreed at pick-up relies on.
 */
interface HeldBooking extends Stretch {
  id: number;
  /** Null for a booking of somebody unknown, which only takes the vehicle. */
  rider: Rider | null;
  state: BookingState;
  branchId: number;
  endBranchId: number | null;
  categoryId: number;
  additions: string[];
  reason: string | null;
  rentalType: RentalType;
  userGroupCode: string | null;
  createdAt: number;
  /** The vehicle that waits at the station for the rider. */
  vehicle?: Vehicle;
  /**
   * Set at pick-up and kept after the ride has ended, since tell takes the invoice id from it.
   */
  ride?: Ride;
}

/** How many vehicles of a category a station lends. */
const fleets: Record<number, Record<number, number>> = {
  11: { 5: 2, 6: 1, 2: 2 },
  12: { 5: 3, 6: 2, 2: 3, 8: 1 },
  13: { 2: 2, 4: 4 },
  14: { 5: 1, 4: 3 },
  15: { 5: 1 },
  16: { 5: 2 },
  17: { 4: 2 },
};
/**
 * Lends one car, but it is booked out for 90 days from the first use and the station takes back no
 * vehicle from elsewhere.
 */
const FULL_STATION = 15;
const BUSY_STATION = 14;

/**
 * An unknown station gives an empty fleet, so callers read a missing category as zero vehicles.
 */
export const fleetOf = (branchId: number) => fleets[branchId] ?? {};

/** Whether riders may ask the station for a booking although nothing is free. */
export const takesRequests = (branchId: number) => branchId !== 13;

/**
 * Whether the station takes a vehicle of the category back: its kind must be lent there, and there must be
 * room.
 */
export const takesBack = (branchId: number, categoryId: number) =>
  branchId !== FULL_STATION && categoryId in fleetOf(branchId);

/**
 * Callers push to what this returns and read it again later, so they count on getting the same
 * object for a tenant each time.
 */
const bookOf = kept((tenant: Tenant): { bookings: HeldBooking[]; nextId: number } => {
  const now = minuteOf(tenant.clock.now());
  const today = DateTime.fromMillis(now, { zone: 'Europe/Vienna' }).startOf('day');
  const at = (days: number, hour: number) => today.plus({ days }).set({ hour }).toMillis();
  // Makes one booking for each vehicle the station lends, so that nothing is left in that time. At
  // station 14 that is four bookings a call: one of category 5 and three of category 4.
  const taken = (branchId: number, start: number, end: number): HeldBooking[] =>
    Object.entries(fleetOf(branchId)).flatMap(([categoryId, count]) =>
      Array.from({ length: count }, () => ({
        ...emptyWish,
        categoryId: Number(categoryId),
        id: ++lastId,
        rider: null,
        state: 'APPROVED',
        branchId,
        start,
        end,
        createdAt: now,
      })),
    );
  // Must be set before the calls to taken below. The two stations use up ids 1 to 9, well under
  // the 5001 where later bookings start.
  let lastId = 0;
  return {
    bookings: [
      ...taken(FULL_STATION, now - DAY, now + 90 * DAY),
      // These leave a day with two windows, one that ends early, and one without any.
      ...taken(BUSY_STATION, at(2, 10), at(2, 14)),
      ...taken(BUSY_STATION, at(3, 17), at(5, 0)),
    ],
    nextId: 5001,
  };
});

/**
 * Cuts a time to whole minutes, as riders choose them: a booking that didn't begin and end on one could not
 * be extended.
 */
const minuteOf = (time: number) => Math.floor(time / MINUTE) * MINUTE;

/**
 * Stands in for a form where no rider chose anything. Spreading it copies the reference to the
 * additions list, so replace that list on a booking rather than pushing to it.
 */
const emptyWish = {
  endBranchId: null,
  categoryId: 5,
  additions: [],
  reason: null,
  rentalType: 'PERSONAL' as const,
  userGroupCode: null,
};

/**
 * The states in which a booking takes up one vehicle of its category. A request counts as well
 * while it waits for an answer. The same list decides what can still be changed, cancelled or
 * expire, so a new state here affects all of these.
 */
const blocking: BookingState[] = ['BOOKED', 'APPROVED', 'DELIVERED', 'PENDING'];
const PICK_UP_EARLY = 15 * MINUTE;
/**
 * How long after its beginning a booking can still be made: the quarter of an hour that is running counts.
 */
const LATE_START = 15 * MINUTE;
/**
 * How long before the start a booking can still be changed; from then on the station prepares the vehicle.
 */
const NOTICE = HOUR;
/**
 * A positive amount as riders are told it; the cancel route books it with a minus sign.
 */
const CANCELLATION_FEE = 5;
/**
 * Cancelling costs nothing until exactly 24 hours before the start: for Saturday 10:00, up to
 * Friday 10:00.
 */
const freeUntil = ({ start: begin }: Stretch) => begin - DAY;

/**
 * Readonly keeps callers from adding or removing entries here; the bookings themselves can still
 * be changed.
 */
const bookingsOf = (tenant: Tenant): readonly HeldBooking[] => bookOf(tenant).bookings;

/**
 * Brings bookings up to date: they are confirmed after a moment, over with their ride, and expired when
 * nobody came.
 */
function settleBookings(tenant: Tenant) {
  const now = tenant.clock.now();
  for (const booking of bookingsOf(tenant)) {
    if (booking.state === 'BOOKED' && now - booking.createdAt > 5 * SECOND) booking.state = 'APPROVED';
    // A ride decides before the clock does: while it is active or reserved, the booking doesn't
    // expire even after its planned end.
    if (booking.ride && !['ACTIVE', 'RESERVATION'].includes(booking.ride.state)) booking.state = 'SUCCESSFUL';
    else if (blocking.includes(booking.state) && !booking.ride && booking.end <= now)
      booking.state = 'EXPIRED';
    // Runs after the state changes above, so a booking that has just expired gives up its vehicle
    // in the same pass. It also covers cancelling, which merely sets the state. With a ride, the
    // busy mark is left as it is.
    if (booking.vehicle && booking.state !== 'DELIVERED') {
      if (!booking.ride) busyVehicles(tenant).delete(booking.vehicle.id);
      booking.vehicle = undefined;
    }
  }
}

export const bookingsBy = (rider: Rider) =>
  bookingsOf(rider.tenant).filter((booking) => booking.rider === rider);

/**
 * Searches the rider's own bookings, so somebody else's id gets the same answer as one that
 * doesn't exist.
 */
const findBooking = (rider: Rider, id: unknown): HeldBooking =>
  bookingsBy(rider).find((booking) => booking.id === Number(id)) ?? notFound('This booking');

/**
 * Each result takes one vehicle for its time, and several may overlap. A booking that is being
 * changed or extended passes its own id as except, as it would otherwise stand in its own way.
 */
export function takenAt(tenant: Tenant, branchId: number, categoryId: number, except?: number): Stretch[] {
  return bookingsOf(tenant).filter(
    (booking) =>
      booking.branchId === branchId &&
      booking.categoryId === categoryId &&
      booking.id !== except &&
      blocking.includes(booking.state),
  );
}

/**
 * Amounts have been through money and are no longer cents; callers that need cents multiply by 100
 * again.
 */
interface BookingPrice {
  grossPrice: number;
  netPrice: number;
  currency: string;
  pricing: Record<string, unknown>;
}

/**
 * Price of a booking. A quarter of an hour costs what ten minutes on demand do; the second day is half the
 * price.
 */
export function bookingPrice(
  tenant: Tenant,
  categoryId: number,
  { start, end }: Stretch,
  extras = 0,
): BookingPrice {
  const [, minute, kilometer] = pricesOf(categoryId);
  // Begun quarters count in full and at least one is charged: 16 minutes make two quarters, 3
  // hours make 12.
  const quarters = Math.max(1, Math.ceil((end - start) / (15 * MINUTE)));
  // 96 quarters are 24 hours, and whatever lies beyond them counts half. For 36 hours, 144
  // quarters become 96 + 48 / 2 = 120, times ten minutes each. Extras are added in cents and not
  // halved.
  const cents = (Math.min(quarters, 96) + Math.max(0, quarters - 96) / 2) * minute * 10 + extras;
  const { currency } = tenant;
  const distancePrice = {
    unit: 'KILOMETERS',
    rate: { rate: money(kilometer), included: kilometer ? 100 : 0 },
  };
  const timePrice = { timeTotalGross: money(cents), timeTotalNet: money(netOf(cents)) };
  const pricing = { currency, timePrice, ...(kilometer ? { distancePrice } : {}) };
  return { grossPrice: money(cents), netPrice: money(netOf(cents)), currency, pricing };
}

export function tell(tenant: Tenant, booking: HeldBooking): Told<Booking> {
  const station = findBranch(tenant, booking.branchId);
  const endStation = findBranch(tenant, booking.endBranchId ?? booking.branchId);
  // Worked out anew for every answer, so a changed end or changed additions show up at once.
  const price = bookingPrice(
    tenant,
    booking.categoryId,
    booking,
    priceOfAdditions(tenant, booking.additions),
  );
  const isOpen = ['APPROVED', 'PENDING'].includes(booking.state) && !booking.ride;
  const { ride } = booking;
  // The ride's vehicle comes first, because a booking picked up without an earlier delivery has no
  // vehicle of its own.
  const vehicle = ride?.vehicle ?? booking.vehicle;
  return {
    id: booking.id,
    state: booking.state,
    startTime: iso(booking.start),
    endTime: iso(booking.end),
    branchId: station.id,
    branch: station,
    endBranchId: endStation.id,
    endBranch: endStation,
    vehicleCategoryId: booking.categoryId,
    vehicle: vehicle ? detailsOf(tenant, vehicle) : null,
    rental: ride ? tellRide(ride) : null,
    additions: booking.additions,
    reason: booking.reason,
    rentalType: booking.rentalType,
    userGroupCode: booking.userGroupCode,
    group: booking.userGroupCode ? { code: booking.userGroupCode } : null,
    editableUntil: isOpen ? iso(booking.start - NOTICE) : null,
    extendableUntil: ['APPROVED', 'DELIVERED'].includes(booking.state)
      ? iso(extendableUntil(tenant, booking))
      : null,
    cancellationInformation: { freeUntil: iso(freeUntil(booking)), estimatedFee: CANCELLATION_FEE },
    price: { grossPrice: price.grossPrice, netPrice: price.netPrice, currency: price.currency },
    estimatedPrice: priceOf(price.grossPrice * 100),
    pricing: price.pricing,
    invoiceId: booking.state === 'SUCCESSFUL' && ride ? ride.id : null,
  };
}

/** The latest end to which a booking can be extended: the next booking of the same vehicle. */
export function extendableUntil(
  tenant: Tenant,
  { id, branchId, categoryId, start, end }: HeldBooking,
): number {
  // Leaves out the booking itself, or with a single vehicle its own time would never be free.
  const taken = takenAt(tenant, branchId, categoryId, id);
  const within = { start, end: end + 14 * DAY };
  const free = freeStretches(taken, fleetOf(branchId)[categoryId] ?? 0, within);
  // The stretch must cover the whole booking, since a gap that opens later is of no use to this
  // rider. With two cars, a booking from 10:00 to 12:00 and two others from 18:00, the answer is
  // 18:00. If no stretch fits, the present end comes back, which means no extension.
  return free.find((stretch) => stretch.start <= start && stretch.end >= end)?.end ?? end;
}

/**
 * Serves both new bookings and changes, so everything is optional. Either of bookingRequest and
 * requestBooking turns the form into a request.
 */
interface BookingForm {
  branchId?: number | string;
  endBranchId?: number | string | null;
  startTime?: string;
  endTime?: string;
  vehicleCategoryId?: number | string;
  additions?: string[];
  reason?: string | null;
  rentalType?: RentalType;
  userGroupCode?: string | null;
  bookingRequest?: boolean;
  requestBooking?: boolean;
  /** The booking of the same trip, beside which this vehicle is taken for a friend. */
  linkedBookingId?: number;
}

const findCategory = (tenant: Tenant, id: number): VehicleCategory =>
  categoriesOf(tenant).find((category) => category.id === id) ?? notFound('This kind of vehicle');

/**
 * Turns a form into the stored fields, filling gaps from the held booking when there is one. Null
 * counts as not given, so a change can't reset a field to null, while an empty list of additions
 * does replace the old one. The result has no id, rider, state or ride, which lets the change
 * route assign it onto a booking without touching those.
 */
function readForm(tenant: Tenant, form: BookingForm, held?: HeldBooking) {
  const station: Branch = findBranch(tenant, form.branchId ?? held?.branchId);
  const category = findCategory(tenant, Number(form.vehicleCategoryId ?? held?.categoryId));
  // Texts are read with the station in hand, which is why the station is looked up first. A form
  // that moves the booking to another station but sends no times keeps the same instants.
  const begin = form.startTime ? timeAt(station, form.startTime) : held?.start;
  const end = form.endTime ? timeAt(station, form.endTime) : held?.end;
  if (!begin || !end || end <= begin) {
    return refuse(400, 'B400', 'Please choose when you want to ride.');
  }
  return {
    branchId: station.id,
    endBranchId: form.endBranchId ? findBranch(tenant, form.endBranchId).id : (held?.endBranchId ?? null),
    categoryId: category.id,
    start: begin,
    end,
    additions: form.additions ?? held?.additions ?? [],
    reason: form.reason ?? held?.reason ?? null,
    rentalType: form.rentalType ?? held?.rentalType ?? ('PERSONAL' as const),
    userGroupCode: form.userGroupCode ?? held?.userGroupCode ?? null,
  };
}

/** Refuses changes that come too late: close to the start and during the ride only the end can still move. */
function checkChange(held: HeldBooking, changed: ReturnType<typeof readForm>, now: number) {
  // Looks at the new end, so a booking can't be changed to one that is already over.
  const isOver = !blocking.includes(held.state) || changed.end <= now;
  const isOnlyLonger =
    changed.start === held.start &&
    changed.branchId === held.branchId &&
    changed.categoryId === held.categoryId;
  // For a start at 10:00, any change passes until 09:00 exactly; after that, the start, station
  // and category must stay as they are.
  const isLate = held.ride || now > held.start - NOTICE;
  if (isOver || (isLate && !isOnlyLonger)) refuse(409, 'B414', "This booking can't be changed any more.");
}

function checkReturn({ branchId, endBranchId, categoryId }: ReturnType<typeof readForm>) {
  // Bringing the vehicle back to where it was fetched needs no check, even at the full station.
  // From station 12, a car may go to 16, which lends cars, but not to 15.
  if (endBranchId && endBranchId !== branchId && !takesBack(endBranchId, categoryId)) {
    refuse(409, 'B415', "This vehicle can't be returned there. Please choose another station.");
  }
}

function checkFree(tenant: Tenant, wanted: ReturnType<typeof readForm>, except?: number) {
  const taken = takenAt(tenant, wanted.branchId, wanted.categoryId, except);
  // A category the station doesn't lend counts as zero vehicles.
  if (!isFree(taken, fleetOf(wanted.branchId)[wanted.categoryId] ?? 0, wanted)) {
    refuse(409, 'B409', 'Somebody else was faster. Please choose another time or vehicle.');
  }
}

/**
 * Doesn't look at whether the start has passed; the route does that. This is what lets
 * demoBookings make old bookings.
 */
export function book(rider: Rider, form: BookingForm): HeldBooking {
  const { tenant } = rider;
  const wanted = readForm(tenant, form);
  const isRequest = !!(form.bookingRequest || form.requestBooking);
  checkReturn(wanted);
  if (!isRequest) checkFree(tenant, wanted);
  else if (!takesRequests(wanted.branchId)) {
    refuse(409, 'B416', 'This station takes no requests. Please choose another time.');
  }
  // Taken after the checks, so a refused form uses up no number.
  const id = bookOf(tenant).nextId++;
  const state = isRequest ? 'PENDING' : 'BOOKED';
  const booking: HeldBooking = { ...wanted, id, rider, state, createdAt: tenant.clock.now() };
  bookOf(tenant).bookings.push(booking);
  return booking;
}

/** Bookings for riders who have been here before: one in each state that a list shows. */
export function demoBookings(rider: Rider) {
  const { clock } = rider.tenant;
  const quarter = 15 * MINUTE;
  // Rounds up to the next quarter of an hour, so 10:01 becomes 10:15.
  const begin = Math.ceil(clock.now() / quarter) * quarter;
  const at = (days: number, hours: number) => iso(begin + days * DAY + hours * HOUR);
  const add = (days: number, state: BookingState, more: BookingForm = {}) => {
    const times = { startTime: at(days, 0), endTime: at(days, 3) };
    // Goes through the ordinary checks, so a demo booking is refused like any other if its station
    // has no vehicle left.
    const booking = book(rider, { branchId: 12, vehicleCategoryId: 5, ...times, ...more });
    booking.state = state;
  };
  // These are over and no longer in the way of anybody.
  for (let day = 12; day > 1; day--) add(-day, day % 4 === 0 ? 'EXPIRED' : 'CANCELED');
  add(3, 'APPROVED', { additions: ['INSURANCE'] });
  add(5, 'PENDING', { branchId: 11, bookingRequest: true });
  add(8, 'APPROVED', { branchId: 16, endBranchId: 12 });
}

/** Makes a booking that begins in five minutes. Several have the same time, as for a group. */
export function bookingToPickUp(rider: Rider, vehicleCategoryId = 5, count = 1) {
  // Five minutes ahead lies within the quarter of an hour for early pick-up, so the booking is due
  // at once.
  const begin = minuteOf(rider.tenant.clock.now()) + 5 * MINUTE;
  const times = { startTime: iso(begin), endTime: iso(begin + 4 * HOUR) };
  for (let one = 0; one < count; one++) {
    // Setting the state skips the wait for confirmation. Station 12 lends three cars, so with the
    // default category a count above three is refused partway, after the earlier ones have been
    // stored.
    book(rider, { branchId: 12, vehicleCategoryId, ...times }).state = 'APPROVED';
  }
}

/**
 * Whether the booking can be picked up: its time has come, or nearly, and nobody has fetched the vehicle yet.
 */
function isDue({ state, ride, start: begin, end }: HeldBooking, now: number): boolean {
  // A booking from 10:00 to 12:00 is due from 09:45 up to, but not including, 12:00. One that is
  // still BOOKED isn't due until it is confirmed.
  return (
    !ride && (state === 'APPROVED' || state === 'DELIVERED') && begin - PICK_UP_EARLY <= now && now < end
  );
}

/**
 * If several are due, the one that begins first wins; for equal starts, the one made first.
 */
const activeBooking = (rider: Rider): HeldBooking | undefined =>
  bookingsBy(rider)
    .filter((booking) => isDue(booking, rider.tenant.clock.now()))
    .toSorted((one, other) => one.start - other.start)[0];

/** Brings a vehicle of the booked kind from nearby to the station. */
function vehicleFor(tenant: Tenant, { branchId, categoryId }: HeldBooking) {
  const station = findBranch(tenant, branchId);
  const place = station.position?.coordinates;
  // Without a position for the station all distances are 0, and the stable sort leaves the first
  // match in front.
  const distance = (position: { coordinates: [number, number] }) =>
    place ? kilometersBetween(place, position.coordinates) : 0;
  const [vehicle] = vehiclesOf(tenant)
    .filter(({ id, categoryId: kind }) => kind === categoryId && !busyVehicles(tenant).has(id))
    .toSorted((one, other) => distance(one.position) - distance(other.position));
  if (!vehicle) return refuse(409, 'B410', 'Your vehicle is not back yet. Please call us.');
  if (station.position) vehicle.position = station.position;
  return vehicle;
}

/** Has the booked vehicle wait for its rider. Nobody else can take it any more. */
function deliver(tenant: Tenant, booking: HeldBooking) {
  // A second delivery keeps the vehicle that already waits instead of fetching another.
  booking.vehicle ??= vehicleFor(tenant, booking);
  busyVehicles(tenant).add(booking.vehicle.id);
  booking.state = 'DELIVERED';
}

function pickUp(booking: HeldBooking, rider: Rider) {
  if (!isDue(booking, rider.tenant.clock.now())) {
    refuse(409, 'B411', 'You can pick up your vehicle a quarter of an hour before your booking begins.');
  }
  const { userGroupCode, additions, id: bookingId } = booking;
  // The cost follows the booking's end: a rider who keeps the vehicle longer pays for that, too.
  const agreedCost = () => {
    const extras = priceOfAdditions(rider.tenant, booking.additions);
    // Back to whole cents. The rounding matters because a product like 4.35 * 100 comes out just
    // below 435.
    return Math.round(100 * bookingPrice(rider.tenant, booking.categoryId, booking, extras).grossPrice);
  };
  const wish = { type: 'STATION' as const, userGroupCode, additions, bookingId, agreedCost };
  const vehicle = booking.vehicle ?? vehicleFor(rider.tenant, booking);
  const busy = busyVehicles(rider.tenant);
  // A delivered vehicle is marked as busy for everybody, so the mark is lifted for the moment in
  // which its own rider reserves it.
  busy.delete(vehicle.id);
  try {
    booking.ride = reserve(rider, vehicle, wish);
  } finally {
    // Runs even if the reservation is refused. The booking then has no ride yet, its vehicle still
    // waits, and the rider can try again.
    if (booking.vehicle) busy.add(vehicle.id);
  }
  start(booking.ride, null);
  // Also for a vehicle that was never brought beforehand. From here settleBookings waits for the
  // ride to end.
  booking.state = 'DELIVERED';
}

/** Books whatever is free at a station within the next fortnight, for people whom nobody here knows. */
function takeEverything(tenant: Tenant, branchId: number) {
  const book = bookOf(tenant);
  const now = minuteOf(tenant.clock.now());
  const within = { start: now, end: now + 14 * DAY };
  for (const [id, count] of Object.entries(fleetOf(branchId))) {
    const categoryId = Number(id);
    const free = () => freeStretches(takenAt(tenant, branchId, categoryId), count, within);
    // Each round books one vehicle for every stretch that still has one, so three idle vehicles
    // take three rounds. The loop ends because the new bookings are APPROVED and so count as
    // taken; with a state outside blocking it would run forever.
    for (let stretches = free(); stretches.length; stretches = free()) {
      for (const stretch of stretches) {
        const taken = { ...emptyWish, ...stretch, branchId, categoryId, rider: null, createdAt: now };
        book.bookings.push({ ...taken, id: book.nextId++, state: 'APPROVED' });
      }
    }
  }
}

const stationLever = (tenant: Tenant, { id, name }: Branch): Lever => {
  const count = bookingsOf(tenant).filter(
    ({ branchId, state }) => branchId === id && blocking.includes(state),
  );
  return {
    name,
    now: `${count.length} bookings`,
    moves: {
      'Others book everything': () => takeEverything(tenant, id),
      'Others cancel': () => {
        const book = bookOf(tenant);
        // Riders' own bookings stay, and so do those at other stations. This puts a new list in
        // place, so a list fetched earlier no longer shows the current bookings.
        book.bookings = book.bookings.filter(({ rider, branchId }) => rider || branchId !== id);
      },
    },
  };
};

/**
 * The id in the name tells apart several requests by the same rider.
 */
const requestLever = (booking: HeldBooking): Lever => ({
  name: `${booking.rider?.customer.email} ${booking.id}`,
  now: 'waits for an answer',
  moves: {
    Approve: () => {
      booking.state = 'APPROVED';
    },
    Decline: () => {
      booking.state = 'DECLINED';
    },
  },
});

const deliveryLever = (tenant: Tenant, booking: HeldBooking): Lever => ({
  name: `${booking.rider?.customer.email} ${booking.id}`,
  now: 'begins soon',
  moves: { 'Bring the vehicle': () => deliver(tenant, booking) },
});

export const bookings: Subsystem = {
  settle: settleBookings,
  // Built from the present state on each call, so a request disappears once it is answered, and a
  // booking once its vehicle is brought.
  levers: (tenant) => ({
    'Bookable stations': bookableStations(tenant).map((station) => stationLever(tenant, station)),
    'Booking requests': bookingsOf(tenant)
      .filter(({ state }) => state === 'PENDING')
      .map(requestLever),
    'Booked vehicles': bookingsOf(tenant)
      .filter((booking) => booking.state === 'APPROVED' && isDue(booking, tenant.clock.now()))
      .map((booking) => deliveryLever(tenant, booking)),
  }),
  front(routes) {
    const list = (c: Call) => {
      const rider = riderOf(c);
      const { active, view, page } = c.req.query();
      const mine = bookingsBy(rider);
      const tellAll = (found: HeldBooking[]) => found.map((booking) => tell(c.var.tenant, booking));
      // The parameter's presence is enough, whatever its value. With nothing due, the answer is a
      // 200 with an empty body, not an error.
      if (active !== undefined) {
        const booking = activeBooking(rider);
        return booking ? reply(c, tell(c.var.tenant, booking)) : c.body(null, 200);
      }
      if (page !== undefined) {
        // Without any state in the query, the page is empty. Bookings are listed with the last one
        // made first.
        const states = c.req.queries('state') ?? [];
        return replyPage(c, tellAll(mine.filter(({ state }) => states.includes(state)).toReversed()), 10);
      }
      if (view === 'ACTIVE') return reply(c, tellAll(mine.filter(({ ride }) => ride?.state === 'ACTIVE')));
      // Declined requests stay in this list so that riders see the answer. Cancelled, expired and
      // successful bookings are reached through the paged list.
      const upcoming = mine.filter(({ state, ride }) => !ride && [...blocking, 'DECLINED'].includes(state));
      return reply(c, tellAll(upcoming));
    };
    // The app writes some of these calls with a slash before the question mark.
    routes.get('/bookings', list);
    routes.get('/bookings/', list);

    routes.post('/bookings', async (c) => {
      const rider = riderOf(c);
      const form = await bodyOf<BookingForm>(c);
      // Read here for the checks below; book reads the same form again.
      const { start: begin, categoryId } = readForm(c.var.tenant, form);
      // A start at 10:00 can be booked until 10:15.
      if (begin < c.var.tenant.clock.now() - LATE_START) refuse(400, 'B401', 'Please choose a time to come.');
      checkRequirements(rider, categoryId);
      checkBusiness(rider, form.userGroupCode, form.rentalType);
      checkAdditions(c.var.tenant, form.additions, categoryId);
      // Only makes sure that the linked booking exists and is the rider's own; the link isn't
      // stored.
      if (form.linkedBookingId) findBooking(rider, form.linkedBookingId);
      return reply(c, tell(c.var.tenant, book(rider, form)));
    });

    routes.get('/bookings/:id{[0-9]+}', (c) =>
      reply(c, tell(c.var.tenant, findBooking(riderOf(c), c.req.param('id')))),
    );

    routes.patch('/bookings/:id{[0-9]+}', async (c) => {
      const booking = findBooking(riderOf(c), c.req.param('id'));
      const changed = readForm(c.var.tenant, await bodyOf<BookingForm>(c), booking);
      checkChange(booking, changed, c.var.tenant.clock.now());
      checkReturn(changed);
      // Only new additions are checked: what came with the booking stays with it.
      const added = changed.additions.filter((code) => !booking.additions.includes(code));
      checkAdditions(c.var.tenant, added, changed.categoryId);
      // Leaves out this booking's own place. A pending request isn't checked, as it may ask for
      // times when nothing is free.
      if (booking.state !== 'PENDING') checkFree(c.var.tenant, changed, booking.id);
      // Comes after all checks, so a refused change alters nothing. It assigns onto the stored
      // object instead of replacing it, which keeps its id, state, vehicle and ride.
      return reply(c, tell(c.var.tenant, Object.assign(booking, changed)));
    });

    routes.delete('/bookings/:id{[0-9]+}', (c) => {
      const booking = findBooking(riderOf(c), c.req.param('id'));
      if (booking.ride || !blocking.includes(booking.state)) {
        refuse(409, 'B412', "This booking can't be cancelled any more.");
      }
      // Withdrawing a request that is still pending costs nothing, however late.
      if (booking.state !== 'PENDING' && c.var.tenant.clock.now() > freeUntil(booking)) {
        credit(riderOf(c), 'BOOKING_CANCELLATION', -CANCELLATION_FEE);
      }
      booking.state = 'CANCELED';
      return done(c);
    });

    routes.post('/bookings/:id{[0-9]+}', (c) => {
      const rider = riderOf(c);
      const booking = findBooking(rider, c.req.param('id'));
      pickUp(booking, rider);
      return reply(c, tell(c.var.tenant, booking));
    });

    routes.post('/bookings/:id{[0-9]+}/check-in', (c) => {
      const booking = findBooking(riderOf(c), c.req.param('id'));
      // Narrower than isDue alone, which also accepts DELIVERED: a vehicle that already waits
      // can't be checked in again.
      if (booking.state !== 'APPROVED' || !isDue(booking, c.var.tenant.clock.now())) {
        refuse(409, 'B413', 'This booking is not ready yet.');
      }
      deliver(c.var.tenant, booking);
      return reply(c, tell(c.var.tenant, booking));
    });

    routes.get('/bookings/:id{[0-9]+}/extendable', (c) => {
      const booking = findBooking(riderOf(c), c.req.param('id'));
      const until = extendableUntil(c.var.tenant, booking);
      // If nothing later is free, until equals the present end, so extendable is false.
      return reply(c, { extendable: until > booking.end, extendableUpToTime: iso(until) });
    });

    routes.get('/bookings/:id{[0-9]+}/estimate-extension', (c) => {
      const booking = findBooking(riderOf(c), c.req.param('id'));
      const end = timeAt(findBranch(c.var.tenant, booking.branchId), c.req.query('endTime'));
      const extras = priceOfAdditions(c.var.tenant, booking.additions);
      // Prices the whole booking up to the new end, not just the added time, and changes nothing.
      const price = bookingPrice(c.var.tenant, booking.categoryId, { start: booking.start, end }, extras);
      return reply(c, { ...price, additions: booking.additions.map((code) => ({ code })) });
    });
  },

  control(routes) {
    // The body's {state} says what the operator decides about a request, or does to a booking.
    routes.patch('/tenants/:tenant/bookings/:id', async (c) => {
      const tenant = tenantOf(c);
      const id = Number(c.req.param('id'));
      const booking = bookingsOf(tenant).find((one) => one.id === id) ?? notFound('This booking');
      const { state } = await bodyOf<{ state?: BookingState }>(c);
      // Delivery needs a vehicle as well as the state. Other states are set directly, without the
      // riders' checks, and a body without one just returns the booking.
      if (state === 'DELIVERED') deliver(tenant, booking);
      else if (state) booking.state = state;
      return reply(c, tell(tenant, booking));
    });
  },
};

/**
 * Branches without any types are left out.
 */
export const bookableStations = (tenant: Tenant) =>
  branchesOf(tenant).filter(({ types }) => types?.includes('STATION_BASED'));
