import type { Customer, RentalAddition } from '#/foundation/records';
import { openSignedIn, pass, uninstallApp } from '#tests/app';
import { vehiclesOf } from '../../sandbox/fleet/vehicles';
import { createReservation, getRentalAdditionsSuccess, rentalOperation } from './actions';

const insurance = { code: 'INSURANCE' } as RentalAddition;

/** The rider is insured on every ride, and the operator insures scooters only. */
async function open() {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
  const app = await openSignedIn();
  const { control } = app.operator;
  const rider = control.rider('demo@fernwick.example')?.customer as Customer;
  rider.customProperties = { ...rider.customProperties, insurance: true };
  app.intercept(async ({ url }) => {
    if (!url.includes('/rentals/additions')) return undefined;
    return Response.json(url.includes('vehicleCategoryId=1') ? [insurance] : []);
  });
  await app.start();
  await pass(5000);
  const find = (kind: number) =>
    vehiclesOf(control.tenant()).findLast(({ categoryId }) => categoryId === kind)!;
  return { ...app, control, find };
}

describe.each([
  ['a vehicle that can be insured', 1, true],
  ['a vehicle that can’t be insured', 2, false],
])('%s is insured as it should be, whatever was looked at since', (_, kind, isInsured) => {
  const latest = getRentalAdditionsSuccess(isInsured ? [] : [insurance]);

  test.each(['by its pin', 'by its code'])('taken %s', async (way) => {
    const { dispatch, control, find } = await open();
    const { id, code } = find(kind);
    dispatch(latest);
    const named = way === 'by its pin' ? { vehicleId: id } : { vehicleCode: code };
    dispatch(createReservation({ startRentalState: 'ACTIVE', ...named }));
    await pass(3000);
    const [sent] = control.received('POST /rentals');
    expect(sent?.body).toMatchObject(named);
    expect(JSON.stringify(sent?.body).includes('INSURANCE')).toBe(isInsured);
  });

  test('held before', async () => {
    const { dispatch, state, control, find } = await open();
    dispatch(createReservation({ startRentalState: 'RESERVATION', vehicleId: find(kind).id }));
    await pass(3000);
    dispatch(latest);
    const rentalId = state().map.allRentals[0]!.id;
    dispatch(rentalOperation({ rentalId, state: 'START' }));
    await pass(3000);
    expect(state().map.allRentals[0]?.state).toBe('ACTIVE');
    expect(control.received('PATCH /rentals/*').map(({ body }) => body)).toEqual(
      isInsured ? [{ additions: ['INSURANCE'] }] : [],
    );
  });
});
