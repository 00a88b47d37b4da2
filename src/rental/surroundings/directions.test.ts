import { getAppSettingsByKeySuccess } from '#/foundation/actions/auth';
import { settle } from '#tests/app';
import { startRider } from '#tests/backend';
import { getDirection, type RouteProfile } from '../actions';

beforeEach(() => void jest.spyOn(console, 'warn').mockImplementation());

const from = { startLat: 48.2, startLng: 16.37 };
/** A point so many metres north; a degree of latitude is about 111 kilometres. */
const north = (metres: number, profile?: RouteProfile) => ({
  ...from,
  endLat: 48.2 + metres / 111_000,
  endLng: 16.37,
  profile,
});

async function start(settings: object, time = 90_000) {
  const answer = { status: 200, body: { paths: [{ time, points: 'abc' }] } };
  const { dispatch, map, requests } = await startRider(() => answer);
  dispatch(getAppSettingsByKeySuccess([{ key: 'map', value: settings }]));
  return {
    map,
    requests,
    answer,
    async ask(request: ReturnType<typeof north>) {
      const before = requests().length;
      dispatch(getDirection(request));
      await settle();
      const { showDirection, inProgress } = map().getDirection;
      expect(inProgress).toBe(false);
      return [requests().length - before, showDirection ?? false, map().duration];
    },
  };
}

test('a route is asked for once, and only as far as riders walk', async () => {
  const { ask, requests } = await start({ routeKey: 'a key' });
  expect(await ask(north(1000))).toEqual([1, true, 1.5]);
  expect(decodeURIComponent(requests()[0]!.path)).toMatch(
    /point=48.2,16.37&point=48.209.*,16.37&vehicle=foot/,
  );
  expect(requests()[0]!.headers.authorization).toBeUndefined();
  expect(await ask(north(1002))).toEqual([0, true, 1.5]);
  expect(await ask(north(1004))).toEqual([1, true, 1.5]);
  expect(await ask(north(1004, 'car'))).toEqual([1, true, 1.5]);
  // The next vehicle is too far away: neither the route nor the minutes of the last one may stay.
  expect(await ask(north(2100))).toEqual([0, false, 0]);
});

test.each([
  ['without a key', { routeKey: '' }],
  ['where nobody walks', { routeKey: 'key', maxWalkingDistanceToShow: 0 }],
])('no route is asked for %s', async (_, settings) => {
  const { ask } = await start(settings);
  expect(await ask(north(500))).toEqual([0, false, 0]);
});

test('a failure keeps the key to itself', async () => {
  const { ask, answer, map } = await start({ routeKey: 'secret-key' });
  answer.status = 401;
  expect(await ask(north(500))).toEqual([1, false, 0]);
  expect(map().getDirection.errors).toMatchObject({ status: 401 });
  expect(JSON.stringify(map())).not.toContain('secret-key');
});
