import { getBranchApi } from '#/backend/endpoints';
import { getActiveRental } from '#/foundation/actions/map';
import { openAlert } from '#/platform/alert';
import { createOperator } from '../../sandbox/operator';
import { openApp, pass, uninstallApp } from './test-app';

const HOUR = 60 * 60 * 1000;

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

async function openSignedIn(name: string) {
  const app = await openApp(createOperator({ vehicles: 20 }));
  await app.start();
  await app.signIn(name);
  return { ...app, ...app.operator.control };
}

test('twenty requests that find the access token run out renew it once, and all are answered', async () => {
  const { received } = await openSignedIn('demo');
  await pass(HOUR);
  const before = received('GET /branches').length;
  const answers = Promise.all(Array.from({ length: 20 }, () => getBranchApi()));
  await pass();
  expect((await answers).every(({ data }) => data.length > 0)).toBe(true);
  const calls = received('GET /branches').slice(before);
  expect(calls.map(({ status }) => status)).toEqual(Array(20).fill(200));
  expect(received('POST /refresh-token')).toHaveLength(1);
});

test('after a tunnel the rider is still signed in, and sees what has happened meanwhile', async () => {
  const { dispatch, state, setReachable, rider, endRides, received } = await openSignedIn('riding');
  expect(state().map.allRentals).toHaveLength(1);

  setReachable(false);
  await pass(HOUR);
  dispatch(getActiveRental());
  await pass();
  expect(state().map.allRentals).toHaveLength(1);
  // From another phone.
  endRides(rider('riding@fernwick.example')!);

  setReachable(true);
  await pass(2000);
  expect(state().map.allRentals).toEqual([]);
  expect(state().auth).toMatchObject({ appLoaded: true, isAuthorized: true });
  expect(received('POST /refresh-token')).toHaveLength(1);
  expect(openAlert()).toBeNull();
});
