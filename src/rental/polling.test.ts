import { getAppSettingsByKeySuccess, setAppState } from '#/foundation/actions/auth';
import type { Rental, RentalState } from '#/foundation/records';
import { settle } from '#tests/app';
import { startRider } from '#tests/backend';
import {
  getActiveRentalSuccess,
  setPositionSuccess,
  setRegionInfo,
  startDispatchEveryMinutes,
} from './actions';

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
});
afterEach(() => jest.useRealTimers());

const ride = (state: RentalState) => ({ id: 1, state, vehicle: { id: 10 } }) as Rental;

async function start({
  state,
  settings = {},
}: {
  state?: RentalState;
  settings?: Record<string, object>;
} = {}) {
  const rides = state ? [ride(state)] : [];
  const rider = await startRider(({ path }) =>
    path.startsWith('/rentals?') ? { body: rides } : { body: [] },
  );
  const { dispatch, called } = rider;
  dispatch(getAppSettingsByKeySuccess(Object.entries(settings).map(([key, value]) => ({ key, value }))));
  dispatch(getActiveRentalSuccess(rides));
  dispatch(setRegionInfo({ latitude: 48.2, longitude: 16.37, rad: 1 }));
  dispatch(setPositionSuccess('48.2;16.37'));
  let seen = 0;
  /** How often each of these was asked for since the last look. */
  const asked = async (...calls: string[]) => {
    await settle();
    const fresh = called().slice(seen);
    seen += fresh.length;
    return calls.map((call) => fresh.filter((one) => one === `GET ${call}`).length);
  };
  return {
    ...rider,
    asked,
    pass: async (milliseconds: number) => {
      // The time passes in steps, so that what comes after an answer gets its turn.
      for (let left = milliseconds; left > 0; left -= 1000) {
        jest.advanceTimersByTime(Math.min(left, 1000));
        await settle();
      }
    },
  };
}

const everything = [
  '/bookings',
  '/vehicles',
  '/smart-stations/stations',
  '/smart-stations/pois',
  '/physical-stations',
];

test('the map fetches everything at once, and again when it is opened again', async () => {
  const { dispatch, asked, leave } = await start();
  dispatch(startDispatchEveryMinutes());
  expect(await asked(...everything)).toEqual([1, 1, 1, 1, 1]);
  dispatch(startDispatchEveryMinutes());
  expect(await asked(...everything)).toEqual([1, 1, 1, 1, 1]);
  leave();
});

test('each has its own pace, and rests in the background', async () => {
  const { dispatch, asked, pass, leave } = await start();
  dispatch(startDispatchEveryMinutes());
  await asked();
  await pass(30_000);
  expect(await asked(...everything)).toEqual([5, 1, 1, 1, 2]);
  dispatch(setAppState('background'));
  await pass(30_000);
  expect(await asked(...everything)).toEqual([0, 0, 0, 0, 0]);
  leave();
  await pass(60_000);
  expect(await asked(...everything)).toEqual([0, 0, 0, 0, 0]);
  // Who is signed out there gets the map of a visitor.
  dispatch(setRegionInfo({ latitude: 48.2, longitude: 16.37, rad: 1 }));
  dispatch(startDispatchEveryMinutes());
  await pass(60_000);
  expect(await asked(...everything)).toEqual([0, 0, 0, 0, 0]);
  leave();
});

test.each<[RentalState | undefined, rides: number, bookings: number]>([
  [undefined, 1, 1],
  ['RESERVATION', 1, 1],
  ['ACTIVE', 1, 0],
  // An ended ride can stand here when the refresh that opens its summary got lost.
  ['ENDED', 1, 1],
])('with a rental in state %s', async (state, rides, bookings) => {
  const { dispatch, asked, leave, pass } = await start({ state });
  dispatch(startDispatchEveryMinutes());
  await asked();
  await pass(6000);
  expect(await asked('/rentals', '/bookings')).toEqual([rides, bookings]);
  leave();
});

test.each([
  ['rental', 'fetchVehiclesTimeIntervalMilliseconds', 5000, 30],
  ['rental', 'fetchVehiclesTimeIntervalMilliseconds', 10_000, 10],
  ['rental', 'fetchVehiclesTimeIntervalMilliseconds', 60_000, 60],
  ['poi', 'fetchIntervalMs', 0, 30],
  ['poi', 'fetchIntervalMs', 'often', 30],
  ['poi', 'fetchIntervalMs', 5000, 5],
])('%s.%s of %s means a pause of %s seconds', async (key, name, value, seconds) => {
  const call = key === 'poi' ? '/smart-stations/pois' : '/vehicles';
  const { dispatch, asked, leave, pass } = await start({ settings: { [key]: { [name]: value } } });
  dispatch(startDispatchEveryMinutes());
  await asked();
  await pass(seconds * 1000 - 1000);
  expect(await asked(call)).toEqual([0]);
  await pass(1000);
  expect(await asked(call)).toEqual([1]);
  leave();
});
