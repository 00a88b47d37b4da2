import { DateTime } from 'luxon';
import { bookingsBy } from '../sandbox/bookings/bookings';
import { findBranch } from '../sandbox/town/branches';
import { expect, journey, type Scene } from './journey';
import { tapPlace } from './town';

function keepOlderDialog({ operator: { control } }: Scene, properties: object = {}) {
  control.setFeature('booking:mobile-flow-v2', false);
  control.setSetting('user.newsletter.options', { receiveNews: { enabled: false } });
  control.setSetting('rental', { showAdditionsScreen: true });
  control.setSetting('booking', { reason: { businessUser: 'required' }, properties });
}

const toStation = '/map?appMode=STATION_BASED&bookingBranchId=12';
const at = '2026-05-04T08:00:00Z';

const inDialog = ({ page }: Scene) => ({
  day: (day: string) => page.getByTestId(`booking-calendar-day-${day}`),
  dates: page.getByTestId('booking-calendar-confirm-button'),
  step: (name: string) => page.getByTestId(`booking-dialog-${name}`),
  next: page.getByTestId('booking-dialog-next-button').last(),
});

journey(
  'A rider books a vehicle for two days in the older dialog',
  async (scene) => {
    const { page, operator, signIn, open, picture } = scene;
    const { day, dates, step, next } = inDialog(scene);
    keepOlderDialog(scene, { featuresDescriptionScreen: true });
    await signIn();
    await open(toStation);
    await day('2026-05-06').tap();
    await day('2026-05-07').tap();
    await dates.waitFor();
    await picture('older booking times');
    await dates.tap();
    await expect(step('booking-type-next-button')).toBeDisabled();
    await step('personal-trip-option').tap();
    await step('booking-type-next-button').tap();
    await step('vehicle-1-select-button').waitFor();
    await picture('older booking vehicles');
    await step('vehicle-1-select-button').tap();
    await page.getByText('Four seats').waitFor();
    await next.tap();
    await page.getByRole('checkbox', { name: /Full protection/ }).tap();
    await picture('older booking additions');
    await next.tap();
    await page.getByText('Full protection:').waitFor();
    await picture('older booking summary');
    // An impatient rider presses twice, which must book once.
    await step('confirm-button').evaluate((confirm: HTMLElement) => {
      confirm.click();
      confirm.click();
    });
    await page.getByText('You have successfully booked').waitFor();
    await picture('older booking done');
    const sent = operator.control.received('POST /bookings');
    expect(sent).toHaveLength(1);
    expect(sent[0].body).toMatchObject({
      branchId: 12,
      vehicleCategoryId: 5,
      rentalType: 'PERSONAL',
      userGroupCode: null,
      additions: ['INSURANCE'],
    });
  },
  { at },
);

journey(
  'A rider on business returns the vehicle elsewhere, and their company gives a reason',
  async (scene) => {
    const { page, operator, signIn, open, picture } = scene;
    const { day, dates, step, next } = inDialog(scene);
    keepOlderDialog(scene, { aToBBookingEnabled: true });
    await signIn('business');
    await open(toStation);
    await page.getByRole('button', { name: 'Deny' }).tap();
    await page.getByRole('button', { name: 'Return location: Central Station' }).tap();
    await page.getByPlaceholder('Search').fill('harb');
    await picture('older booking return stations');
    await page.getByRole('button', { name: 'Old Harbour' }).tap();
    await page.getByRole('button', { name: 'Return location: Old Harbour' }).waitFor();
    await day('2026-05-06').tap();
    await day('2026-05-06').tap();
    await dates.tap();
    await step('business-trip-option').tap();
    await expect(step('booking-type-next-button')).toBeDisabled();
    await page.getByRole('textbox', { name: 'Reason' }).fill('Visit to a client');
    await picture('older booking business');
    await step('booking-type-next-button').tap();
    await step('vehicle-1-select-button').tap();
    await next.tap();
    await step('confirm-button').tap();
    await page.getByText('You have successfully booked').waitFor();
    expect(operator.control.received('POST /bookings')[0].body).toMatchObject({
      endBranchId: 11,
      reason: 'Visit to a client',
      rentalType: 'BUSINESS',
    });
  },
  { at },
);

journey(
  'A rider finds the kind of vehicle at another station, and books it there',
  async (scene) => {
    const { page, operator, signIn, open, picture } = scene;
    const { day, dates, step, next } = inDialog(scene);
    keepOlderDialog(scene);
    await signIn();
    await open('/map?appMode=STATION_BASED&bookingBranchId=13');
    await day('2026-05-06').tap();
    await day('2026-05-06').tap();
    await dates.tap();
    await step('personal-trip-option').tap();
    await step('booking-type-next-button').tap();
    await page.getByText('Different Location').first().tap();
    await page.getByText('DIFFERENT LOCATION', { exact: true }).waitFor();
    await picture('older booking elsewhere');
    await page.getByRole('button', { name: 'Select' }).last().tap();
    await next.tap();
    await step('confirm-button').tap();
    await page.getByText('You have successfully booked').waitFor();
    expect(operator.control.received('POST /bookings')[0].body).toMatchObject({
      branchId: 11,
      vehicleCategoryId: 5,
    });
  },
  { at },
);

journey('A rider whose booking is about to begin keeps the vehicle until tomorrow', async (scene) => {
  const { page, operator, signIn, open, picture } = scene;
  const { day, dates, step } = inDialog(scene);
  keepOlderDialog(scene);
  await signIn('booked');
  await open('/bookings?rideType=upcomingRides');
  await page.getByRole('button', { name: 'Extend' }).first().tap();
  const tomorrow = DateTime.now().setZone('Europe/Vienna').plus({ days: 1 });
  await day(tomorrow.toFormat('yyyy-MM-dd')).tap();
  await expect(page.getByTestId('booking-calendar-start-time-picker')).toHaveCount(0);
  await dates.tap();
  await page.getByText('Price Difference').waitFor();
  await picture('older booking extension');
  await step('confirm-button').tap();
  await page.getByTestId('booking-dialog-result-confirm-button').waitFor();
  expect(operator.control.received('PATCH /bookings/*')).toHaveLength(1);
});

journey(
  'Riders bring a vehicle back an hour east: later than planned, and with a second one for friends',
  async (scene) => {
    const { page, operator, signIn, open, picture } = scene;
    const { day, dates, step, next } = inDialog(scene);
    keepOlderDialog(scene, { aToBBookingEnabled: true });
    const [mine] = bookingsBy(operator.control.rider('booked@fernwick.example')!);
    const [start, end] = ['2026-05-04T08:30:00Z', '2026-05-04T11:00:00Z'].map(Date.parse);
    Object.assign(mine, { branchId: 16, endBranchId: 12, start, end });
    const body = (call: string) => operator.control.received(call)[0].body;
    const done = page.getByTestId('booking-dialog-result-confirm-button');
    await signIn('booked');
    await open('/bookings?rideType=upcomingRides');

    await page.getByRole('button', { name: 'Extend' }).first().tap();
    await day('2026-05-04').tap();
    await dates.waitFor();
    await picture('older booking extension elsewhere');
    await dates.tap();
    await page.getByText('RETURN (04.05 - 23:00)').waitFor();
    await step('confirm-button').tap();
    await done.tap();
    expect(body('PATCH /bookings/*')).toMatchObject({ endBranchId: 12, endTime: '2026-05-04T21:00:00.000Z' });

    await page.getByRole('button', { name: 'Add more vehicles' }).tap();
    await step('vehicle-0-select-button').tap();
    await next.tap();
    await page.getByRole('button', { name: 'Edit' }).last().tap();
    await day('2026-05-06').tap();
    await day('2026-05-07').tap();
    await dates.tap();
    await step('personal-trip-option').tap();
    await step('booking-type-next-button').tap();
    await page.getByText('May 6, 0:00 - May 7, 23:00').waitFor();
    await step('vehicle-0-select-button').tap();
    await next.tap();
    await page.getByText('RETURN (07.05 - 23:00)').waitFor();
    await picture('older booking for friends');
    await step('confirm-button').tap();
    await done.waitFor();
    expect(body('POST /bookings')).toMatchObject({
      ...{ branchId: 16, endBranchId: 12, linkedBookingId: mine?.id },
      ...{ startTime: '2026-05-05T23:00:00.000Z', endTime: '2026-05-07T21:00:00.000Z' },
    });
  },
  { at },
);

const placeOf = ({ operator }: Scene, id: number) =>
  findBranch(operator.control.tenant(), id).position!.coordinates;

/** Books the first vehicle for the eleventh of May. */
async function bookDay(scene: Scene) {
  const { page } = scene;
  const { day, dates, step, next } = inDialog(scene);
  await day('2026-05-11').tap();
  await day('2026-05-11').tap();
  await dates.tap();
  await step('personal-trip-option').tap();
  await step('booking-type-next-button').tap();
  await step('vehicle-0-select-button').tap();
  await next.tap();
  await step('confirm-button').waitFor();
  await scene.picture('older booking where it ends');
  await step('confirm-button').tap();
  await page.getByText('You have successfully booked').waitFor();
}

journey(
  'A rider says on the map where the trip will end, and there it ends',
  async (scene) => {
    const { page, operator, signIn, open, picture } = scene;
    keepOlderDialog(scene, { endDestinationEnabled: true, aToBBookingEnabled: false });
    await signIn();
    await open('/map?appMode=STATION_BASED');
    await tapPlace(scene, placeOf(scene, 12));
    await page.getByRole('radio').nth(1).tap();
    await picture('older booking towns');
    await page.getByRole('button', { name: 'Next' }).tap();
    await page.waitForTimeout(2000);
    await tapPlace(scene, placeOf(scene, 11));
    await picture('older booking end station');
    await page.getByRole('button', { name: 'Confirm station' }).tap();
    await page.getByText('Old Harbour').waitFor();
    await picture('older booking calendar with its end');
    await bookDay(scene);
    expect(operator.control.received('POST /bookings')[0].body).toMatchObject({
      branchId: 12,
      endBranchId: 11,
    });
  },
  { at },
);

journey(
  'A rider who looked at a station far away books a vehicle to a place in town',
  async (scene) => {
    const { page, operator, signIn, open, picture } = scene;
    keepOlderDialog(scene, { customBookingLocation: true });
    await signIn();
    await open('/map?appMode=STATION_BASED&bookingBranchId=16');
    await page.getByTestId('booking-calendar-close-button').tap();
    await page.getByRole('button', { name: 'Custom location' }).tap();
    // The button takes no press while the map still moves.
    await expect(async () => {
      await page.getByRole('button', { name: 'Set location' }).tap({ timeout: 5000 });
      await page.getByTestId('booking-calendar-screen').waitFor({ timeout: 5000 });
    }).toPass();
    await picture('older booking for a place');
    await bookDay(scene);
    const { branchId, startPosition } = operator.control.received('POST /bookings')[0].body as Record<
      string,
      unknown
    >;
    expect(branchId).not.toBe(16);
    expect(startPosition).toMatchObject({ type: 'Point' });
  },
  { at },
);
