/*
 * Fills an operator with demo riders, so that the app's special situations can be tried without
 * playing them through first. Each entry in the list states only where its rider differs from a
 * complete customer. seedRiders merges the two, stores the rider through addRider and then runs
 * the entry's optional begin step, which adds rides, bookings, invoices or passes. The terms need
 * a published version beforehand if riders are to count as having accepted them, and the fleet
 * must exist for the steps that pick a vehicle.
 */
import type { Customer, Vehicle } from '../../src/foundation/records';
import { bookingToPickUp, demoBookings } from '../bookings/bookings';
import { MINUTE } from '../engine/clock';
import { vehiclesOf } from '../fleet/vehicles';
import { owe } from '../money/invoices';
import { nearlyUsePass } from '../money/packages';
import { subscribe } from '../money/subscriptions';
import { remember, reserve, start } from '../rides/rides';
import { secrets } from '../secrets';
import type { Tenant } from '../tenants/tenant';
import { demoBusiness } from './groups';
import { addRider, type NewRider, type Rider } from './riders';
import { latestTerms } from './terms';

/**
 * The customer that all entries start from. It meets every check in requirementsOf that reads the
 * customer: names, a payment state that counts as payable and a verified licence. An entry that
 * blanks one of these fields therefore opens just that requirement.
 */
const complete: Partial<Customer> = {
  firstName: 'Demo',
  lastName: 'Rider',
  birthdate: '1990-07-05T00:00:00.000Z',
  country: 'Austria',
  street: 'Linden Street',
  houseNumber: '12',
  postcode: '1010',
  city: 'Fernwick',
  emailIsVerified: true,
  phoneIsVerified: true,
  licenseVerificationState: 'VERIFIED',
  idVerificationState: 'VERIFIED',
  manualVerificationState: 'VERIFIED',
  paymentState: 'SOURCE_ADDED',
  signupFeeSettled: true,
  rides: 14,
  ridesKilometers: 63,
  co2SavedInG: 8200,
};

/**
 * What is not name, customer or begin goes to addRider unchanged, so an entry can set any field of
 * NewRider directly.
 */
interface DemoRider extends NewRider {
  /**
   * Becomes the part before the @ in the e-mail address and in the connected Google account, so it
   * has to be unique within the list.
   */
  name: string;
  /**
   * Runs once the rider is stored and has an id; the fleet is that of the rider's own operator.
   */
  begin?: (rider: Rider, fleet: Vehicle[]) => void;
}

const PAST_RIDES = 13;

/** The first vehicles of a kind that every operator has. */
const scooters = (fleet: Vehicle[]) => fleet.filter(({ categoryId }) => categoryId === 1);

/**
 * The loop counts down from 13 to 1 and uses the number as the index of the scooter too, so the
 * first scooter has no part in it. For 13, remember gets 39 and 4 + (91 % 23) = 26; for 1 it gets
 * 3 and 11. A smaller fleet just leaves fewer past rides.
 */
function past(rider: Rider, fleet: Vehicle[]) {
  demoBookings(rider);
  for (let number = PAST_RIDES; number > 0; number--) {
    const vehicle = scooters(fleet)[number];
    if (vehicle) remember(rider, vehicle, number * 3, 4 + ((number * 7) % 23));
  }
}

/**
 * Takes the first scooter, while hold takes the second, so that the two demo riders never compete
 * for one vehicle. Without any scooter the rider simply has no ride.
 */
function rideUnderWay(rider: Rider, fleet: Vehicle[]) {
  const vehicle = scooters(fleet)[0];
  if (!vehicle) return;
  const ride = reserve(rider, vehicle);
  start(ride, null);
  // Has to follow start, since it overwrites driveStart with a time twelve minutes before the
  // ride's startTime.
  ride.driveStart = ride.startTime - 12 * MINUTE;
}

function hold(rider: Rider, fleet: Vehicle[]) {
  const vehicle = scooters(fleet)[1];
  if (vehicle) reserve(rider, vehicle);
}

/**
 * The demo riders, one for each situation that the app treats in its own way; all share the demo password.
 */
const demoRiders: DemoRider[] = [
  { name: 'demo', situation: 'Complete, no ride under way', begin: past },
  { name: 'riding', situation: 'Complete, with a ride under way', begin: rideUnderWay },
  { name: 'holding', situation: 'Complete, with a vehicle on hold', begin: hold },
  {
    name: 'new',
    situation: 'New: name and phone are missing',
    customer: { firstName: '', lastName: '', phone: '' },
    onboarding: [{ type: 'profile_name' }, { type: 'profile_phone' }],
  },
  { name: 'terms', situation: 'Only the terms are open', acceptedTerms: null },
  {
    name: 'address',
    situation: 'The address is missing; it can be skipped',
    customer: { street: '', city: '', postcode: '' },
    onboarding: [
      {
        type: 'profile_address',
        skippable: true,
        fields: [
          { name: 'street', required: true },
          { name: 'houseNumber' },
          { name: 'postcode', required: true },
          { name: 'city', required: true },
        ],
      },
    ],
  },
  {
    name: 'choice',
    situation: 'Several steps: address, an outside provider, a business account',
    customer: { street: '', city: '', postcode: '' },
    onboarding: [
      { type: 'profile_address' },
      { type: 'external', provider: 'rail', title: 'Island Rail', redirectUrl: 'operator:/pages/provider' },
      { type: 'business_join' },
    ],
  },
  {
    name: 'unpaid',
    situation: 'No payment method yet',
    customer: { paymentState: 'NONE' },
    onboarding: [{ type: 'payment_add' }],
  },
  {
    name: 'fee',
    situation: 'The sign-up fee is open',
    customer: { signupFeeSettled: false },
    onboarding: [{ type: 'payment_signup_fee' }],
  },
  {
    name: 'licence',
    situation: 'Driving licence not checked yet',
    customer: { licenseVerificationState: 'UNVERIFIED' },
  },
  { name: 'business', situation: 'Has a business account and belongs to another one', begin: demoBusiness },
  {
    name: 'owing',
    situation: 'Two unpaid invoices; rides wait until they are paid',
    begin: (rider) => {
      owe(rider, 'Ride to the harbour', 7.4);
      owe(rider, 'Cleaning', 25, false);
    },
  },
  {
    name: 'booked',
    situation: 'A booking at Central Station to pick up now',
    // The wrapper keeps the fleet, which begin gets as its second argument, from landing in the
    // second parameter of bookingToPickUp, which takes a number.
    begin: (rider) => bookingToPickUp(rider),
  },
  { name: 'pass', situation: 'Holds a ride pass with one ride left', begin: nearlyUsePass },
  { name: 'member', situation: 'Has a membership', begin: (rider) => subscribe(rider, 'COMMUTER') },
  {
    name: 'group',
    situation: 'Three mopeds booked for friends, to pick up now',
    begin: (rider) => bookingToPickUp(rider, 2, 3),
  },
  { name: 'unconfirmed', situation: 'E-mail address not confirmed', customer: { emailIsVerified: false } },
];

/**
 * The order of the spreads decides who wins: an entry's customer fields override the complete
 * ones, and its other fields override the defaults, which is how acceptedTerms: null leaves the
 * terms open for one rider. Phone numbers end in the position within the list, 00 for the first
 * and 02 for the third, so an entry inserted in the middle shifts those after it.
 */
export function seedRiders(tenant: Tenant) {
  const { domain } = tenant;
  demoRiders.forEach(({ name, customer, begin, ...rest }, index) => {
    const rider = addRider(tenant, {
      password: secrets.demoPassword,
      acceptedTerms: latestTerms(tenant)?.id ?? null,
      accounts: [`GOOGLE:${name}@${domain}`],
      customer: {
        ...complete,
        email: `${name}@${domain}`,
        phone: `+4366000000${String(index).padStart(2, '0')}`,
        consent: { brazeConsent: false, appsflyerConsent: false },
        ...customer,
      },
      ...rest,
    });
    begin?.(rider, vehiclesOf(tenant));
  });
}
