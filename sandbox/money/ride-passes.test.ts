/*
 * Takes two rides as a rider whose pass has one ride left: the pass pays the whole of the first
 * and leaves the credit alone, and the second costs money again.
 */
import { signedIn } from '../trial';

it('lets a ride pass pay rides until none is left on it', async () => {
  const { ask, clock } = await signedIn('pass@fernwick.example');
  const ride = async () => {
    const [vehicle] = await ask('GET', '/vehicles?categoryId=1');
    const { id } = await ask('POST', '/rentals', { startRentalState: 'ACTIVE', vehicleId: vehicle.id });
    clock.advance(4 * 60_000);
    return ask('POST', `/rentals/${id}/operation`, { operationType: 'END' });
  };
  const findPass = async () =>
    (await ask('GET', '/vouchers?constraint')).find(
      ({ voucherType }: { voucherType: string }) => voucherType === 'RIDE_PASS',
    );
  expect(await findPass()).toMatchObject({ status: 'ACTIVE', remainingNumberOfRentals: 1 });
  const [{ value: credit }] = await ask('GET', '/balances');

  const first = await ride();
  const amountGross = first.price.priceForDrivingGross;
  expect(amountGross).toBeGreaterThan(0);
  // The driving price stays on the bill, and a rebate of the same amount brings the total to 0.
  expect(first).toMatchObject({
    priceV4: { totalGross: 0 },
    appliedRebates: [{ type: 'PACKAGE', name: 'Day pass', amountGross }],
  });
  // A used-up pass stays in the list, so this lookup still finds it.
  expect(await findPass()).toMatchObject({ status: 'USED_UP', remainingNumberOfRentals: 0 });
  expect((await ask('GET', '/balances'))[0].value).toBe(credit);

  const second = await ride();
  expect([second.appliedRebates, second.priceV4.totalGross > 0]).toEqual([[], true]);
});
