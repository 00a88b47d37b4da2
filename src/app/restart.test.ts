import { RentalService } from '#/backend/queries';
import { setAppState } from '#/foundation/actions/auth';
import { NavigationService } from '#/foundation/navigation';
import { secureStorage } from '#/platform/secure-storage';
import { storage } from '#/platform/storage';
import {
  createReservation,
  getActiveRental,
  getEndRentalRequirements,
  rentalOperation,
} from '#/rental/actions';
import { marksIn, openApp, openSignedIn, pass, uninstallApp } from '#tests/app';

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

test('a ride goes on when the system ends the app in the middle of something', async () => {
  const app = await openApp();
  await app.start();
  await app.signIn('riding');
  const rental = app.state().map.allRentals[0]!;
  app.intercept(() => new Promise(() => {}));
  app.dispatch(rentalOperation({ rentalId: rental.id, state: 'PARK' }));
  app.dispatch(createReservation({ startRentalState: 'RESERVATION', vehicleId: 10001 }));
  app.dispatch(getEndRentalRequirements({ rental }));
  await pass(5000);
  expect(marksIn(app.state().map)).toEqual(
    expect.arrayContaining(['rentalOperation.inProgress', 'createReservation.inProgress']),
  );

  const reopened = await openApp(app.operator);
  const { map } = reopened.state();
  expect([map.rental.id, map.allRentals.map(({ id }) => id)]).toEqual([rental.id, [rental.id]]);
  expect(marksIn(reopened.state().map)).toEqual([]);

  await reopened.start();
  expect(reopened.state().map.rental).toMatchObject({ id: rental.id, phaseState: 'DRIVING' });
  reopened.dispatch(rentalOperation({ rentalId: rental.id, state: 'PARK' }));
  await pass();
  expect(reopened.state().map.rental).toMatchObject({ phaseState: 'PARKING' });
  expect(marksIn(reopened.state().map)).toEqual([]);
});

test('the second start shows the map with the ride before any answer, and then asks for everything', async () => {
  const app = await openSignedIn(undefined, 'riding');
  app.intercept(() => new Promise((resolve) => setTimeout(resolve, 1000)));
  const { auth, map } = app.state();
  expect([auth.appLoaded, auth.isAuthorized, map.rental.state]).toEqual([true, true, 'ACTIVE']);
  const { data } = RentalService.endpoints.getActiveRentals.select()(app.state());
  expect(data?.map(({ id }) => id)).toEqual([map.rental.id]);
  expect(app.sent()).toEqual([]);

  await app.start();
  await pass(30_000);
  expect(app.sent()).toEqual(
    expect.arrayContaining([
      'GET /settings',
      'GET /branches',
      'GET /branches/resolve',
      'GET /tutorials',
      'GET /customers',
      'GET /rentals',
      'GET /promotions',
      'GET /balances',
      'GET /onboarding/next-step',
      'POST /userevents',
    ]),
  );
});

test('a ride that ended while the app was closed shows its summary as soon as there are screens', async () => {
  const push = jest.spyOn(NavigationService, 'push').mockImplementation();
  let mount = () => {};
  const mounted = new Promise<void>((resolve) => {
    mount = resolve;
  });
  jest.spyOn(NavigationService, 'whenReady').mockReturnValue(mounted);
  const app = await openApp();
  await app.start();
  await app.signIn('riding');
  const rental = app.state().map.allRentals[0]!;
  await pass(5000);
  const { control } = app.operator;
  control.endRides(control.rider('riding@fernwick.example')!);

  const reopened = await openApp(app.operator);
  await reopened.start();
  expect([reopened.state().auth.appLoaded, push.mock.calls.length]).toEqual([true, 0]);
  mount();
  await pass();
  expect(push).toHaveBeenCalledWith('Summary', { rental: expect.objectContaining({ id: rental.id }) });
});

test.each([
  ['before the ride has come', true],
  ['with the summary open in a pocket', false],
])(
  'what a ride has cost is told at the next start when the phone ended the app %s, and only once',
  async (_, isLate) => {
    const push = jest.spyOn(NavigationService, 'push').mockClear().mockImplementation();
    jest.spyOn(NavigationService, 'whenReady').mockResolvedValue();
    const app = await openSignedIn(undefined, 'riding');
    await app.start();
    const { control } = app.operator;
    control.endRides(control.rider('riding@fernwick.example')!);
    if (isLate)
      app.intercept(async ({ url }) => (/rentals\/\d+$/.test(url) ? new Promise(() => {}) : undefined));
    else app.dispatch(setAppState('background'));
    app.dispatch(getActiveRental());
    await pass(5000);
    expect([app.state().map.allRentals, push.mock.calls.length]).toEqual([[], isLate ? 0 : 1]);
    push.mockClear();

    for (const _ of ['the next start', 'the one after']) {
      const reopened = await openApp(app.operator);
      await reopened.start();
      await pass(100);
      expect(push).toHaveBeenCalledTimes(1);
    }
  },
);

test('a ride that was stored is there without a connection', async () => {
  const app = await openApp();
  await app.start();
  await app.signIn('riding');
  const { rental } = app.state().map;
  await pass(5000);
  const reopened = await openApp(app.operator);
  reopened.setReachable(false);
  await reopened.start();
  await pass(60_000);
  const { auth, map } = reopened.state();
  expect([auth.appLoaded, auth.isAuthorized, map.rental.id]).toEqual([true, true, rental.id]);
  expect(marksIn(reopened.state())).toEqual([]);
});

test('tokens whose operator is forgotten reach nobody, however slowly the phone reads them', async () => {
  const app = await openApp();
  await app.start();
  await app.signIn();
  await secureStorage.setItem('LOCK', 'key');
  await storage.clear();
  const read = secureStorage.getItem;
  const readSlowly = (key: string) =>
    new Promise<string | null>((resolve) => setTimeout(() => resolve(read(key)), 500));
  const reading = jest.spyOn(secureStorage, 'getItem').mockImplementation(readSlowly);

  const reopened = await openApp(app.operator);
  await pass(1000);
  reading.mockRestore();
  expect(reopened.state().credentials.accessToken).toBe('');
  expect(await Promise.all(['TOKEN', 'REFRESHTOKEN', 'LOCK'].map(secureStorage.getItem))).toEqual([
    null,
    null,
    null,
  ]);
});
