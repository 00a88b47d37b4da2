import { DateTime } from 'luxon';
import { expect, journey, type Scene } from './journey';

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
