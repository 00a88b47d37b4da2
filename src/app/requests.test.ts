import * as pushToken from '#/backend/push-token';
import * as bookings from '#/bookings/actions';
import * as docking from '#/bookings/docking-stations';
import * as auth from '#/foundation/actions/auth';
import { toFailure } from '#/foundation/failure';
import type { RootState } from '#/foundation/store';
import { deepEqual } from '#/foundation/values';
import { addAppListener } from '#/foundation/workflow/listeners';
import { groupRideStarted } from '#/group-ride/state';
import * as external from '#/onboarding/verification/external';
import * as identity from '#/onboarding/verification/identity';
import * as verification from '#/onboarding/verification/state';
import * as payment from '#/payment/actions';
import * as packages from '#/payment/products/packages';
import * as vouchers from '#/payment/products/vouchers';
import { forgetAlerts, openAlert, pressAlertButton } from '#/platform/alert';
import * as business from '#/profile/business/state';
import * as map from '#/rental/actions';
import * as damage from '#/rental-end/damage';
import { center, createOperator, marksIn, openApp, pass, uninstallApp } from '#tests/app';

jest.setTimeout(120_000);

const isAction = (value: unknown): value is { type: string } =>
  typeof value === 'function' && typeof (value as { type?: unknown }).type === 'string';

const types = [
  ...[auth, map, pushToken, bookings, docking, verification],
  ...[payment, packages, vouchers, business, damage],
]
  .flatMap((module) => Object.values<unknown>(module))
  .flatMap((creator) => (isAction(creator) ? creator.type : []));

/** Every request of the app. Each has a failure of the same name, but for the two that are named here. */
const requests = [
  ...types.filter((type) => types.includes(`${type} fail`)),
  map.extendReservationTime.type,
  map.multipleVehiclesPickUps.type,
];
const isForVisitors = (type: string) => /Login|sign.in with|sign up|forgot/i.test(type);
const forVisitors = requests.filter(isForVisitors);
const forRiders = requests.filter((type) => !isForVisitors(type));

/**
 * Whether no workflow answers the request when it is sent alone; the test does. It usually comes along with
 * the upcoming bookings.
 */
const isUnanswered = (type: string) => type === bookings.getDetailedActiveBooking.type;
/** Requests that ask the phone or the store, not the operator. */
const local = [
  auth.checkCameraPermission.type,
  map.getPricingInfo.type,
  map.setPosition.type,
  business.cancelBusiness.type,
];

/** A payload for every request: each takes of it what it needs. */
const payload = {
  id: 1,
  rentalId: 1,
  vehicleId: 10,
  bookingId: 4,
  params: { branchId: 2, vehicleCategoryId: 1, additions: [] },
  multipleBookings: [4, 5],
  branchId: 2,
  vehicleCategoryId: 1,
  stations: [1],
  code: 'ABC123',
  voucherCode: 'WELCOME',
  packageToBuy: { packageCode: 'CREDIT20' },
  packageCode: 'CREDIT20',
  pushMethod: 'IDEAL',
  cardInfo: { number: '4242424242424242', holderName: 'Demo Rider' },
  token: 'tok_4242',
  sourceId: 'card_1',
  balanceId: 11,
  pageNumber: 0,
  email: 'a@fernwick.example',
  phoneNumber: '+4366000000',
  forceFetch: true,
  time: 15,
  startRentalState: 'RESERVATION',
  state: 'PARK',
  rental: { id: 1, vehicle: { id: 10, categoryId: 1 } },
  navigation: { navigate() {} },
  navigateToWallet() {},
  page: 0,
  userGroupId: 1,
  calendar: { startTime: '2099-01-01T12:00:00Z' },
  startLat: 46.1,
  startLng: -24.6,
  endLat: 46.101,
  endLng: -24.6,
  paper: 'licence',
  photoName: 'LICENCE',
  type: 'image/png',
  uri: 'data:image/png;base64,AAAA',
};
/** An answer to every request: a list and a record at once. */
const answer = Object.assign([], { data: [], balanceHistory: [] });

const plays = {
  answered: async () => undefined,
  refused: async () => Response.json({ errorCode: 'X1', userMessage: 'No.' }, { status: 409 }),
  'answered with nothing': async () => new Response(''),
  lost: async () => {
    throw new TypeError('Network request failed');
  },
};

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

async function start() {
  const operator = createOperator({ vehicles: 20 });
  operator.control.setSetting('navigation', { veriff: true });
  operator.control.setSetting('map', { routeKey: 'key' });
  operator.control.setSetting('payment.methods', { provider: 'CHECKOUT' });
  const app = await openApp(operator);
  const fresh = app.state();
  await app.start();
  return {
    ...app,
    fresh,
    async ask(type: string) {
      // Some requests are about what the rider looks at, so there has to be something.
      app.dispatch(map.setRegionInfo({ longitude: center[0], latitude: center[1], rad: 5 }));
      app.dispatch(map.setPositionSuccess(`${center[1]};${center[0]}`));
      app.dispatch({ type, payload });
      await pass();
    },
    async leave() {
      app.dispatch(auth.logoutUser());
      await pass();
    },
  };
}

test.each(Object.entries(plays))('a request that is %s leaves no sign of progress', async (name, play) => {
  const { ask, leave, dispatch, state, intercept, signIn } = await start();
  const [ending, outcome] = name === 'answered' ? ['success', answer] : ['fail', toFailure(name)];
  const stopAnswering = dispatch(
    addAppListener({
      predicate: ({ type }) => requests.includes(type) && isUnanswered(type),
      effect: ({ type }) => void dispatch({ type: `${type} ${ending}`, payload: outcome }),
    }),
  ) as unknown as () => void;

  const stillRunning: Record<string, string[]> = {};
  const sent = new Set<string>();
  const follow = async (type: string) => {
    let calls = 0;
    intercept(() => {
      calls++;
      return play();
    });
    await ask(type);
    if (calls) sent.add(type);
    await pass(60_000);
    intercept(null);
    // Meanwhile the app may be fetching what got lost.
    await pass(5000);
    const marks = marksIn(state());
    if (marks.length) stillRunning[type] = marks;
  };
  for (const type of forVisitors) await follow(type);
  await leave();
  await signIn();
  for (const type of forRiders) await follow(type);
  stopAnswering();

  expect(stillRunning).toEqual({});
  const silent = requests.filter((type) => !sent.has(type));
  expect(silent).toEqual(requests.filter((type) => isUnanswered(type) || local.includes(type)));
});

/** What the app changes by itself: nobody waits for it, so nobody hears of it. */
const byItself = [auth.newUserEvent.type, pushToken.postOneSignalToken.type];

/** What becomes of a change and of all that is asked after it. "hanging": the line is up, and no answer ever comes. */
const fates = ['lost', 'empty', 'hanging'];
/** Seconds within which a rider has heard that no answer comes. */
const LIMIT = 32;

test.each(fates)('a lost change is told once, in time, and never as done (look-ups: %s)', async (fate) => {
  const { ask, intercept, signIn } = await start();
  await signIn('business');
  const told: Record<string, string[]> = {};
  for (const type of forRiders) {
    let isLost = false;
    intercept(async ({ method, url }) => {
      if (method !== 'GET' && !url.endsWith('/refresh-token')) isLost = true;
      if (!isLost) return undefined;
      // From then on nobody can say what became of it.
      if (fate === 'hanging') return new Promise(() => {});
      if (method === 'GET' && fate === 'empty') return new Response('');
      throw new TypeError('Network request failed');
    });
    await ask(type);
    const titles: string[] = [];
    for (let second = 0; second < 60; second++) {
      await pass(1000);
      for (let alert = openAlert(); alert; alert = openAlert()) {
        titles.push(second < LIMIT ? alert.title : `${alert.title}, after ${second} seconds`);
        pressAlertButton(alert.buttons[0]?.text ?? '');
      }
    }
    intercept(null);
    if (isLost) told[type] = titles;
  }
  const { [packages.buyPackage.type]: bought, ...others } = told;
  expect(bought).toEqual(['Payment processing']);
  expect(Object.keys(others).length).toBeGreaterThan(30);
  for (const [type, titles] of Object.entries(others)) {
    expect([type, titles]).toEqual([type, byItself.includes(type) ? [] : ['Slow internet connection']]);
  }
});

/** Requests that go on after a logout, for whoever comes. */
const ofOperator = [auth.isSignedIn.type, auth.getAppSettingsByKey.type];
const withoutOperator = ({ auth, map, docking, ...state }: RootState) => ({
  ...state,
  isAuthorized: auth.isAuthorized,
  customer: auth.getCustomer,
  rides: map.allRentals,
});

test('an answer that comes after a logout finds everything clean, and leaves it so', async () => {
  const { ask, leave, dispatch, intercept, signIn, ...app } = await start();
  // Each rider has a session of their own, whatever is left of the last one.
  const withoutSession = ({ credentials, ...state }: RootState) => ({
    ...state,
    credentials: { ...credentials, session: 0 },
  });
  const state = () => withoutSession(app.state());
  const fresh = withoutSession(app.fresh);
  await signIn('business');
  for (const left of [
    external.updateVerificationStatus('VERIFIED'),
    identity.updateVerificationStatus('VERIFIED'),
    payment.setSelectedBalance('business'),
    groupRideStarted(),
  ])
    dispatch(left);
  await leave();
  const clean = state();
  const differing = (one: object, other: object) =>
    Object.entries(one).flatMap(([name, value]) =>
      deepEqual(value, (other as Record<string, unknown>)[name]) ? [] : [name],
    );
  // These outlive a rider: what the operator offers, and in which colours.
  expect(differing(fresh, clean)).toEqual(['auth', 'theming', 'credentials']);
  expect(clean.auth).toEqual({ ...fresh.auth, tenantFeatures: clean.auth.tenantFeatures });
  expect(Object.values(clean.credentials).some(Boolean)).toBe(false);

  const changed: Record<string, string[]> = {};
  for (const type of requests) {
    if (!isForVisitors(type)) await signIn();
    const waiting: (() => void)[] = [];
    intercept(() => new Promise((resolve) => waiting.push(() => resolve(undefined))));
    await ask(type);
    await leave();
    intercept(null);
    for (const arrive of waiting) arrive();
    await pass(60_000);
    const names =
      ofOperator.includes(type) || isForVisitors(type)
        ? differing(withoutOperator(clean), withoutOperator(state()))
        : differing(clean, state());
    if (openAlert()) names.push(`alert: ${openAlert()?.message}`);
    forgetAlerts();
    if (names.length) changed[type] = names;
    await leave();
  }
  expect(changed).toEqual({});
});
