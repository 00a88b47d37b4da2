import { categoriesOf, pricesOf } from '../sandbox/fleet/categories';
import { busyVehicles, vehiclesOf } from '../sandbox/fleet/vehicles';
import type { Operator } from '../sandbox/operator';
import { issueTokens } from '../sandbox/riders/tokens';
import { secrets } from '../sandbox/secrets';
import { oneOf } from './buttons/button';
import { isElsewhere } from './clock';

/** Asks the operator as the rider's app would, but past the weather. */
export function askAs(operator: Operator, id: number | null, tenantName?: string) {
  const rider = operator.control.rider(String(id), tenantName);
  if (!rider) return null;
  const { tenant } = rider;
  return async (path: string, body?: object, method = body ? 'POST' : 'GET') => {
    const headers = {
      Authorization: `Bearer ${issueTokens(tenant, rider).accessToken}`,
      'Content-Type': 'application/json',
    };
    const call = { headers, method, ...(body && { body: JSON.stringify(body) }) };
    const address = `/core/${tenant.uuid}/front${path}`;
    const answer = await isElsewhere.run(true, () => operator.app.request(address, call));
    return answer.json().catch(() => null);
  };
}

type Ask = NonNullable<ReturnType<typeof askAs>>;
interface Found {
  id: number;
}

const rides = (ask: Ask, state: string): Promise<Found[]> => ask(`/rentals?state=${state}`);
const operate = (operationType: string) => async (ask: Ask, pick: number) => {
  const ride = oneOf(await rides(ask, operationType === 'START' ? 'RESERVATION' : 'ACTIVE'), pick);
  const call = { operationType, communicationChannel: 'API', parkingReport: { note: 'Here' } };
  if (ride) await ask(`/rentals/${ride.id}/operation`, call);
};

/** What riders do with their other phone, while this one knows nothing of it. */
export const otherPhone = {
  'take a vehicle': async (ask, pick) => {
    const free = (await ask('/vehicles')) as Found[];
    await ask('/rentals', { vehicleId: oneOf(free, pick)?.id, startRentalState: 'ACTIVE' });
  },
  'start what I hold': operate('START'),
  park: operate('PARK'),
  'drive on': operate('DRIVE'),
  'end a ride': operate('END'),
  'give a vehicle back': async (ask, pick) => {
    const hold = oneOf(await rides(ask, 'RESERVATION'), pick);
    if (hold) await ask(`/rentals/${hold.id}`, undefined, 'DELETE');
  },
  'cancel a trip': async (ask, pick) => {
    const trip = oneOf((await ask('/bookings/?view=UPCOMING')) as Found[], pick);
    if (trip) await ask(`/bookings/${trip.id}`, undefined, 'DELETE');
  },
  // Charging takes a while, for which nobody waits.
  'pay what I owe': async (ask) => void ask('/invoices/retry', {}),
  'buy credit': (ask) => ask('/packages/buy', { packageCode: 'CREDIT50' }),
  'remove all cards': async (ask) => {
    for (const { id } of await ask('/payment')) await ask('/payment', { sourceId: id }, 'DELETE');
  },
  'leave the company': (ask) => ask('/groups/WHEEL1/leave', {}),
} satisfies { [what: string]: (ask: Ask, pick: number) => Promise<unknown> };

/** The usual prices in cents, and the usual secret. Both outlive a story, so each begins with these again. */
const usual = Array.from({ length: 10 }, (_, id) => [...pricesOf(id)]);
const setPrices = (factor: number) => {
  for (const [id, prices] of usual.entries())
    Object.assign(
      pricesOf(id),
      prices.map((cents) => cents * factor),
    );
};
const usualSecret = secrets.tokens;
export const beginAnew = () => {
  setPrices(1);
  secrets.tokens = usualSecret;
};
/** Whether the operator has ended all sign-ins, which signs riders out. */
export const areSignInsOver = () => secrets.tokens !== usualSecret;

type Control = Operator['control'];
const set =
  (setting: string, value: Record<string, unknown>) =>
  ({ setSetting }: Control) =>
    setSetting(setting, value);

/** What operators do while riders ride. */
export const operators = {
  'ends all that I have': ({ endRides }, _, rider) => rider && endRides(rider),
  'has new terms': ({ publishTerms }) => publishTerms(),
  // With another secret, no token that was made before is taken any longer.
  'ends all sign-ins': () => {
    secrets.tokens += '!';
  },
  'renames its vehicles': ({ tenant }) => {
    for (const category of categoriesOf(tenant())) category.name = `New ${category.name}`;
  },
  'gives up a kind of vehicle': ({ tenant }, pick) => {
    const all = categoriesOf(tenant());
    all.splice(pick % all.length, 1);
  },
  'doubles its prices': () => setPrices(2),
  'takes every second free vehicle away': ({ tenant }) => {
    const fleet = vehiclesOf(tenant());
    const left = fleet.filter(({ id }) => id % 2 === 1 || busyVehicles(tenant()).has(id));
    fleet.splice(0, fleet.length, ...left);
  },
  'wants to know where vehicles are parked': set('rental', { parkingReport: true }),
  "doesn't ask where vehicles are parked any more": set('rental', { parkingReport: false }),
  'wants vehicles to be asked for less often': set('rental', {
    fetchVehiclesTimeIntervalMilliseconds: 60_000,
  }),
  'gives banks one minute': set('payment.methods', { asyncPaymentMinutesToProcess: 1 }),
  'insures rides': set('additions.insurance', { active: true }),
  'sells no memberships': set('user.accounts', { subscriptions: { active: false } }),
  'sells memberships': set('user.accounts', { subscriptions: { active: true, allowImmediateSwitch: true } }),
} satisfies {
  [what: string]: (control: Control, pick: number, rider: ReturnType<Control['rider']>) => unknown;
};
