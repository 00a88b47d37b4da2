import type { UnknownAction } from '@reduxjs/toolkit';
import { keepCredentials, readTokens } from '#/backend/credentials';
import { setTransport } from '#/backend/network';
import { getAppSettingsByKeySuccess } from '#/foundation/actions/auth';
import { NavigationService } from '#/foundation/navigation';
import type { Rental, RentalOperation } from '#/foundation/records';
import { mergeTexts } from '#/foundation/texts/translations';
import { forgetAlerts, openAlert, pressAlertButton } from '#/platform/alert';
import { startRider } from '#tests/backend';
import { createOperator } from '../../sandbox/operator';
import { center } from '../../sandbox/town/ground';
import * as map from './actions';
import { isRental } from './ride-records';

const host = 'http://operator.test';
const email = 'demo@fernwick.example';
const push = jest.spyOn(NavigationService, 'push').mockImplementation();

beforeEach(() => {
  jest.clearAllMocks();
  jest.spyOn(NavigationService, 'whenReady').mockResolvedValue();
  forgetAlerts();
  jest.spyOn(console, 'warn').mockImplementation();
});

async function start(settings: Record<string, object> = {}) {
  const { dispatch, store, leave } = await startRider();
  const operator = createOperator({ vehicles: 200 });
  const { control, clock, app } = operator;

  let open = 0;
  let doubled: RegExp | undefined;
  setTransport(async (request) => {
    open++;
    const url = request.url.replace('https://directory.example', `${host}/directory`);
    try {
      if (doubled?.test(`${request.method} ${url}`)) await app.fetch(new Request(url, request.clone()));
      return await app.fetch(new Request(url, request));
    } finally {
      open--;
    }
  });
  /** Waits until nothing is under way any more. */
  const quiet = async () => {
    for (let calm = 0; calm < 30; calm++) {
      await new Promise((resolve) => setImmediate(resolve));
      if (open) calm = 0;
    }
  };

  const tokens = await app.request(`${host}/auth/api/${control.tenant().uuid}/sign-in-email`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ email, password: 'Fernwick-1' }),
  });
  await keepCredentials(readTokens(await tokens.json()));
  const all = { rental: { takePhotoAfterRental: false }, ...settings };
  dispatch(getAppSettingsByKeySuccess(Object.entries(all).map(([key, value]) => ({ key, value }))));
  dispatch(map.setRegionInfo({ longitude: center[0], latitude: center[1], rad: 5 }));
  dispatch(map.getVehiclesCategories());
  dispatch(map.getAllVehicles());
  await quiet();

  const rides = () => store.getState().map;
  const current = () => {
    const { rental } = rides();
    return isRental(rental) ? rental : null;
  };
  return {
    control,
    clock,
    /** From now on the operator gets these calls twice, and only the second answer arrives. */
    twice: (calls: RegExp) => {
      doubled = calls;
    },
    leave,
    rides,
    current,
    quiet,
    rider: control.rider(email)!,
    pass: (seconds: number) => clock.advance(seconds * 1000),
    /** What the rider does, with all that comes of it. */
    async does(...actions: UnknownAction[]) {
      for (const action of actions) dispatch(action);
      await quiet();
      return current();
    },
    /** The id of a kick-scooter, which asks for nothing at its start or end. */
    vehicle: (place = 0) =>
      rides().getAllVehicles.vehicles.filter(({ categoryId }) => categoryId === 1)[place]!.id,
  };
}

const hold = (vehicleId: number) => map.createReservation({ startRentalState: 'RESERVATION', vehicleId });
const ride = (vehicleId: number) => map.createReservation({ startRentalState: 'ACTIVE', vehicleId });
const operation = (rental: Rental | null, state: RentalOperation) =>
  map.rentalOperation({ rentalId: rental!.id, state });
const summaries = () =>
  push.mock.calls.map(([route, params]) => [route, (params as { rental: Rental }).rental.id]);

test('a vehicle is held, driven, parked and brought back', async () => {
  const { does, vehicle, current, pass, rides, leave } = await start();
  const held = await does(hold(vehicle()));
  expect([held?.state, rides().allRentals.length]).toEqual(['RESERVATION', 1]);
  expect((await does(operation(held, 'START')))?.phaseState).toBe('DRIVING');
  expect((await does(operation(held, 'PARK')))?.phaseState).toBe('PARKING');
  expect((await does(operation(held, 'DRIVE')))?.phaseState).toBe('DRIVING');
  pass(300);
  await does(map.getEndRentalRequirements({ rental: current()! }));
  expect([current(), rides().allRentals]).toEqual([null, []]);
  expect(summaries()).toEqual([['Summary', held!.id]]);
  leave();
});

test('each ride that ended elsewhere shows one summary, however many refreshes overlap', async () => {
  const { does, vehicle, rides, control, rider, leave } = await start();
  await does(ride(vehicle(0)));
  await does(ride(vehicle(1)));
  await does(hold(vehicle(2)));
  const [first, second, held] = rides().allRentals;
  expect(held?.state).toBe('RESERVATION');
  control.endRides(rider);
  await does(map.checkRewardStations(), map.getActiveRental(), map.getActiveRental());
  expect(summaries()).toEqual([
    ['Summary', first!.id],
    ['Summary', second!.id],
  ]);
  leave();
});

test('a start whose answer got lost is found', async () => {
  const { does, vehicle, control, rides, leave } = await start();
  control.fail({ method: 'POST', path: '/rentals', lost: 'after' });
  const found = await does(ride(vehicle()));
  expect(found?.state).toBe('ACTIVE');
  expect(rides().createReservation).toEqual({ inProgress: false, errors: {}, reservation: found });
  leave();
});

test('an end that is refused leaves the ride as it is, and nothing busy', async () => {
  const { does, vehicle, control, rides, leave } = await start();
  await does(ride(vehicle(0)));
  const current = await does(ride(vehicle(1)));
  control.fail({ method: 'POST', path: '/rentals/*/operation', status: 409, errorCode: 'R300' });
  await does(operation(current, 'END'));
  expect(rides().allRentals).toHaveLength(2);
  expect(rides().multipleRentalProcess).toEqual({ inProgress: false, rentalId: null, operation: '' });
  leave();
});

test('an end whose summary can’t be loaded leaves nothing busy, nor the way back for the next ride, and is told later', async () => {
  const { does, vehicle, control, rides, leave } = await start();
  await does(ride(vehicle(0)));
  const current = await does(ride(vehicle(1)), map.setNavigateToStart(true));
  control.fail({ method: 'GET', path: `/rentals/${current!.id}`, status: 500 });
  await does(operation(current, 'END'));
  expect([rides().allRentals.length, summaries()]).toEqual([1, []]);
  expect([rides().multipleRentalProcess.inProgress, rides().navigateToStart]).toEqual([false, false]);
  await does(map.getActiveRental(), map.getActiveRental());
  expect(summaries()).toEqual([['Summary', current!.id]]);
  leave();
});

test('the rider is asked before an end costs more, and told all that it costs', async () => {
  const { does, vehicle, control, rides, quiet, leave } = await start();
  mergeTexts('en', { Rental: { endRentalSurchargeAlert: { message: 'This costs {{amount}} more.' } } });
  const current = await does(ride(vehicle()));
  const surcharges = [{ value: 1.1 }, { value: 2.2 }];
  const check = { requirements: { fulfilled: true }, surcharges };
  const ask = map.getEndRentalRequirements({ rental: current! });

  control.fail({ path: '/rentals/*/check/end', body: check });
  await does(ask);
  expect(openAlert()?.message).toBe('This costs 3.30 more.');
  pressAlertButton(openAlert()!.buttons[0]!.text);
  await quiet();
  expect(rides().allRentals).toHaveLength(1);

  control.fail({ path: '/rentals/*/check/end', body: check });
  await does(ask);
  pressAlertButton(openAlert()!.buttons[1]!.text);
  await quiet();
  expect(rides().allRentals).toEqual([]);

  const next = await does(ride(vehicle(1)));
  control.fail({ path: '/rentals/*/check/end', body: check });
  await does(map.getEndRentalRequirements({ rental: next! }));
  expect(openAlert()).not.toBeNull();
  leave();
  expect(openAlert()).toBeNull();
});

test('an operator that gives no reason why a ride may not end here leaves none to read', async () => {
  const { does, vehicle, control, leave } = await start();
  const current = await does(ride(vehicle()));
  const requirements = {
    fulfilled: false,
    failedRequirements: [{ code: 'R1' }, { message: 'Too far out.' }],
  };
  control.fail({ path: '/rentals/*/check/end', body: { requirements } });
  await does(map.getEndRentalRequirements({ rental: current! }));
  expect(openAlert()?.message?.split('\n').slice(1)).toEqual(['Too far out.']);
  leave();
});

test('a question about a ride goes with it, whoever ends that', async () => {
  const { does, vehicle, control, rider } = await start();
  const current = await does(ride(vehicle()));
  const check = { requirements: { fulfilled: true }, surcharges: [{ value: 5 }] };
  control.fail({ path: '/rentals/*/check/end', body: check });
  await does(map.getEndRentalRequirements({ rental: current! }), map.getActiveRental());
  expect(openAlert()).not.toBeNull();
  control.endRides(rider);
  await does(map.getActiveRental());
  expect(openAlert()).toBeNull();
});

test('the parking report comes before the end, and leaving it lets the ride go on', async () => {
  const { does, vehicle, control, rides, leave } = await start({ rental: { parkingReport: true } });
  const current = await does(ride(vehicle()));
  await does(operation(current, 'END'));
  expect(rides().rentalOperation.inProgress).toBe(true);
  await does(map.parkingReportAborted());
  expect([rides().rentalOperation.inProgress, rides().allRentals.length]).toEqual([false, 1]);

  await does(operation(current, 'END'));
  await does(map.parkingReportCompleted({ parkingReport: { note: 'Behind the kiosk' } }));
  expect(rides().allRentals).toEqual([]);
  const sent = control.received(`POST /rentals/${current!.id}/operation`).map(({ body }) => body);
  expect(JSON.stringify(sent)).toContain('Behind the kiosk');
  leave();
});

test('a booking whose time has come is picked up and driven, also when the answer gets lost', async () => {
  const { does, pass, rides, clock, control, leave } = await start();
  const inMinutes = (minutes: number) => new Date(clock.now() + minutes * 60_000).toISOString();
  const navigation = { navigate: jest.fn() };
  const wish = { branchId: 11, vehicleCategoryId: 2, startTime: inMinutes(1), endTime: inMinutes(120) };
  await does(map.bookingVehicle({ ...wish, navigation }));
  const { id } = rides().bookingVehicle.booking;
  expect(navigation.navigate).toHaveBeenCalledWith(
    'Bookings',
    expect.objectContaining({ hasActiveBookings: true }),
  );

  pass(10);
  await does(map.getActivebookingVehicle());
  expect([rides().rental.id, rides().stateBooking]).toEqual([id, 'APPROVED']);
  control.fail({ method: 'POST', path: '/bookings/*', lost: 'after' });
  const ride = await does(map.pickUpVehicle({ bookingId: id! }));
  expect(ride).toMatchObject({ state: 'ACTIVE', bookingId: id });
  expect(rides().activeBooking.booking).toBeNull();
  leave();
});

test('a park and an end whose answers got lost are found to have worked', async () => {
  const { does, vehicle, control, rides, leave } = await start();
  const current = await does(ride(vehicle()), map.setNavigateToStart(true));
  control.fail({ path: '/rentals/*/operation', lost: 'after' });
  expect((await does(operation(current, 'PARK')))?.phaseState).toBe('PARKING');
  expect(rides().rentalOperation.inProgress).toBe(false);
  control.fail({ path: '/rentals/*/operation', lost: 'after' });
  await does(operation(current, 'END'), operation(current, 'END'));
  expect([rides().allRentals, openAlert(), summaries()]).toEqual([[], null, [['Summary', current!.id]]]);
  expect(control.received(`POST /rentals/${current!.id}/operation`)).toHaveLength(2);
  expect(rides()).toMatchObject({ navigateToStart: false, intersectableBranches: [] });
  leave();
});

test('a call that the line delivers twice has worked, whatever the second answer says', async () => {
  const { does, vehicle, control, rides, twice, leave } = await start();
  twice(/^(POST|DELETE) .*\/rentals(?!.*check)/);
  const held = await does(hold(vehicle()));
  await does(map.cancelReservation({ rentalId: held!.id }));
  expect([openAlert(), rides().allRentals]).toEqual([null, []]);
  const current = await does(hold(vehicle(1)));
  expect(control.received('POST /rentals')).toHaveLength(4);
  for (const state of ['START', 'PARK', 'DRIVE', 'END'] as const) await does(operation(current, state));
  expect([openAlert(), rides().allRentals, summaries()]).toEqual([null, [], [['Summary', current!.id]]]);
  leave();
});

test.each([
  ['no answer', { lost: 'before' }],
  ['a web page', { status: 502, body: '<html>' }],
] as const)('an end to which the app gets %s says so, and can be tried again', async (_, fault) => {
  const { does, vehicle, control, rides, leave } = await start();
  const current = await does(ride(vehicle()));
  const check = map.getEndRentalRequirements({ rental: current! });
  for (const path of ['/rentals/*/check/end', '/rentals/*/operation']) {
    control.fail({ path, ...fault });
    await does(check);
    expect([openAlert()?.message, rides().allRentals.length]).toEqual([expect.any(String), 1]);
    expect([rides().endRentalRequirements.inProgress, rides().rentalOperation.inProgress]).toEqual([
      false,
      false,
    ]);
    forgetAlerts();
  }
  await does(check);
  expect(rides().allRentals).toEqual([]);
  leave();
});
