import { NavigationService } from '#/foundation/navigation';
import type { BluetoothMode, Rental, RentalOperation } from '#/foundation/records';
import { openAlert, pressAlertButton } from '#/platform/alert';
import { handles, type LockTrouble } from '#/platform/browser/handles';
import { createOperator, type Operator, openApp, openSignedIn, pass, uninstallApp } from '#tests/app';
import { bookingToPickUp } from '../../../sandbox/bookings/bookings';
import { categoriesOf } from '../../../sandbox/fleet/categories';
import { vehiclesOf } from '../../../sandbox/fleet/vehicles';
import {
  createReservation,
  getActivebookingVehicle,
  getActiveRental,
  getEndRentalRequirements,
  getPickUpVehicle,
  pickUpVehicle,
  rentalOperation,
} from '../actions';
import { selectIsRideChanging } from '../selectors';
import { selectIsShut } from './support';

/** Whole rides with each maker's locks, while those are well, slow, or leave the rider standing. */

const days: (LockTrouble | null)[] = [null, 'slow', 'away', 'jammed', 'silent', 'breaks off'];
/** Seconds after which the buttons must work again, however the lock behaves. */
const PATIENCE = 45;

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(NavigationService, 'whenReady').mockResolvedValue();
  jest.spyOn(NavigationService, 'push').mockImplementation();
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(console, 'debug').mockImplementation();
  Object.assign(handles, { locks: {}, lockTrouble: null });
  await uninstallApp();
});

/** A rider beside a vehicle with such a lock. */
async function open(categoryId: number, bluetooth: BluetoothMode, disallowedRentalOperations: string[] = []) {
  const operator = createOperator({ vehicles: 200 });
  const tenant = operator.control.tenant();
  const category = categoriesOf(tenant).find(({ id }) => id === categoryId);
  Object.assign(category!.appProperties!, { bluetooth });
  category!.sharedProperties = { disallowedRentalOperations };
  const app = await openSignedIn(operator);
  await app.start();
  await pass(5000);

  const vehicle = vehiclesOf(tenant).find((each) => each.categoryId === categoryId)!;
  let read = 0;
  const ride = () => (app.state().map.allRentals as Rental[])[0];
  const phase = () => ride()?.phaseState ?? ride()?.state ?? 'none';
  const untilFree = async () => {
    let seconds = 0;
    do await pass(1000);
    while (++seconds < 120 && selectIsRideChanging(app.state()));
    return seconds;
  };
  const taps = {
    START: () =>
      phase() === 'RESERVATION'
        ? rentalOperation({ rentalId: ride()!.id, state: 'START' })
        : createReservation({ startRentalState: 'ACTIVE', vehicleId: vehicle.id }),
    PARK: () => rentalOperation({ rentalId: ride()!.id, state: 'PARK' }),
    DRIVE: () => rentalOperation({ rentalId: ride()!.id, state: 'DRIVE' }),
    END: () => getEndRentalRequirements({ rental: ride()!, takePhotoAfterRental: false }),
  };
  return {
    app,
    vehicle,
    phase,
    untilFree,
    async tap(step: keyof typeof taps) {
      app.dispatch(taps[step]());
      const seconds = await untilFree();
      await pass(1000);
      return seconds;
    },
    /** What the operator has heard of since the last look, and whether the app or the operator moved the lock. */
    heard() {
      const calls = operator.control.received('POST /rentals/*/operation').splice(read);
      read += calls.length;
      return calls.map(({ body }) => {
        const { operationType, communicationChannel = '' } = body as Record<string, string>;
        return `${operationType} ${communicationChannel}`.trim();
      });
    },
  };
}

const steps = [
  ['START', 'DRIVING', 'open'],
  ['PARK', 'PARKING', 'closed'],
  ['DRIVE', 'DRIVING', 'open'],
  ['END', 'none', 'closed'],
] as const satisfies [RentalOperation, string, string][];

describe.each<BluetoothMode>(['MANDATORY', 'SUPPORTED'])('%s', (mode) => {
  test.each([
    ['ILOCKIT', 7],
    ['SEGWAY_QUECLINK', 8],
    ['INVERS', 9],
  ])('a ride with a lock of %s passes on each of its days', async (maker, categoryId) => {
    const { app, vehicle, phase, tap, heard, untilFree } = await open(categoryId, mode);
    const lock = `${maker}-${vehicle.code}`;
    const complaints: string[] = [];
    for (const day of days) {
      const isBad = day !== null && day !== 'slow';
      if (mode === 'MANDATORY') {
        app.dispatch(createReservation({ startRentalState: 'RESERVATION', vehicleId: vehicle.id }));
        await pass(2000);
      }
      for (const [step, wanted, place] of steps) {
        const check = (what: string, seen: unknown, expected: unknown) => {
          if (`${seen}` !== `${expected}`) complaints.push(`${step}, ${day}: ${what} "${seen}"`);
        };
        const before = phase();
        const isPhase = step === 'PARK' || step === 'DRIVE';
        // A ride that has begun stays one. In all other steps the vehicle moves on only where the operator can do
        // it, too.
        const isRefused = isBad && mode === 'MANDATORY' && step !== 'START';
        heard();

        handles.lockTrouble = day;
        const seconds = await tap(step);
        if (seconds > PATIENCE) check('the buttons were blocked for', seconds, PATIENCE);
        check('the ride is', phase(), isRefused ? before : wanted);
        if (isRefused) check('the operator heard', heard(), '');
        else if (isPhase) check('the operator heard', heard(), `${step} ${isBad ? 'API' : 'BLE'}`);
        const alert = openAlert();
        const isHelpful = alert?.buttons.some(({ text }) => text === 'Call Support');
        check('help is offered', Boolean(isHelpful), isBad);

        handles.lockTrouble = null;
        if (alert && step === 'START') {
          pressAlertButton("Alright, let's try again");
          await untilFree();
        } else if (alert) pressAlertButton('OK');
        if (isRefused) {
          await tap(step);
          if (isPhase) check('at the next try, the operator heard', heard(), `${step} BLE`);
        }
        check('at last the ride is', phase(), wanted);
        check('at last the rider reads', openAlert()?.message, undefined);
        // Where the app couldn't move the lock, the operator has.
        if (isBad && !isRefused && step !== 'START') handles.locks[lock] = place;
        check('at last the lock is', handles.locks[lock], place);
      }
    }
    expect(complaints).toEqual([]);
  });
});

describe.each<BluetoothMode>(['MANDATORY', 'SUPPORTED'])('%s', (mode) => {
  test.each([
    ['ILOCKIT', 7],
    ['SEGWAY_QUECLINK', 8],
    ['INVERS', 9],
  ])('a lock of %s that closed for nothing opens again', async (maker, categoryId) => {
    const { app, vehicle, phase, tap, untilFree } = await open(categoryId, mode);
    const lock = () => handles.locks[`${maker}-${vehicle.code}`];
    const losePassing = (isDelivered: boolean) =>
      app.intercept(async (request) => {
        if (isDelivered && request.url.includes('/operation'))
          await app.operator.app.fetch(new Request(request.url, request));
        throw new TypeError('Network request failed');
      });
    const press = async (text: string) => {
      pressAlertButton(text);
      await pass(1000);
      await untilFree();
    };
    await tap('START');

    losePassing(false);
    await tap('PARK');
    expect([phase(), lock()]).toEqual(['DRIVING', 'closed']);
    await press('Unlock');
    expect([phase(), lock(), openAlert()]).toEqual(['DRIVING', 'open', null]);

    app.intercept(null);
    app.operator.control.fail({ path: '/rentals/*/operation', status: 409, userMessage: 'No parking here.' });
    await tap('PARK');
    expect([lock(), openAlert()?.message]).toEqual(['closed', 'No parking here.']);
    pressAlertButton('OK');
    await press('Unlock');
    expect([phase(), lock(), openAlert()]).toEqual(['DRIVING', 'open', null]);

    const end = rentalOperation({ rentalId: app.state().map.allRentals[0]!.id, state: 'END' });
    losePassing(false);
    app.dispatch(end);
    await untilFree();
    await press('Unlock');
    // The ride may have ended: only the operator can say whether the vehicle is still the rider's.
    expect([phase(), lock()]).toEqual(['DRIVING', 'closed']);
    app.intercept(null);
    await press('Unlock');
    expect([phase(), lock(), openAlert()]).toEqual(['DRIVING', 'open', null]);

    losePassing(true);
    app.dispatch(end);
    await untilFree();
    app.intercept(null);
    await press('Unlock');
    expect([phase(), lock(), openAlert()]).toEqual(['none', 'closed', null]);
  });
});

test('a booked vehicle that waits for its rider opens at the check-in, and the ride begins with the pick-up', async () => {
  const { app, vehicle, phase, untilFree } = await open(8, 'MANDATORY');
  const rider = app.operator.control.rider('demo@fernwick.example')!;
  bookingToPickUp(rider, vehicle.categoryId);
  app.dispatch(getActivebookingVehicle());
  await pass(1000);
  const { booking } = app.state().map.activeBooking;
  const locks = () => Object.values(handles.locks);
  app.dispatch(getPickUpVehicle({ bookingId: booking!.id }));
  await untilFree();
  expect([app.state().map.bookingState, phase(), locks()]).toEqual(['DELIVERED', 'none', ['open']]);
  app.dispatch(pickUpVehicle({ bookingId: booking!.id }));
  await untilFree();
  expect([phase(), locks(), openAlert()]).toEqual(['DRIVING', ['open'], null]);
});

test('a ride without keys for its lock says why, and parks once there are some', async () => {
  const { app, phase, tap } = await open(7, 'MANDATORY');
  const refusal = { errorCode: 'BT1', userMessage: 'The keys are being changed.' };
  app.operator.control.fail({ path: '/vehicles/*/bluetooth/generate-tokens', status: 409, ...refusal });
  await tap('START');
  expect([phase(), openAlert()?.message]).toEqual(['DRIVING', 'The keys are being changed. (BT1)']);
  pressAlertButton('OK');
  await tap('PARK');
  expect([phase(), openAlert()]).toEqual(['PARKING', null]);
});

describe.each<[string, number, BluetoothMode, string[]]>([
  ['a cargo bike, which is never parked', 8, 'MANDATORY', ['PARK']],
  ['an e-bike', 7, 'SUPPORTED', []],
])('%s', (_, categoryId, mode, forbidden) => {
  type App = Pick<Awaited<ReturnType<typeof openApp>>, 'state' | 'dispatch'>;
  const isShut = ({ state }: App) => selectIsShut(state(), state().map.allRentals[0]!);
  const unlock = async ({ state, dispatch }: App) => {
    dispatch(rentalOperation({ rentalId: state().map.allRentals[0]!.id, state: 'DRIVE' }));
    do await pass(1000);
    while (selectIsRideChanging(state()));
  };
  const restart = async ({ operator }: { operator: Operator }) => {
    await pass(5000);
    const app = await openApp(operator);
    await pass(5000);
    return app;
  };

  test('that stayed closed at its start can be opened until it has, also after a restart', async () => {
    const { app, tap } = await open(categoryId, mode, forbidden);
    handles.lockTrouble = 'away';
    await tap('START');
    pressAlertButton('OK');
    expect(isShut(app)).toBe(true);

    const reopened = await restart(app);
    expect(isShut(reopened)).toBe(true);
    handles.lockTrouble = null;
    await unlock(reopened);
    expect([Object.values(handles.locks), openAlert(), isShut(reopened)]).toEqual([['open'], null, false]);

    const last = await restart(app);
    expect(isShut(last)).toBe(false);
    app.operator.control.endRides(app.operator.control.rider('demo@fernwick.example')!);
    last.dispatch(getActiveRental());
    await pass(1000);
    expect([last.state().map.allRentals, last.state().map.openLocks]).toEqual([[], []]);
  });

  test('whose start the phone broke off can be opened', async () => {
    const { app, vehicle } = await open(categoryId, mode, forbidden);
    handles.lockTrouble = 'away';
    app.dispatch(createReservation({ startRentalState: 'ACTIVE', vehicleId: vehicle.id }));
    expect(isShut(await restart(app))).toBe(true);
  });

  test('whose lock the phone can’t speak to is the operator’s to open', async () => {
    const { app, tap } = await open(categoryId, mode, forbidden);
    app.operator.control.fail({ path: '/vehicles/*/bluetooth/generate-tokens', body: {}, times: 9 });
    await tap('START');
    expect([openAlert(), isShut(app)]).toEqual([null, false]);
  });

  test('that neither phone nor operator opens leaves its rider another way', async () => {
    const { app, tap } = await open(categoryId, mode, forbidden);
    handles.lockTrouble = 'away';
    await tap('START');
    pressAlertButton('OK');
    await unlock(app);
    pressAlertButton('OK');
    expect(openAlert()?.message).toBe('The vehicle is already locked. To ride on, unlock it.');
    // To drive on after a park opens the vehicle, too. Where there is no parking, the first button stays.
    expect(isShut(app)).toBe(forbidden.length > 0);
  });
});
