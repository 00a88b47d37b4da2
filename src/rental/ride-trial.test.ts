import type { UnknownAction } from '@reduxjs/toolkit';
import { NavigationService } from '#/foundation/navigation';
import type { Rental, Vehicle } from '#/foundation/records';
import { openAlert, pressAlertButton } from '#/platform/alert';
import { handles } from '#/platform/browser/handles';
import { takePhoto } from '#/rental-end/after-ride';
import { clearSavedParts, reportDamage, resetImagesAndFiles, takePhotoDamage } from '#/rental-end/damage';
import { createOperator, marksIn, openApp, openSignedIn, pass, uninstallApp } from '#tests/app';
import type { Fault } from '../../sandbox/engine/state';
import { categoriesOf } from '../../sandbox/fleet/categories';
import { damagesOf } from '../../sandbox/fleet/damages';
import { vehiclesOf } from '../../sandbox/fleet/vehicles';
import { extensionPrices, rateOf } from '../../sandbox/money/prices';
import { currentRides, ridesBy, tell } from '../../sandbox/rides/rides';
import {
  createReservation,
  extendReservationTime,
  getActiveRental,
  getEndRentalRequirements,
  parkingReportCompleted,
  preRentalDamageReportComplete,
  preRentalDamageReportOpened,
  rentalOperation,
} from './actions';

/**
 * A whole ride with all that an operator can ask for, once for each of its calls with that call going wrong, by a
 * rider who taps until it works.
 */

const SCOOTER = 1;
const MINUTE = 60_000;
const FREE_MINUTES = 15;
const MORE_MINUTES = 15;
const NOTE = 'Beside the fountain';

type App = Awaited<ReturnType<typeof openApp>>;

const photo = { photoName: 'photo.jpg', type: 'image/jpg', uri: 'data:image/jpeg;base64,AAAA' };

interface Step {
  name: string;
  tap(ride: Rental, vehicle: Vehicle, app: App): UnknownAction;
  /** Whether the app shows what this step leads to. The ride then goes on for some minutes. */
  isDone(ride: Rental | undefined, app: App): unknown;
  minutes: number;
  call: string;
}
const heldFor = (minutes: number) => (ride?: Rental) =>
  ride?.state === 'RESERVATION' &&
  Date.parse(`${ride.endTime}`) - Date.parse(`${ride.startTime}`) === minutes * MINUTE;
const isDriving = (ride?: Rental) => ride?.phaseState === 'DRIVING';

const steps: Step[] = [
  {
    name: 'hold',
    tap: (_, { id: vehicleId }) => createReservation({ startRentalState: 'RESERVATION', vehicleId }),
    isDone: heldFor(FREE_MINUTES),
    minutes: 1,
    call: '/rentals',
  },
  {
    name: 'buy time',
    tap: ({ id: rentalId }) => extendReservationTime({ rentalId, time: MORE_MINUTES }),
    isDone: heldFor(FREE_MINUTES + MORE_MINUTES),
    minutes: 1,
    call: '/rentals/*/buy-reservation',
  },
  {
    name: 'scan',
    tap: ({ id: rentalId }, { code: vehicleCode }) =>
      rentalOperation({ rentalId, state: 'START', vehicleCode }),
    isDone: isDriving,
    minutes: 3,
    call: '/rentals/*/operation',
  },
  {
    name: 'photograph a damage',
    tap: () => takePhotoDamage(photo),
    isDone: (_, app) => app.state().damage.takePhotoDamage.file.length,
    minutes: 0,
    call: '/files/',
  },
  {
    name: 'report the damage',
    tap: ({ id: currentRentalId }, { id: vehicleId }, app) => {
      const files = app.state().damage.takePhotoDamage.file.map(({ id }) => ({ id }));
      return reportDamage({ vehicleId, currentRentalId, part: 'bell', description: 'Silent', files });
    },
    isDone: (ride, app) => app.state().damage.savedParts[ride?.vehicle?.id ?? 0]?.bell,
    minutes: 0,
    call: '/vehicles/*/damages',
  },
  {
    name: 'park',
    tap: ({ id: rentalId }) => rentalOperation({ rentalId, state: 'PARK' }),
    isDone: (ride) => ride?.phaseState === 'PARKING',
    minutes: 2,
    call: '/rentals/*/operation',
  },
  {
    name: 'drive on',
    tap: ({ id: rentalId }) => rentalOperation({ rentalId, state: 'DRIVE' }),
    isDone: isDriving,
    minutes: 1,
    call: '/rentals/*/operation',
  },
  {
    name: 'end',
    tap: (rental) => getEndRentalRequirements({ rental, takePhotoAfterRental: true }),
    isDone: (ride) => !ride,
    minutes: 1,
    call: '/rentals/*/operation',
  },
];

const facts = (rides: readonly Rental[]) =>
  rides.map(({ id, state, phaseState }) => `${id} ${state} ${phaseState ?? ''}`).join();

const push = jest.spyOn(NavigationService, 'push').mockImplementation();
const summaries = () =>
  push.mock.calls.flatMap(([route, params]) =>
    route === 'Summary' ? [(params as { rental: Rental }).rental] : [],
  );

/** Screens that the app opens during a ride, and what the rider says there. */
const answers: Record<string, (params: { rentalId?: number }) => UnknownAction[]> = {
  DamageReport: ({ rentalId }) => [preRentalDamageReportOpened(rentalId), preRentalDamageReportComplete()],
  TakePhoto: ({ rentalId }) => [takePhoto({ ...photo, rentalId })],
  ParkingReportScreen: () => [parkingReportCompleted({ parkingReport: { note: NOTE } })],
};
let openScreen = '';
const seeScreens = (app: App) => {
  openScreen = '';
  jest.spyOn(NavigationService, 'isOpen').mockImplementation((route) => route === openScreen);
  jest.spyOn(NavigationService, 'navigate').mockImplementation((route, params) => {
    openScreen = route;
    const says = answers[route];
    if (says) setTimeout(() => says(params ?? {}).forEach(app.dispatch), 1000);
  });
};

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(NavigationService, 'whenReady').mockResolvedValue();
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

async function open() {
  handles.permissions.camera = 'granted';
  const operator = createOperator({ vehicles: 20 });
  const scooter = categoriesOf(operator.control.tenant()).find(({ id }) => id === SCOOTER)!;
  Object.assign(scooter.appProperties!, { requireDamageReportAtRentalStart: true });
  operator.control.setSetting('rental', { parkingReport: true });
  const app = await openSignedIn(operator);
  seeScreens(app);
  await app.start();
  await pass(5000);
  return app;
}

const riderOf = ({ operator }: App) => operator.control.rider('demo@fernwick.example')!;

const isWaiting = (app: App) =>
  marksIn(app.state()).some((mark) =>
    /^(map.(createReservation|reservationExtension|rentalOperation|endRentalRequirements)|verification.takePhoto|damage.*)\./.test(
      mark,
    ),
  );

/** What so many minutes cost in cents, by the operator's price list. */
function priceOf(driven: number, parked: number) {
  const rate = rateOf(SCOOTER);
  const begun = (time: number) => Math.ceil(time / MINUTE);
  const held = extensionPrices[MORE_MINUTES]!;
  return (held + rate.unlock + begun(driven) * rate.minute + begun(parked) * rate.parkedMinute) / 100;
}

/** Rides from the first tap to the last, and says all that a rider would complain about. */
async function ride(app: App, onTap?: (step: Step) => Promise<App | undefined>) {
  const complaints: string[] = [];
  let wasKilled = false;
  const rider = riderOf(app);
  const before = ridesBy(rider).length;
  const vehicle = vehiclesOf(rider.tenant).findLast(({ categoryId }) => categoryId === SCOOTER)!;
  const watch: Record<string, { tapped: number; seen: number }> = {};
  const reported = damagesOf(vehicle).filter(({ state }) => state === 'REPORTED').length;
  vehicle.parkingReport = undefined;
  push.mockClear();
  // The screens forget these when they are left.
  app.dispatch(resetImagesAndFiles());
  app.dispatch(clearSavedParts());

  for (const step of steps) {
    const rides = () => app.state().map.allRentals as Rental[];
    watch[step.name] = { tapped: Date.now(), seen: 0 };
    const isDone = () => Boolean(step.isDone(rides()[0], app));
    for (let tries = 0; !isDone() && tries < 3; tries++) {
      app.dispatch(step.tap(rides()[0]!, vehicle, app));
      const reopened = await onTap?.(step);
      wasKilled ||= Boolean(reopened);
      app = reopened ?? app;
      await pass(1000);
      for (let seconds = 1; isWaiting(app) && seconds < 60; seconds++) await pass(1000);
      if (isWaiting(app)) complaints.push(`${step.name}: waits for more than a minute`);
      for (let seconds = 0; !isDone() && !openAlert() && seconds < 15; seconds++) {
        // The map asks for the rides every few seconds.
        if (seconds % 6 === 5) app.dispatch(getActiveRental());
        await pass(1000);
      }
      const alert = openAlert();
      if (!isDone() && !alert && !reopened) complaints.push(`${step.name}: failed without a word`);
      if (isDone() && alert && !alert.title.startsWith('Thank you'))
        complaints.push(`${step.name}: worked, but "${alert.title}"`);
      if (alert) pressAlertButton(alert.buttons[0]!.text);
    }
    watch[step.name]!.seen = Date.now();
    await pass(step.minutes * MINUTE);
    const known = facts(currentRides(rider).map(tell));
    if (facts(rides()) !== known) complaints.push(`${step.name}: "${facts(rides())}" is "${known}"`);
  }

  // The map goes on asking for the rides, also when the last call has been given up.
  await pass(40_000);
  app.dispatch(getActiveRental());
  await pass(1000);

  const made = ridesBy(rider).slice(before).map(tell);
  const [bill] = made;
  const {
    scan: start,
    park,
    'drive on': drive,
    end,
  } = watch as Record<string, { tapped: number; seen: number }>;
  const least = priceOf(park!.tapped - start!.seen + end!.tapped - drive!.seen, drive!.tapped - park!.seen);
  const most = priceOf(park!.seen - start!.tapped + end!.seen - drive!.tapped, drive!.seen - park!.tapped);
  const price = Number((bill?.price as { priceGross?: number } | undefined)?.priceGross);
  const reports = damagesOf(vehicle).filter(({ state }) => state === 'REPORTED').length - reported;
  // An unfinished report doesn't outlive the app.
  if (reports < 1 || (reports > 1 && !wasKilled)) complaints.push(`${reports} reports of one damage`);
  if (JSON.stringify(vehicle.parkingReport) !== JSON.stringify({ note: NOTE }))
    complaints.push('nobody knows where it stands');
  if (made.length !== 1 || bill?.state !== 'ENDED') complaints.push(`made ${facts(made)}`);
  if (!(price >= least && price <= most)) complaints.push(`costs ${price}, not ${least} to ${most}`);
  const shown = summaries().map(({ id, price: seen }) => [id, (seen as { priceGross: number }).priceGross]);
  if (JSON.stringify(shown) !== JSON.stringify([[bill?.id, price]]))
    complaints.push(`summaries: ${shown.join(' and ')}`);
  return complaints;
}

/** What a ride without trouble asks the operator for, and after which tap. */
async function listCalls(app: App) {
  const calls = new Set<string>();
  let tapped = '';
  const note = () => {
    for (const call of app.sent())
      if (tapped) calls.add(`${tapped}: ${call.replace(/\/\d+(?=\/|$)/g, '/*')}`);
  };
  const complaints = await ride(app, async ({ name }) => {
    note();
    tapped = name;
    return undefined;
  });
  note();
  expect(complaints).toEqual([]);
  return [...calls];
}

/** Delivers a call twice and gives the app the second answer. Not every operator knows the call by its key. */
function deliverTwice(app: App, method: string, path: string, hasKey: boolean) {
  const wanted = new RegExp(`${path.replaceAll('*', '\\d+')}/?(\\?|$)`);
  app.intercept(async (request) => {
    if (request.method !== method || !wanted.test(request.url)) return undefined;
    app.intercept(null);
    const first = request.clone();
    if (!hasKey) first.headers.delete('idempotency-key');
    await app.operator.app.fetch(first);
    return undefined;
  });
}

const anyCall = /./;
/** Calls that only read aren't among them: to read twice, or to lose what was read, changes nothing. */
const anyChange = /POST/;
const anyPhase = /POST \/rentals(\/\*\/operation)?$/;

type Trouble = Omit<Fault, 'path'> | 'twice' | 'twice without a key';

test.each<[string, RegExp, Trouble]>([
  ['is refused', anyCall, { status: 500 }],
  ['is refused without a reason', anyChange, { status: 500, body: {} }],
  ['hangs', anyCall, { delay: 10 * MINUTE }],
  ['works, and its answer gets lost', anyChange, { lost: 'after' }],
  ['is delivered twice', anyChange, 'twice'],
  ['is delivered twice, and refused the second time', anyPhase, 'twice without a key'],
])(
  'a ride gets to its end and costs what it should when a call of it %s',
  async (_, which, trouble) => {
    const app = await open();
    const { control, state } = app.operator;
    const calls = await listCalls(app);
    const changes = steps.map(({ name, call }) => `${name}: POST ${call}`);
    expect(calls).toEqual(expect.arrayContaining(changes));

    const complaints: Record<string, string[]> = {};
    for (const call of calls.filter((one) => which.test(one))) {
      const [, name, method = '', pattern = ''] = call.match(/(.*): (\S+) (.*)/) ?? [];
      const nextId = (ridesBy(riderOf(app)).at(-1)?.id ?? 0) + 1;
      const path = pattern.replace('/rentals/*', `/rentals/${nextId}`);
      let isToCome = true;
      const found = await ride(app, async (step) => {
        if (step.name !== name || !isToCome) return undefined;
        isToCome = false;
        if (typeof trouble === 'object') control.fail({ ...trouble, method, path });
        else deliverTwice(app, method, path, trouble === 'twice');
        return undefined;
      });
      if (isToCome || state.faults.length) found.push('never called');
      if (found.length) complaints[call] = found;
      state.faults.splice(0);
      app.intercept(null);
      control.endRides(riderOf(app));
      await pass(2 * MINUTE);
    }
    expect(complaints).toEqual({});
  },
  120_000,
);

test.each(steps.map(({ name }) => name))(
  'a ride goes on when the app ends right after the tap on %s',
  async (name) => {
    const app = await open();
    let isKilled = false;
    const complaints = await ride(app, async (step) => {
      if (step.name !== name || isKilled) return undefined;
      isKilled = true;
      const { control, state } = app.operator;
      control.fail({ method: 'POST', path: step.call, delay: MINUTE });
      for (let seconds = 0; state.faults.length && seconds < 10; seconds++) await pass(1000);
      expect([isWaiting(app), state.faults]).toEqual([true, []]);
      const next = await openApp(app.operator);
      seeScreens(next);
      await next.start();
      await pass(5000);
      return next;
    });
    expect([isKilled, complaints]).toEqual([true, []]);
  },
);
