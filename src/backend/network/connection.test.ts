import { getBranchApi } from '#/backend/endpoints';
import { openAlert } from '#/platform/alert';
import { getActiveRental } from '#/rental/actions';
import { createOperator, type Operator, openApp, pass, uninstallApp } from '#tests/app';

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

test.each<[string, (operator: Operator) => unknown]>([
  ['', () => pass(HOUR)],
  [' by the clock of the operator, which the phone is behind', ({ clock }) => clock.advance(HOUR)],
])(
  'twenty requests that find the access token run out%s renew it once, and all are answered',
  async (_, run) => {
    const { operator, received } = await openSignedIn('demo');
    await run(operator);
    const answers = Promise.all(Array.from({ length: 20 }, () => getBranchApi()));
    await pass();
    expect((await answers).every(({ data }) => data.length > 0)).toBe(true);
    expect(received('POST /refresh-token')).toHaveLength(1);
    expect(openAlert()).toBeNull();
  },
);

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
