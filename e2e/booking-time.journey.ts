import { DateTime } from 'luxon';
import { expect, journey, type Scene, until } from './journey';

const toFlow = '/map?appMode=STATION_BASED&bookingBranchId=12';

journey(
  'A rider chooses when to drive from what is free',
  async ({ page, operator, open, signIn, picture }) => {
    const button = page.getByTestId('booking-request-confirm-button');
    await signIn();
    await open(toFlow);
    await page.getByTestId('booking-request-vehicle-0-card').waitFor();
    await page.getByTestId('booking-request-date-time-row').tap();
    await expect(button).toBeDisabled();
    await picture('booking pick-up day');

    await page.getByTestId('booking-request-day-2026-05-06').tap();
    await expect(button).toBeEnabled();
    const hours = page.getByTestId('booking-request-time-hour-wheel');
    await expect(hours).toHaveAttribute('aria-valuetext', '09');
    await hours.hover();
    await page.mouse.wheel(0, 75);
    await expect(hours).toHaveAttribute('aria-valuetext', '11');
    await picture('booking pick-up time');
    await button.tap();
    await page.getByText('Add return date & time').waitFor();
    // The calendar of the pick-up may still be on its way out.
    await page.getByTestId('booking-request-day-2026-05-07').last().tap();
    await picture('booking return');
    await button.tap();

    await expect(page.getByTestId('booking-request-date-time-row')).toContainText('06 May - 11:00');
    await until('the list shows what is free for exactly that time', () =>
      operator.control
        .received('POST /bookings/available-stations')
        .some(({ body }) => (body as { dateFilterType?: string }).dateFilterType === 'SPECIFIC'),
    );
    await picture('booking chosen times');
  },
  { at: '2026-05-04T10:02:00Z', timezoneId: 'America/New_York' },
);

/** Asks for a vehicle at Market Square from ten to two, the day after tomorrow, when all are taken. */
async function wantTakenTime({ page, open, signIn }: Scene) {
  const today = DateTime.now().setZone('Europe/Vienna');
  const busy = today.plus({ days: 2 });
  const hours = page.getByTestId('booking-request-time-hour-wheel');
  const choose = async (hour: string) => {
    await page.getByTestId(`booking-request-day-${busy.toISODate()}`).last().tap();
    await expect(async () => {
      await hours.last().getByText(hour, { exact: true }).tap();
      await expect(hours.last()).toHaveAttribute('aria-valuetext', hour, { timeout: 2000 });
    }).toPass();
    await page.getByTestId('booking-request-confirm-button').tap();
  };
  await signIn();
  await open('/map?appMode=STATION_BASED&bookingBranchId=14');
  await page.getByTestId('booking-request-date-time-row').tap();
  if (busy.month !== today.month) {
    await page.getByTestId('booking-request-calendar.header.rightArrow').tap();
  }
  await choose('11');
  await page.getByText('Add return date & time').waitFor();
  await choose('13');
}

journey('A rider whose time is taken finds another one, and a station nearby', async (scene) => {
  const { page, picture } = scene;
  await wantTakenTime(scene);
  await page.getByRole('tab', { name: /Nearby stations \([1-9]/ }).tap();
  await page.getByRole('button', { name: /Different start station.*Old Harbour/s }).waitFor();
  await picture('booking nearby stations');
  await page.getByRole('tab', { name: /Alternative times/ }).tap();
  await picture('booking alternative times');
  await page.getByRole('button', { name: /14:00 — .*later/ }).tap();
  await page.getByTestId('booking-request-vehicle-0-card').waitFor();
  await expect(page.getByTestId('booking-request-date-time-row')).toContainText('14:00');
});

journey('A rider asks the operator for a vehicle that is taken', async (scene) => {
  const { page, operator, picture } = scene;
  await wantTakenTime(scene);
  await page.getByRole('button', { name: 'Request booking instead' }).tap();
  await page.getByTestId('booking-request-vehicle-0-card').getByText('On request').tap();
  await page.getByText('Request a booking').waitFor();
  await picture('booking request');
  await page.getByRole('button', { name: 'Request', exact: true }).tap();
  await page.getByText('Your booking request has been submitted.').waitFor();
  expect(operator.control.received('POST /bookings')[0]?.body).toMatchObject({ bookingRequest: true });
});
