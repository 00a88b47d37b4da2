import { expect, journey, until } from './journey';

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
    await page.getByTestId('booking-request-day-2026-05-07').tap();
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
  { at: '2026-05-04T10:00:00Z' },
);
