import { DateTime } from 'luxon';
import { bookingsBy, tell } from '../sandbox/bookings/bookings';
import { categoriesOf } from '../sandbox/fleet/categories';
import { expect, journey, type Scene } from './journey';

const at = '2026-05-04T10:00:00Z';
const inFlow =
  ({ page }: Scene) =>
  (name: string) =>
    page.getByTestId(`booking-request-${name}`);

/** Confirms, and holds what the summary said against what the operator has then. */
async function confirm(scene: Scene, id: number | undefined, additions: string[]) {
  const { page, operator, picture } = scene;
  const of = inFlow(scene);
  const button = of('summary-confirm-button');
  await expect(button).toBeEnabled();
  const read = (name: string) => of(`summary-${name}-text`).textContent();
  const said = {
    start: await read('start-time'),
    end: await read('end-time'),
    price: await read('total-price'),
    count: await of('summary-add-ons-count-label').textContent(),
  };
  await picture(`booking change ${id ? `to ${additions.length}` : 'first'}`);
  await button.tap();
  await page.getByText(/You have successfully/).waitFor();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();

  const tenant = operator.control.tenant();
  const held = bookingsBy(operator.control.rider('member@fernwick.example')!);
  const booking = tell(tenant, held.find((one) => one.id === id) ?? held.at(-1)!);
  const time = (text: string, at?: { timeZoneId?: string } | null) =>
    DateTime.fromISO(text).setZone(at?.timeZoneId).toFormat('dd MMM - HH:mm');
  const { grossPrice = 0 } = booking.price as { grossPrice?: number };
  expect({
    start: time(booking.startTime, booking.branch),
    end: time(booking.endTime, booking.endBranch),
    price: `€${grossPrice.toFixed(2)}`,
    count: `${additions.length || 'No'} add ons active`,
  }).toEqual(said);
  expect(booking.additions?.toSorted()).toEqual(additions);
  return booking;
}

journey(
  'A rider books a car, looks at others while changing it, keeps it for longer, and adds a second one',
  async (scene) => {
    const { page, operator, signIn, open, picture } = scene;
    const of = inFlow(scene);
    const car = categoriesOf(operator.control.tenant()).find(({ id }) => id === 5)!;
    car.sharedProperties = { ...car.sharedProperties, concurrentBookingCount: 2 };
    operator.control.pull('Extras', 'Child seat', 'Charge');
    await signIn('member');
    await open('/map?appMode=STATION_BASED&bookingBranchId=12');
    await of('vehicle-1-card').tap();
    await of('day-2026-05-06').tap();
    await of('confirm-button').tap();
    await page.getByText('Add return date & time').waitFor();
    await of('day-2026-05-07').last().tap();
    await of('confirm-button').tap();
    const extra = (name: RegExp) => page.getByRole('checkbox', { name });
    await extra(/Child seat/).tap();
    const { id } = await confirm(scene, undefined, ['CHILD_SEAT']);

    // The station confirms after a moment.
    operator.clock.advance(10_000);
    const change = async (how: string) => {
      await open('/bookings?rideType=upcomingRides');
      await page.getByRole('button', { name: how, exact: true }).first().tap();
    };
    await change('Edit');
    await of('vehicle-0-card').tap();
    await extra(/Full protection/).tap();
    await of('back-button').last().tap();
    await of('vehicle-1-card').tap();
    await expect(extra(/Child seat/)).toHaveCount(0);
    await extra(/Full protection/).tap();
    await of('back-button').last().tap();
    await page.getByRole('button', { name: '+ Add different return station' }).tap();
    await of('select-station-row').filter({ hasText: 'Easthaven Quay' }).tap();
    await of('vehicle-0-card').tap();
    await expect(extra(/Child seat/)).toBeChecked();
    await expect(extra(/Full protection/)).toBeChecked();
    const changed = await confirm(scene, id, ['CHILD_SEAT', 'INSURANCE']);
    expect([changed.branchId, changed.endBranchId, changed.vehicleCategoryId]).toEqual([12, 16, 5]);

    // Shortly before the start, only the end can still move.
    const night = Date.parse('2026-05-06T06:30:00Z') - operator.clock.now();
    operator.clock.advance(night);
    await page.clock.fastForward(night);
    await change('Extend');
    await of('day-2026-05-08').last().tap();
    await of('confirm-button').tap();
    const longer = await confirm(scene, id, ['CHILD_SEAT', 'INSURANCE']);
    expect(longer.startTime).toBe(changed.startTime);

    await page.getByRole('button', { name: 'Add more vehicles' }).tap();
    await page.getByTestId('booking-dialog-vehicle-0-select-button').tap();
    await page.getByTestId('booking-dialog-confirm-button').waitFor();
    await picture('booking change second');
    await page.getByTestId('booking-dialog-confirm-button').tap();
    await page.getByText('You have successfully booked').waitFor();
    expect(operator.control.received('POST /bookings').at(-1)?.body).toMatchObject({
      linkedBookingId: id,
      startTime: new Date(longer.startTime).toISOString(),
      endTime: new Date(longer.endTime).toISOString(),
      branchId: 12,
      vehicleCategoryId: 5,
    });
  },
  { at },
);
