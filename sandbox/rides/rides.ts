/*
 * Runs a rental from hold to closed ride and prices it in cents. `reserve` puts a ride into the
 * tenant's book and marks its vehicle busy, `start` turns the hold into a drive, `park` and
 * `drive` pause and resume it, and `cancel`, `end` and `settleRides` finish through `close`, which
 * frees the vehicle. Rides and vehicles are changed in place, so the order of steps matters. No
 * timer runs here: a hold lapses when `settleRides` is called. `tell` works out the price afresh,
 * so a running ride shows its cost so far.
 */
import type {
  LngLat,
  PricingOption,
  Rental,
  RentalState,
  RentalType,
  Vehicle,
} from '../../src/foundation/records';
import { rideAdditionsPrice } from '../bookings/additions';
import { DAY, iso, MINUTE, SECOND } from '../engine/clock';
import { notFound, refuse, type Told } from '../engine/http';
import { kept } from '../engine/kept';
import { categoriesOf } from '../fleet/categories';
import { busyVehicles, DOCKABLE, DOCKING_STATIONS, detailsOf } from '../fleet/vehicles';
import { checkCharge } from '../money/charges';
import { payByCredit } from '../money/ledger';
import {
  extensionPrices,
  money,
  netOf,
  olderPriceOf,
  priceOf,
  pricingOptionsOf,
  rateOf,
} from '../money/prices';
import { giveReward, rideOnPass } from '../money/vouchers';
import type { Rider } from '../riders/riders';
import type { Tenant } from '../tenants/tenant';
import { ground, kilometersBetween, nearest, point, streetAt } from '../town/ground';
import { rewardAt } from '../town/promotions';

/** A hold or a ride as the operator keeps it; `tell` makes the record that the app reads. */
export interface Ride {
  id: number;
  rider: Rider;
  vehicle: Vehicle;
  /**
   * Goes from RESERVATION to ACTIVE and then to ENDED or ENDED_NO_MOVEMENT; a hold that doesn't
   * become a ride goes to CANCELLED or EXPIRED.
   */
  state: RentalState;
  type: RentalType | 'STATION';
  userGroupCode: string | null;
  bookingId: number | null;
  /** Price in cents of a vehicle that was booked ahead, its additions included. */
  agreedCost: (() => number) | null;
  additions: string[];
  option: PricingOption | undefined;
  /**
   * When the hold began, not the drive; `driveStart` is what the price is counted from.
   */
  startTime: number;
  /** When the hold runs out, or when the ride ended. */
  endTime: number | null;
  driveStart: number | null;
  parkedSince: number | null;
  /**
   * Milliseconds of finished pauses. A pause still going on is found through `parkedSince`, so a
   * reader needs the function `parkedTime` for the whole.
   */
  parkedTime: number;
  kilometers: number;
  startPlace: LngLat;
  /** Where the ride ended; others may have ridden the vehicle on since. */
  endPlace: LngLat | null;
  /** Whether the phone is on board, so that the vehicle goes where the phone goes. */
  followsPhone: boolean;
  /** What a longer hold has cost, in cents. */
  reservationCost: number;
  surcharges: number;
  /** What the rider's ride pass has paid, in cents. */
  paidByPass: { name: string; cents: number } | null;
  returnStationId: number | null;
  reservedReturnStationId: number | null;
  feedback?: unknown;
  cleanliness?: unknown;
  files: unknown[];
}

interface Book {
  rides: Ride[];
  nextId: number;
  /** Free holding time that a rider has used up, by rider and vehicle. */
  heldBefore: Map<string, { time: number; at: number }>;
}

/**
 * The functions below push into this book and count up its `nextId` directly, so they rely on
 * getting the same book for a tenant each time.
 */
const bookOf = kept((_tenant: Tenant): Book => ({ rides: [], nextId: 90_001, heldBefore: new Map() }));

export const isCurrent = ({ state }: Ride) => state === 'RESERVATION' || state === 'ACTIVE';

/**
 * Shared last step of holds and rides. The caller checks beforehand that the change of state is
 * allowed.
 */
function close(ride: Ride, state: RentalState) {
  const { tenant } = ride.rider;
  const now = tenant.clock.now();
  // Has to look at the state before it is overwritten below. Only holds that cost nothing use up
  // free time; a started ride is ACTIVE by now, and a hold with paid minutes is left out.
  if (ride.state === 'RESERVATION' && !ride.reservationCost) {
    const key = `${ride.rider.id} ${ride.vehicle.id}`;
    const before = bookOf(tenant).heldBefore.get(key)?.time ?? 0;
    const time = before + Math.min(now, ride.endTime ?? now) - ride.startTime;
    bookOf(tenant).heldBefore.set(key, { time, at: now });
  }
  ride.state = state;
  // A hold that is settled late still ends at its deadline: due at 10:15 and settled at 10:20, it
  // keeps 10:15. An active ride has no `endTime`, so it gets the present moment.
  ride.endTime = Math.min(now, ride.endTime ?? now);
  ride.endPlace = ride.vehicle.position.coordinates;
  busyVehicles(tenant).delete(ride.vehicle.id);
}

/** Ends holds that have run out, which frees their vehicles. */
export function settleRides(tenant: Tenant) {
  const now = tenant.clock.now();
  for (const ride of ridesOf(tenant)) {
    if (ride.state === 'RESERVATION' && (ride.endTime ?? now) <= now) close(ride, 'EXPIRED');
  }
}

export const ridesOf = (tenant: Tenant): readonly Ride[] => bookOf(tenant).rides;
/**
 * Compares riders by identity, so it needs the same rider object that made the reservation, not a
 * copy with equal fields.
 */
export const ridesBy = (rider: Rider) => ridesOf(rider.tenant).filter((ride) => ride.rider === rider);
export const currentRides = (rider: Rider) => ridesBy(rider).filter(isCurrent);

/**
 * Searches only the rider's own rides, so the id of somebody else's ride gets the same answer as
 * one that doesn't exist. `Number` lets ids from an address match as well.
 */
export const findRide = (rider: Rider, id: unknown): Ride =>
  ridesBy(rider).find((ride) => ride.id === Number(id)) ?? notFound('This ride');

export interface RideWish {
  type?: RentalType | 'STATION';
  userGroupCode?: string | null;
  priceSettingId?: unknown;
  additions?: string[];
  paidReservationMinutes?: number;
  bookingId?: number;
  agreedCost?: () => number;
  /** Begins the ride at once, without a hold. */
  startsNow?: boolean;
}

/** Refuses another vehicle of a category when the rider has as many as it allows, mostly one. */
function checkCount(rider: Rider, categoryId: number) {
  const category = categoriesOf(rider.tenant).find(({ id }) => id === categoryId);
  const most = Number(category?.sharedProperties?.concurrentRentalCount ?? 1);
  // Rides that came from a booking don't count towards the limit.
  const count = currentRides(rider).filter(
    ({ vehicle, bookingId }) => vehicle.categoryId === categoryId && bookingId === null,
  ).length;
  if (count >= most) {
    refuse(409, 'R203', `You can have ${most} of these at a time. Please end your other ride first.`);
  }
}

/**
 * Puts a vehicle on hold. All refusals come before the ride is stored and the vehicle marked busy,
 * so a refused wish leaves neither behind.
 */
export function reserve(rider: Rider, vehicle: Vehicle, wish: RideWish = {}): Ride {
  const { tenant } = rider;
  const now = tenant.clock.now();
  if (busyVehicles(tenant).has(vehicle.id)) {
    refuse(409, 'R201', 'Somebody else was faster. Please choose another vehicle.');
  }
  checkCount(rider, vehicle.categoryId);
  const paid = wish.paidReservationMinutes ?? 0;
  if (paid) checkCharge(rider);
  const freeTime = tenant.rules.holdSeconds * SECOND;
  const before = bookOf(tenant).heldBefore.get(`${rider.id} ${vehicle.id}`);
  // Free time is used up in whole holds. If 15 minutes are free, a rider who held the vehicle for
  // 10 gets another full 15, but after 15 or more they must pay or start at once until a day has
  // passed since the last such hold closed.
  const usedUp = before && now - before.at < DAY && before.time >= freeTime;
  if (usedUp && !paid && !wish.startsNow)
    refuse(409, 'R240', 'You have used up the free holding time for this vehicle.');

  const options = pricingOptionsOf(tenant, vehicle);
  const { priceSettingId = null } = wish;
  // Without a wished price the first option on offer is taken.
  const option = options.find((one) => priceSettingId === null || one.priceSettingId === priceSettingId);
  if (!option) refuse(409, 'R202', 'This price is no longer offered. Please choose another one.');
  // With 15 free minutes and 30 paid ones the hold lasts 45, or 30 if the free time is used up.
  // With the free time used up and `startsNow`, it ends the moment it begins, so `start` has to
  // follow before `settleRides` would expire it.
  const ride: Ride = {
    id: bookOf(tenant).nextId++,
    rider,
    vehicle,
    state: 'RESERVATION',
    type: wish.type ?? 'PERSONAL',
    userGroupCode: wish.userGroupCode ?? null,
    bookingId: wish.bookingId ?? null,
    agreedCost: wish.agreedCost ?? null,
    additions: wish.additions ?? [],
    option,
    startTime: now,
    endTime: now + (usedUp ? 0 : freeTime) + paid * MINUTE,
    driveStart: null,
    parkedSince: null,
    parkedTime: 0,
    kilometers: 0,
    startPlace: vehicle.position.coordinates,
    endPlace: null,
    followsPhone: false,
    reservationCost: paid ? extensionPrice(paid) : 0,
    surcharges: 0,
    paidByPass: null,
    returnStationId: null,
    reservedReturnStationId: null,
    files: [],
  };
  bookOf(tenant).rides.push(ride);
  busyVehicles(tenant).add(vehicle.id);
  return ride;
}

const extensionPrice = (minutes: number): number =>
  extensionPrices[minutes] ?? refuse(400, 'R241', 'Please choose one of the offered times.');

/**
 * Lengthens a hold from its present end, not from now: 10 minutes bought with 3 left give 13.
 * Price and means of payment are checked first, so a refusal changes nothing.
 */
export function buyTime(ride: Ride, minutes: number) {
  if (ride.state !== 'RESERVATION') refuse(409, 'R242', 'This vehicle is no longer on hold.');
  const price = extensionPrice(minutes);
  checkCharge(ride.rider);
  ride.reservationCost += price;
  ride.endTime = (ride.endTime ?? 0) + minutes * MINUTE;
}

export function cancel(ride: Ride) {
  if (ride.state !== 'RESERVATION') refuse(409, 'R242', 'This vehicle is no longer on hold.');
  close(ride, 'CANCELLED');
}

const ON_BOARD_KILOMETERS = 2;

/**
 * Turns a hold into a ride. Clearing `endTime` takes away the hold's deadline, which `costOf` and
 * `close` would otherwise read as the end of the ride.
 */
export function start(ride: Ride, phone: LngLat | null) {
  if (ride.state === 'ACTIVE') refuse(409, 'R243', 'This ride has already begun.');
  if (ride.state !== 'RESERVATION') refuse(409, 'R242', 'This vehicle is no longer on hold.');
  ride.state = 'ACTIVE';
  ride.vehicle.dockingStationId = null;
  ride.driveStart = ride.rider.tenant.clock.now();
  ride.endTime = null;
  const place = ride.vehicle.position.coordinates;
  // Decided once, at the start: a phone 2 km or more away, or none, leaves the vehicle standing
  // for the whole ride, however near the phone comes later.
  ride.followsPhone = phone !== null && kilometersBetween(phone, place) < ON_BOARD_KILOMETERS;
}

/** Straight distance between the ends of a ride, for each kilometre along the streets. */
const STRAIGHT = 0.7;
/**
 * Takes the first kerb whose straight distance is within 0.1 km of the wanted one, in any
 * direction. If there is none, the ride starts and ends at the same place.
 */
const placeAway = (from: LngLat, kilometers: number): LngLat =>
  ground.kerbs.find(
    ({ position }) => Math.abs(kilometersBetween(position.coordinates, from) - kilometers) < 0.1,
  )?.position.coordinates ?? from;

/** Adds a ride of the past, for riders who have been here before. */
export function remember(rider: Rider, vehicle: Vehicle, daysAgo: number, minutes: number) {
  const ride = reserve(rider, vehicle);
  start(ride, null);
  ride.startTime -= daysAgo * DAY;
  ride.driveStart = ride.startTime + MINUTE;
  ride.kilometers = minutes * 0.21;
  ride.startPlace = placeAway(vehicle.position.coordinates, ride.kilometers * STRAIGHT);
  close(ride, 'ENDED');
  // Must come after `close`, which has just stamped the present moment.
  ride.endTime = ride.driveStart + minutes * MINUTE;
}

/** Moves the vehicle to where the phone is; without a phone on board it stands where it stood. */
export function move(ride: Ride, phone: LngLat | null) {
  if (ride.state !== 'ACTIVE' || ride.parkedSince !== null || !ride.followsPhone || !phone) return;
  ride.kilometers += kilometersBetween(ride.vehicle.position.coordinates, phone);
  // Puts a new position in place instead of changing the old coordinates, because the ride's
  // `startPlace` may still refer to them.
  ride.vehicle.position = point(phone);
}

export function park(ride: Ride) {
  if (ride.state !== 'ACTIVE' || ride.parkedSince !== null)
    refuse(409, 'R244', 'This vehicle is already parked.');
  ride.parkedSince = ride.rider.tenant.clock.now();
}

export function drive(ride: Ride) {
  if (ride.state !== 'ACTIVE' || ride.parkedSince === null)
    refuse(409, 'R245', 'This vehicle is not parked.');
  // Adds the finished pause while `parkedSince` is still set; the other way round the pause would
  // be lost.
  ride.parkedTime = parkedTime(ride, ride.rider.tenant.clock.now());
  ride.parkedSince = null;
}

const AT_THE_RACK = 0.03;

/** How long a ride can be given up without costing anything. */
const SECOND_THOUGHTS = 30 * SECOND;

/**
 * Ends a ride and settles what follows from it. `close` must run before any price is read, since
 * `costOf` needs the final state and end time.
 */
export function end(ride: Ride, surcharges = 0) {
  if (ride.state !== 'ACTIVE') refuse(409, 'R246', 'This ride has already ended.');
  const { customer, tenant } = ride.rider;
  const now = tenant.clock.now();
  ride.parkedTime = parkedTime(ride, now);
  ride.parkedSince = null;
  // Either more than 50 metres or more than 30 seconds makes it a real ride. Given up after 20
  // seconds on the spot, it costs nothing but paid holding time, and surcharges are dropped.
  const moved = ride.kilometers > 0.05 || now - (ride.driveStart ?? now) > SECOND_THOUGHTS;
  ride.surcharges = moved ? surcharges : 0;
  close(ride, moved ? 'ENDED' : 'ENDED_NO_MOVEMENT');
  // Rides for a user group use neither the rider's pass nor, further down, their credit.
  const pass = moved && !ride.userGroupCode && rideOnPass(ride.rider);
  if (pass) ride.paidByPass = { name: pass.name, cents: costOf(ride).driving };
  // Runs for rides without movement too, because `start` took the vehicle off its station. A
  // dockable vehicle within 30 metres of the nearest rack counts as docked there.
  const rack = nearest(ground.stations, ride.vehicle.position.coordinates);
  const fits = ride.vehicle.categoryId === DOCKABLE;
  if (
    fits &&
    rack &&
    kilometersBetween(rack.position.coordinates, ride.vehicle.position.coordinates) < AT_THE_RACK
  ) {
    ride.vehicle.dockingStationId = DOCKING_STATIONS + rack.id;
  }
  if (moved) {
    customer.rides = Number(customer.rides ?? 0) + 1;
    customer.ridesKilometers = Math.round(Number(customer.ridesKilometers ?? 0) + ride.kilometers);
    rewardReturn(ride);
    const driven = { driveStartTime: iso(ride.driveStart ?? now), endTime: iso(now) };
    const paid = { rentalId: ride.id, vehicleCategoryId: ride.vehicle.categoryId, rental: driven };
    // Comes after the pass is applied, so credit is asked only for what the pass leaves over.
    if (!ride.userGroupCode) payByCredit(ride.rider, paid, money(totalOf(ride)));
  }
}

/**
 * Rewards a rider who brought one of the marked vehicles to a station that wants it: their next rides cost
 * less.
 */
function rewardReturn({ rider, vehicle }: Ride) {
  const station = rewardAt(rider.tenant, vehicle.position.coordinates, vehicle.rewardStationIds);
  if (!station) return;
  // Clears the marks so that bringing the same vehicle back again doesn't earn a second reward.
  Object.assign(vehicle, { benefits: [], rewardStationIds: [] });
  giveReward(rider, `Thank you from ${station.name}`, station.reward);
}

const parkedTime = ({ parkedSince, parkedTime: before }: Ride, now: number) =>
  before + (parkedSince === null ? 0 : now - parkedSince);

/** What the ride costs in cents. Begun minutes count in full. */
function costOf(ride: Ride) {
  const none = { driving: 0, parking: 0, reservation: ride.reservationCost, surcharge: ride.surcharges };
  // A hold that hasn't started, or a ride given up at once, costs only its paid holding time and
  // any surcharge.
  if (ride.driveStart === null || ride.state === 'ENDED_NO_MOVEMENT') return none;
  if (ride.agreedCost) return { ...none, driving: ride.agreedCost() };
  const now = ride.endTime ?? ride.rider.tenant.clock.now();
  const rate = rateOf(ride.vehicle.categoryId, ride.option?.priceSettingId);
  // Parking and driving are rounded up separately. A ride of 12:20 with 3:10 parked bills 4
  // minutes of parking and 10 of driving; with 5 minutes included, 5 driving minutes are paid.
  // Driving counts at least one minute.
  const parked = Math.ceil(parkedTime(ride, now) / MINUTE);
  const driven = Math.max(1, Math.ceil((now - ride.driveStart - parkedTime(ride, now)) / MINUTE));
  const paidMinutes = Math.max(0, driven - rate.included);
  const driving = rate.unlock + rate.base + paidMinutes * rate.minute + ride.kilometers * rate.kilometer;
  const extras = rideAdditionsPrice(ride.additions, driven);
  // The cap `most` limits driving alone: additions go on top of it, and parking is charged
  // separately.
  return {
    ...none,
    driving: Math.round((rate.most ? Math.min(rate.most, driving) : driving) + extras),
    parking: parked * rate.parkedMinute,
  };
}

/**
 * Sums every value that `costOf` returns, so a field added there raises the total too. The pass
 * covers driving with its additions; parking, holding and surcharges are still owed.
 */
const totalOf = (ride: Ride) =>
  Object.values(costOf(ride)).reduce((sum, cents) => sum + cents, -(ride.paidByPass?.cents ?? 0));

/** Address of a picture of the way, which the map service draws for whoever knows both ends. */
const routePicture = (from: LngLat, to: LngLat) =>
  `operator:/city/map/styles/v1/fernwick/light/route/${from};${to}.svg`;

const passRebate = ({ name, cents }: NonNullable<Ride['paidByPass']>) => ({
  type: 'PACKAGE',
  name,
  amountGross: money(cents),
});

export function tell(ride: Ride): Told<Rental> {
  const { tenant } = ride.rider;
  const { driving, parking, reservation, surcharge } = costOf(ride);
  const total = totalOf(ride);
  const running = ride.state === 'ACTIVE';
  // A closed ride keeps the place where it ended; before that the vehicle's present position
  // stands in.
  const endPlace = ride.endPlace ?? ride.vehicle.position.coordinates;
  const phaseState = running ? (ride.parkedSince === null ? 'DRIVING' : 'PARKING') : null;
  const time = (moment: number | null) => (moment === null ? null : iso(moment));
  return {
    id: ride.id,
    state: ride.state,
    phaseState,
    type: ride.type,
    // Rides out of a booking say a second time who pays; others don't.
    ...(ride.type === 'STATION' ? { rentalType: ride.userGroupCode ? 'BUSINESS' : 'PERSONAL' } : {}),
    userGroupCode: ride.userGroupCode,
    bookingId: ride.bookingId,
    vehicle: { ...detailsOf(tenant, ride.vehicle), rentalState: phaseState ?? ride.state },
    branchId: ride.vehicle.branchId,
    additions: ride.additions,
    currency: tenant.currency,
    pricingOption: ride.option,
    startTime: iso(ride.startTime),
    endTime: time(ride.endTime),
    driveStartTime: time(ride.driveStart),
    startPosition: point(ride.startPlace),
    endPosition: running ? null : point(endPlace),
    startAddress: streetAt(ride.startPlace),
    endAddress: running ? null : streetAt(endPlace),
    distance: Math.round(ride.kilometers * 100) / 100,
    station: {
      returnStationId: ride.returnStationId,
      reservedReturnStationId: ride.reservedReturnStationId,
    },
    // Rides out of a booking still have prices in the older form.
    estimatedPrice: (ride.bookingId ? olderPriceOf : priceOf)(total),
    price: {
      priceGross: money(total),
      priceForDrivingGross: money(driving),
      priceForParkingGross: money(parking),
      priceForReservationGross: money(reservation),
      surchargeGross: money(surcharge),
    },
    priceV4: { totalGross: money(total), totalTax: money(total - netOf(total)) },
    appliedRebates: ride.paidByPass ? [passRebate(ride.paidByPass)] : [],
    imageOfRouteUrl: ride.state === 'ENDED' ? routePicture(ride.startPlace, endPlace) : null,
    invoiceId: ride.state === 'ENDED' ? ride.id : null,
  };
}
