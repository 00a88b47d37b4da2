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

journey(
  'A rider whose station is taken for the rest of the month finds another, or books there in the next',
  async ({ page, operator, open, signIn, picture }) => {
    const next = page.getByTestId('booking-request-confirm-button');
    const hours = page.getByTestId('booking-request-time-hour-wheel').last();
    const choose = async (day: string, hour: string) => {
      await page.getByTestId(`booking-request-day-${day}`).last().tap();
      await expect(async () => {
        await hours.getByText(hour, { exact: true }).tap();
        await expect(hours).toHaveAttribute('aria-valuetext', hour, { timeout: 2000 });
      }).toPass();
    };
    const chooseDay = async (day: string, from: string, to: string) => {
      await choose(day, from);
      await next.tap();
      await page.getByText('Add return date & time').waitFor();
      await choose(day, to);
    };
    await signIn();
    // The station takes no requests.
    operator.control.pull('Bookable stations', 'University North', 'Others book everything');
    await open('/map?appMode=STATION_BASED&bookingBranchId=13');
    await page.getByTestId('booking-request-date-time-row').tap();
    await page.getByRole('button', { name: 'Saturday 23 May, Fully booked' }).waitFor();
    await picture('booking taken days');
    await chooseDay('2026-05-23', '10', '17');
    await picture('booking taken days return');
    await next.tap();
    await page.getByRole('button', { name: /Different start station.*Central Station/s }).waitFor();
    await picture('booking taken station');

    await page.getByTestId('booking-request-date-time-row').tap();
    await page.getByTestId('booking-request-calendar.header.rightArrow').tap();
    await chooseDay('2026-06-02', '13', '17');
    await next.tap();
    await page.getByTestId('booking-request-vehicle-0-card').tap();
    await page.getByTestId('booking-request-summary-confirm-button').tap();
    await page.getByText('You have successfully booked').waitFor();
    expect(operator.control.received('POST /bookings')[0]?.body).toMatchObject({
      branchId: '13',
      startTime: '2026-06-02T11:00:00Z',
      endTime: '2026-06-02T15:00:00Z',
    });
  },
  { at: '2026-05-19T10:00:00Z' },
);
