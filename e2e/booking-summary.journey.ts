import { expect, journey, type Scene } from './journey';

const toFlow = '/map?appMode=STATION_BASED&bookingBranchId=12';
const at = '2026-05-04T10:00:00Z';

/** Goes from the station's vehicles to the summary of the first one, for 6 to 7 May. */
async function toSummary({ page, open }: Scene) {
  const next = page.getByTestId('booking-request-confirm-button');
  await open(toFlow);
  await page.getByTestId('booking-request-vehicle-0-card').tap();
  await page.getByTestId('booking-request-day-2026-05-06').tap();
  await next.tap();
  await page.getByText('Add return date & time').waitFor();
  // The calendar of the pick-up may still be on its way out.
  await page.getByTestId('booking-request-day-2026-05-07').last().tap();
  await next.tap();
  const confirm = page.getByTestId('booking-request-summary-confirm-button');
  await expect(confirm).toBeEnabled();
  return confirm;
}

journey(
  'A rider reads the price, confirms, and has a booking',
  async (scene) => {
    const { page, operator, signIn, picture } = scene;
    await signIn();
    const confirm = await toSummary(scene);
    const total = page.getByTestId('booking-request-summary-total-price-text');
    const before = await total.textContent();
    await picture('booking summary');
    await page.getByRole('checkbox', { name: /Full protection/ }).tap();
    await expect(total).not.toHaveText(before ?? '');
    await page.getByTestId('booking-request-summary-price-details-button').tap();
    await page.getByText('Vehicle price').waitFor();
    await picture('booking price details');
    await page.getByTestId('booking-request-back-button').last().tap();

    await expect(confirm).toBeEnabled();
    await confirm.dblclick();
    await page.getByText('You have successfully booked').waitFor();
    await picture('booking confirmed');
    const sent = operator.control.received('POST /bookings');
    expect(sent).toHaveLength(1);
    expect(sent[0]?.body).toMatchObject({
      branchId: '12',
      endBranchId: 12,
      rentalType: 'PERSONAL',
      additions: ['INSURANCE'],
    });
  },
  { at },
);

journey(
  'Somebody else takes the vehicle before the rider confirms',
  async (scene) => {
    const { page, operator, signIn, picture, expectErrors } = scene;
    expectErrors(/409/);
    await signIn();
    const confirm = await toSummary(scene);
    const protection = page.getByRole('checkbox', { name: /Full protection/ });
    await protection.tap();
    await expect(confirm).toBeEnabled();
    operator.control.pull('Bookable stations', 'Central Station', 'Others book everything');
    await confirm.tap();
    await page.getByText('Somebody else was faster').waitFor();
    await page.getByTestId('booking-request-date-time-row').waitFor();
    await picture('booking taken');
    await page.getByRole('button', { name: 'OK', exact: true }).tap();
    await expect(page.getByTestId('booking-request-date-time-row')).toContainText('06 May - 09:00');
    await picture('booking still free');

    await page
      .getByRole('button', { name: /Different start station/ })
      .first()
      .tap();
    await page.getByTestId('booking-request-vehicle-0-card').tap();
    await expect(protection).toBeChecked();
    await expect(confirm).toBeEnabled();
    await confirm.tap();
    await page.getByText('You have successfully booked').waitFor();
  },
  { at },
);
