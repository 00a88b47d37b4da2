import type { RootState } from '#/foundation/store';
import { openAlert, pressAlertButton } from '#/platform/alert';
import { setRegionInfo, startDispatchEveryMinutes } from '#/rental/actions';
import { center as mockCenter, openApp, pass, uninstallApp } from '#tests/app';
import { currentRides } from '../../sandbox/rides/rides';

jest.setTimeout(120_000);
jest.mock('#/platform/permissions', () => ({
  ...jest.requireActual('#/platform/permissions'),
  checkPermission: async () => 'granted',
}));
jest.mock('#/platform/location', () => ({
  ...jest.requireActual('#/platform/location'),
  getCurrentPosition: async () => ({
    longitude: mockCenter[0],
    latitude: mockCenter[1],
    timestamp: 0,
  }),
}));

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

/** What the map shows of each call's answers, and whether a refusal is told. */
const calls: [call: string, shown: (state: RootState) => unknown, alerts: number][] = [
  ['/vehicles', ({ map }) => map.getAllVehicles.vehicles, 1],
  ['/physical-stations', ({ docking }) => docking.getDockingStations.dockingStations, 0],
  ['/smart-stations/stations', ({ map }) => map.OCPIStations.pointsData, 1],
  ['/smart-stations/pois', ({ map }) => map.pointsOfInterest.pointsData, 1],
  ['/smart-stations/categories', ({ map }) => map.pointsOfInterest.pointsData, 1],
  ['/rentals', ({ map }) => map.allRentals, 0],
  ['/bookings', ({ map }) => map.rental, 0],
];

const outages: [how: string, answer: () => Promise<Response>][] = [
  ['fails', async () => Response.json({ userMessage: 'Back in a minute.' }, { status: 503 })],
  ['hangs', () => new Promise(() => {})],
  ['is empty', async () => new Response('')],
];

/** Seconds: longer than the slowest of these calls rests before it is repeated. */
const WHILE = 65;
const DAY = 24 * 60 * 60 * 1000;

test('whatever stops answering, the map keeps what it shows, tells it once and goes on by itself', async () => {
  const app = await openApp();
  const rider = app.operator.control.rider('holding@fernwick.example');
  // The hold outlasts all of this.
  for (const ride of rider ? currentRides(rider) : [])
    Object.assign(ride, { endTime: Number(ride.endTime) + DAY });
  await app.start();
  await app.signIn('holding');
  const [longitude, latitude] = mockCenter;
  app.dispatch(setRegionInfo({ latitude, longitude, rad: 5 }));
  app.dispatch(startDispatchEveryMinutes());
  await pass(1000 * WHILE);

  const wrong: string[] = [];
  for (const [call, shown, alerts] of calls)
    for (const [how, answer] of outages) {
      const look = () => JSON.stringify(shown(app.state()));
      const before = look();
      let asked = 0;
      app.intercept(async (request) => {
        if (!new URL(request.url).pathname.endsWith(call)) return;
        asked += 1;
        return answer();
      });
      let told = 0;
      for (let second = 0; second < WHILE; second++) {
        await pass(1000);
        if (!openAlert()) continue;
        told += 1;
        pressAlertButton('OK');
      }
      const during = look();
      app.intercept(null);
      app.sent();
      await pass(1000 * WHILE);
      const isBack = app.sent().includes(`GET ${call}`) && look() === before;
      const holds =
        asked > 0 &&
        told === (how === 'fails' ? alerts : 0) &&
        during === before &&
        isBack &&
        before.length > 2;
      if (!holds)
        wrong.push(`${call} ${how}: asked ${asked} times, told ${told} times, ${before} → ${during}`);
    }
  expect(wrong).toEqual([]);
});
