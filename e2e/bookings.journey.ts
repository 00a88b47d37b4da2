import { DateTime } from 'luxon';
import { bookingsBy } from '../sandbox/bookings/bookings';
import { expect, journey, until } from './journey';

/** A phone far from the stations, which stand in Vienna. */
const away = { timezoneId: 'America/New_York' };

journey(
  'A rider far away reads what a ride has cost, and cancels a booking at the second try',
  async ({ page, operator, signIn, open, picture, expectErrors }) => {
    const row = (index: number) => page.getByTestId(`bookings-row-${index}-item`);
    const show = async (type: string) => {
      await page.getByTestId('bookings-filters-button').tap();
      await page.getByTestId(`bookings-filter-${type}-rides-option`).tap();
      await page.getByTestId('bookings-filter-modal').waitFor({ state: 'detached' });
    };
    const scrollTo = (index: number) =>
      expect(async () => {
        await page.getByTestId('bookings-screen').hover();
        await page.mouse.wheel(0, 5000);
        await row(index).waitFor({ timeout: 1000 });
      }).toPass();
    await signIn();
    await open('/bookings');
    await row(0).getByText('Cost').waitFor();
    await picture('trips past');
    await row(0).tap();
    await page.getByTestId('bookings-ride-details-screen').getByText('Subtotal').waitFor();
    await picture('trips ride details');
    await page.getByTestId('bookings-ride-details-back-button').tap();
    await scrollTo(6);

    await show('upcoming');
    const [next] = bookingsBy(operator.control.rider('demo@fernwick.example')!).filter(
      ({ state }) => state === 'APPROVED',
    );
    const start = DateTime.fromMillis(next!.start, { zone: 'Europe/Vienna' });
    await row(0).getByText(start.toFormat('dd.MM HH:mm')).waitFor();
    await picture('trips upcoming');
    expectErrors(/429/);
    operator.control.fail({
      method: 'DELETE',
      path: '/bookings/*',
      status: 429,
      errorCode: 'RATE_LIMITED',
    });
    await row(0).getByTestId('bookings-cancel-booking-button').tap();
    await page.getByText('Free cancellation until').waitFor();
    await picture('trips cancel');
    await page.getByRole('button', { name: 'YES' }).tap();
    await page.getByText('We were unable to cancel').waitFor();
    await picture('trips not cancelled');
    await page.getByRole('button', { name: 'Try again' }).tap();
    await until('the booking is cancelled', () => operator.control.received('DELETE /bookings/*').length > 1);
    await row(0).getByText('PENDING').waitFor();
    await show('canceled');
    await row(0).getByText(start.toFormat('dd.MM.yyyy')).waitFor();
    await picture('trips canceled');

    // The list goes on where it stood before the cancellation.
    await show('past');
    await scrollTo(12);
    const pages = operator.control.received('GET /rentals').flatMap(({ query }) => query.page ?? []);
    expect(pages).toEqual([...new Set(pages)]);
  },
  away,
);

journey(
  'A rider moves a booking to other days, and its extras come along',
  async ({ page, operator, signIn, open, picture }) => {
    const inFlow = (name: string) => page.getByTestId(`booking-request-${name}`);
    const inDays = (days: number) => DateTime.now().setZone('Europe/Vienna').plus({ days });
    // The calendar opens in the month of the booking.
    let { month } = inDays(3);
    const choose = async (day: DateTime) => {
      if (day.month !== month) await inFlow('calendar.header.rightArrow').last().tap();
      month = day.month;
      await inFlow(`day-${day.toISODate()}`).last().tap();
      await inFlow('confirm-button').last().tap();
    };
    await signIn();
    await open('/bookings?rideType=upcomingRides');
    await page.getByTestId('bookings-row-0-item').getByRole('button', { name: 'Edit' }).tap();
    await page.getByText('Currently Selected').waitFor();
    await inFlow('date-time-row').tap();
    await choose(inDays(4));
    await page.getByText('Add return date & time').waitFor();
    await choose(inDays(5));
    await expect(inFlow('date-time-row')).toContainText(inDays(4).toFormat('dd MMM'));
    await picture('trips edit');
    await inFlow('vehicle-0-card').tap();
    await page.getByText('Price Difference').waitFor();
    await expect(page.getByRole('checkbox', { name: /Full protection/ })).toBeChecked();
    await picture('trips edit summary');
    await inFlow('summary-confirm-button').tap();
    await page.getByText('You have successfully booked').waitFor();
    expect(operator.control.received('PATCH /bookings/*')[0]?.body).toMatchObject({
      branchId: '12',
      additions: expect.arrayContaining(['INSURANCE']),
    });
  },
  away,
);

journey(
  'A rider looks for a station by place, time and what the car must have, then by city',
  async ({ page, operator, signIn, open, picture }) => {
    const filter = (name: string) => page.getByTestId(`booking-filters-${name}`);
    operator.control.setSetting('booking', {
      properties: { cityBrowsingEnabled: true, preselectedEndingTime: '18:00' },
    });
    await signIn();
    await open();
    await page.getByTestId('map-book-ahead-button').tap();
    await page.getByTestId('map-mode-info-dialog-button').tap();
    await page.getByTestId('map-booking-filters-button').tap();
    await filter('search-input').fill('central');
    await filter('station-row').first().tap();
    await filter('calendar-tab').tap();
    await page.getByRole('button', { name: /\b6 May 2026/ }).tap();
    await page.getByRole('button', { name: /\b8 May 2026/ }).tap();
    await page.getByRole('radiogroup', { name: 'Start time' }).getByText('10:00').tap();
    await picture('search dates');
    await page.getByRole('button', { name: 'Apply' }).tap();
    await page.getByText('2026-05-06, 10:00').waitFor();
    await page.getByText('2026-05-08, 18:00').waitFor();
    await filter('filters-tab').tap();
    await filter('attribute-checkbox').first().tap();
    await picture('search attributes');
    await filter('show-on-map-button').tap();
    const searches = () => operator.control.received('GET /bookings/available-stations');
    await until('the map asks for what is free', () => searches().length > 0);
    expect(searches()[0]?.query).toMatchObject({
      startTime: '2026-05-06T08:00:00.000Z',
      'vehicleAttributes[ONE]': '11',
    });
    await page.getByTestId('map-booking-filters-applied-dot').waitFor();

    await page.getByTestId('map-booking-filters-button').tap();
    await filter('browse-cities-button').tap();
    await picture('search cities');
    await page.getByTestId('booking-cities-city-row').first().tap();
    await page.getByTestId('booking-cities-city-station-row').first().waitFor();
    await picture('search city stations');
    await page.getByTestId('booking-cities-city-station-row').first().tap();
    await filter('selected-result-text').waitFor();
    await filter('clear-all-button').tap();
    await page.getByTestId('map-booking-filters-applied-dot').waitFor({ state: 'detached' });
  },
  { ...away, at: '2026-05-04T08:00:00Z' },
);
