import { categoriesOf, pricesOf } from '../sandbox/fleet/categories';
import { busyVehicles, vehiclesOf } from '../sandbox/fleet/vehicles';
import type { Operator } from '../sandbox/operator';
import type { Vehicle } from '../src/foundation/records';
import { oneOf } from './buttons/button';
import type { askAs } from './rules';

type Ask = NonNullable<ReturnType<typeof askAs>>;
interface Record {
  id: number;
  startTime: string;
}

const rides = (ask: Ask, state: string): Promise<Record[]> => ask(`/rentals?state=${state}`);
const operate = (operationType: string) => async (ask: Ask, pick: number) => {
  const ride = oneOf(await rides(ask, operationType === 'START' ? 'RESERVATION' : 'ACTIVE'), pick);
  const call = { operationType, communicationChannel: 'API', parkingReport: { note: 'Here' } };
  if (ride) await ask(`/rentals/${ride.id}/operation`, call);
};

/** What riders do with their other phone, while this one knows nothing of it. */
export const otherPhone = {
  'start what I hold': operate('START'),
  park: operate('PARK'),
  'drive on': operate('DRIVE'),
  'end a ride': operate('END'),
  'give a vehicle back': async (ask, pick) => {
    const hold = oneOf(await rides(ask, 'RESERVATION'), pick);
    if (hold) await ask(`/rentals/${hold.id}`, undefined, 'DELETE');
  },
  'cancel a trip': async (ask, pick) => {
    const trip = oneOf((await ask('/bookings/?view=UPCOMING')) as Record[], pick);
    if (trip) await ask(`/bookings/${trip.id}`, undefined, 'DELETE');
  },
  'pay what I owe': (ask) => ask('/invoices/retry', {}),
  'buy credit': (ask) => ask('/packages/buy', { packageCode: 'CREDIT20' }),
  'remove all cards': async (ask) => {
    for (const { id } of await ask('/payment')) await ask('/payment', { sourceId: id }, 'DELETE');
  },
  'leave the company': (ask) => ask('/groups/WHEEL1/leave', {}),
} satisfies { [what: string]: (ask: Ask, pick: number) => Promise<unknown> };

/** The usual prices in cents. Prices outlive a story, so each story begins with these again. */
const usual = Array.from({ length: 10 }, (_, id) => [...pricesOf(id)]);
const setPrices = (factor: number) =>
  usual.forEach((prices, id) => {
    Object.assign(
      pricesOf(id),
      prices.map((cents) => cents * factor),
    );
  });
export const forgetPrices = () => setPrices(1);

/** What operators do while riders ride. */
export const operators = {
  'renames its vehicles': (tenant) => {
    for (const category of categoriesOf(tenant)) category.name = `New ${category.name}`;
  },
  'gives up a kind of vehicle': (tenant, pick) => {
    const all = categoriesOf(tenant);
    all.splice(pick % all.length, 1);
  },
  'doubles its prices': () => setPrices(2),
  'takes every second free vehicle away': (tenant) => {
    const fleet = vehiclesOf(tenant);
    const isLeft = ({ id }: Vehicle) => id % 2 === 1 || busyVehicles(tenant).has(id);
    fleet.splice(0, fleet.length, ...fleet.filter(isLeft));
  },
} satisfies { [what: string]: (tenant: ReturnType<Operator['control']['tenant']>, pick: number) => void };
