import type { UnknownAction } from '@reduxjs/toolkit';
import { NavigationService } from '#/foundation/navigation';
import type { Rental } from '#/foundation/records';
import { openAlert, pressAlertButton } from '#/platform/alert';
import { marksIn, openApp, openSignedIn, pass, uninstallApp } from '#tests/app';
import type { Fault } from '../../sandbox/engine/faults';
import { vehiclesOf } from '../../sandbox/fleet/vehicles';
import { rateOf } from '../../sandbox/money/prices';
import { currentRides, ridesBy, tell } from '../../sandbox/rides/rides';
import { createReservation, getEndRentalRequirements, rentalOperation } from './actions';

/** A whole ride, once for each of its calls with that call going wrong, by a rider who taps until it works. */

const SCOOTER = 1;
const MINUTE = 60_000;

type App = Awaited<ReturnType<typeof openApp>>;

const operate = (state: 'START' | 'PARK' | 'DRIVE') => (ride: Rental) =>
  rentalOperation({ rentalId: ride.id, state });

interface Step {
  name: string;
  tap(ride: Rental, vehicleId: number): UnknownAction;
  /** What the rider has then, and for how many minutes. */
  leadsTo: string;
  minutes: number;
  call: string;
}
const steps: Step[] = [
  {
    name: 'hold',
    tap: (_, vehicleId) => createReservation({ startRentalState: 'RESERVATION', vehicleId }),
    leadsTo: 'RESERVATION',
    minutes: 1,
    call: '/rentals',
  },
  { name: 'start', tap: operate('START'), leadsTo: 'DRIVING', minutes: 3, call: '/rentals/*/operation' },
  { name: 'park', tap: operate('PARK'), leadsTo: 'PARKING', minutes: 2, call: '/rentals/*/operation' },
  { name: 'drive on', tap: operate('DRIVE'), leadsTo: 'DRIVING', minutes: 1, call: '/rentals/*/operation' },
  {
    name: 'end',
    tap: (rental) => getEndRentalRequirements({ rental, takePhotoAfterRental: false }),
    leadsTo: 'nothing',
    minutes: 1,
    call: '/rentals/*/operation',
  },
];

const phaseOf = (rides: readonly Rental[]) =>
  rides.map(({ phaseState, state }) => phaseState ?? state).join() || 'nothing';
const facts = (rides: readonly Rental[]) =>
  rides.map(({ id, state, phaseState }) => `${id} ${state} ${phaseState}`).join();

const push = jest.spyOn(NavigationService, 'push').mockImplementation();
const summaries = () =>
  push.mock.calls.flatMap(([route, params]) =>
    route === 'Summary' ? [(params as { rental: Rental }).rental] : [],
  );

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(NavigationService, 'whenReady').mockResolvedValue();
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

async function open() {
  const app = await openSignedIn();
  await app.start();
  await pass(5000);
  return app;
}

const riderOf = ({ operator }: App) => operator.control.rider('demo@fernwick.example')!;

const isWaiting = (app: App) =>
  marksIn(app.state().map).some((mark) =>
    /^(createReservation|rentalOperation|endRentalRequirements)\./.test(mark),
  );

/** Minutes in cents, as the operator's price list has them. */
function priceOf(driven: number, parked: number) {
  const rate = rateOf(SCOOTER);
  const begun = (time: number) => Math.ceil(time / MINUTE);
  return (rate.unlock + begun(driven) * rate.minute + begun(parked) * rate.parkedMinute) / 100;
}

/** Rides from the first tap to the last, and says all that a rider would complain about. */
async function ride(app: App, onTap?: (step: Step) => Promise<App | undefined>) {
  const complaints: string[] = [];
  const rider = riderOf(app);
  const before = ridesBy(rider).length;
  const vehicle = vehiclesOf(rider.tenant).findLast(({ categoryId }) => categoryId === SCOOTER)!;
  const watch: Record<string, { tapped: number; seen: number }> = {};
  push.mockClear();

  for (const step of steps) {
    const rides = () => app.state().map.allRentals as Rental[];
    watch[step.name] = { tapped: Date.now(), seen: 0 };
    for (let tries = 0; phaseOf(rides()) !== step.leadsTo && tries < 3; tries++) {
      app.dispatch(step.tap(rides()[0]!, vehicle.id));
      app = (await onTap?.(step)) ?? app;
      await pass(1000);
      for (let seconds = 1; isWaiting(app) && seconds < 60; seconds++) await pass(1000);
      if (isWaiting(app)) complaints.push(`${step.name}: waits for more than a minute`);
      const isAnswered = () => phaseOf(rides()) === step.leadsTo || openAlert();
      for (let seconds = 0; !isAnswered() && seconds < 15; seconds++) await pass(1000);
      const alert = openAlert();
      if (phaseOf(rides()) !== step.leadsTo && !alert) complaints.push(`${step.name}: failed without a word`);
      if (phaseOf(rides()) === step.leadsTo && alert)
        complaints.push(`${step.name}: worked, but "${alert.title}"`);
      if (alert) pressAlertButton(alert.buttons[0]!.text);
    }
    watch[step.name]!.seen = Date.now();
    await pass(step.minutes * MINUTE);
    const known = facts(currentRides(rider).map(tell));
    if (facts(rides()) !== known) complaints.push(`${step.name}: "${facts(rides())}" is "${known}"`);
  }

  const made = ridesBy(rider).slice(before).map(tell);
  const [bill] = made;
  const { start, park, 'drive on': drive, end } = watch as Record<string, { tapped: number; seen: number }>;
  const least = priceOf(park!.tapped - start!.seen + end!.tapped - drive!.seen, drive!.tapped - park!.seen);
  const most = priceOf(park!.seen - start!.tapped + end!.seen - drive!.tapped, drive!.seen - park!.tapped);
  const price = Number((bill?.price as { priceGross?: number } | undefined)?.priceGross);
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

/** The line delivers it twice, and the app gets the second answer. */
function deliverTwice(app: App, method: string, path: string) {
  const wanted = new RegExp(`${path.replaceAll('*', '\\d+')}/?(\\?|$)`);
  app.intercept(async (request) => {
    if (request.method !== method || !wanted.test(request.url)) return undefined;
    app.intercept(null);
    await app.operator.app.fetch(request.clone());
    return undefined;
  });
}

const anyCall = /./;
/** To read twice, or to lose what was read, is nothing new. */
const anyChange = /POST/;

test.each<[string, RegExp, Omit<Fault, 'path'> | null]>([
  ['fails', anyCall, { status: 500, body: {} }],
  ['hangs', anyCall, { delay: 10 * MINUTE }],
  ['works, and its answer gets lost', anyChange, { lost: 'after' }],
  ['is delivered twice', anyChange, null],
])(
  'a ride gets to its end and costs what it should when a call of it %s',
  async (_, which, fault) => {
    const app = await open();
    const { control, state } = app.operator;
    const calls = await listCalls(app);
    const changes = [
      'hold: POST /rentals',
      ...steps.slice(1).map(({ name }) => `${name}: POST /rentals/*/operation`),
    ];
    expect(calls).toEqual(expect.arrayContaining(changes));

    const complaints: Record<string, string[]> = {};
    for (const call of calls.filter((one) => which.test(one))) {
      const [name, method = '', pattern = ''] = call.split(/: | /);
      const nextId = (ridesBy(riderOf(app)).at(-1)?.id ?? 0) + 1;
      const path = pattern.replace('/rentals/*', `/rentals/${nextId}`);
      let isToCome = true;
      const found = await ride(app, async (step) => {
        if (step.name !== name || !isToCome) return undefined;
        isToCome = false;
        if (fault) control.fail({ ...fault, method, path });
        else deliverTwice(app, method, path);
        return undefined;
      });
      if (state.faults.length) found.push('never called');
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
      app.operator.control.fail({ method: 'POST', path: step.call, delay: MINUTE });
      await pass(1000);
      expect(isWaiting(app)).toBe(true);
      const next = await openApp(app.operator);
      await next.start();
      await pass(5000);
      return next;
    });
    expect([isKilled, complaints]).toEqual([true, []]);
  },
);
