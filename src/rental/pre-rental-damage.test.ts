import { NavigationService } from '#/foundation/navigation';
import type { Rental, VehicleCategory } from '#/foundation/records';
import { createOperator, openApp, openSignedIn, pass, settle, uninstallApp } from '#tests/app';
import { startRider } from '#tests/backend';
import { categoriesOf } from '../../sandbox/fleet/categories';
import { vehiclesOf } from '../../sandbox/fleet/vehicles';
import {
  createReservation,
  getActiveRental,
  getVehiclesCategoriesSuccess,
  preRentalDamageReportCancelled,
  preRentalDamageReportComplete,
  preRentalDamageReportOpened,
  rentalOperation,
} from './actions';

const navigate = jest.spyOn(NavigationService, 'navigate').mockImplementation();
const reports = () =>
  navigate.mock.calls.filter(([route]) => route === 'DamageReport').map(([, params]) => params);
beforeEach(() => navigate.mockClear());

const ride = { id: 1, state: 'ACTIVE', vehicle: { id: 10, categoryId: 6 } } as Rental;
const van = {
  id: 6,
  name: 'Van',
  appProperties: { requireDamageReportAtRentalStart: true },
} as VehicleCategory;

async function start(category = van) {
  let rides = [ride];
  const rider = await startRider(({ method }) => ({ body: method === 'POST' ? ride : rides }));
  rider.dispatch(getVehiclesCategoriesSuccess([category]));
  const does = async (...actions: Parameters<typeof rider.dispatch>[0][]) => {
    for (const action of actions) rider.dispatch(action);
    await settle();
  };
  await does(rentalOperation({ rentalId: 1, state: 'START' }));
  return {
    ...rider,
    does,
    endElsewhere: () => {
      rides = [];
    },
  };
}

test('a start waits until the rider has looked at the damages, and asks again who left early', async () => {
  const { does, map, called, endElsewhere, leave } = await start();
  expect(reports()).toEqual([
    { mode: 'preRental', source: 'pre_rental', vehicleId: 10, categoryId: 6, rentalId: 1 },
  ]);
  const before = called().length;
  await does(preRentalDamageReportOpened(1), getActiveRental());
  expect(reports()).toHaveLength(1);

  await does(preRentalDamageReportCancelled());
  // The start went on: it refreshed the rides, and with them the question is back.
  expect(called().length).toBeGreaterThan(before + 1);
  expect(reports()[1]).toEqual({ mode: 'preRental', vehicleId: 10, categoryId: 6, rentalId: 1 });

  endElsewhere();
  await does(getActiveRental());
  expect(map().preRentalDamageReportPending).toBeNull();
  leave();
});

test('who has confirmed is left alone', async () => {
  const { does, leave } = await start();
  await does(preRentalDamageReportOpened(1), preRentalDamageReportComplete(), getActiveRental());
  expect(reports()).toHaveLength(1);
  leave();
});

test('other categories ask nothing', async () => {
  const { leave } = await start({ ...van, appProperties: {} });
  expect(reports()).toEqual([]);
  leave();
});

test.each([
  ['an app that ends before its ride has begun', true],
  ['a ride that is only found later', false],
])('%s keeps nobody from looking at the damages', async (_, hasEnded) => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
  const operator = createOperator({ vehicles: 20 });
  const tenant = operator.control.tenant();
  const scooter = vehiclesOf(tenant).findLast(({ categoryId }) => categoryId === 1)!;
  const category = categoriesOf(tenant).find(({ id }) => id === scooter.categoryId)!;
  Object.assign(category.appProperties!, { requireDamageReportAtRentalStart: true });
  const app = await openSignedIn(operator);
  await app.start();
  await pass(5000);
  operator.control.fail({ method: 'POST', path: '/rentals', delay: 40_000 });
  app.dispatch(createReservation({ vehicleId: scooter.id, startRentalState: 'ACTIVE', type: 'PERSONAL' }));
  app.intercept(async ({ method }) => {
    if (method === 'GET') throw new TypeError('Network request failed');
    return undefined;
  });
  await pass(35_000);
  expect(reports()).toEqual([]);
  app.intercept(null);
  if (hasEnded) await (await openApp(operator)).start();
  await pass(60_000);
  expect(reports()[0]).toMatchObject({ mode: 'preRental', vehicleId: scooter.id });
});
