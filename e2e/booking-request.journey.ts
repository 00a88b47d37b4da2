import { expect, journey, until } from './journey';

const toFlow = '/map?appMode=STATION_BASED&bookingBranchId=12';

journey('A rider looks at what a station lends, and wants to return it elsewhere', async (scene) => {
  const { page, operator, open, signIn, picture } = scene;
  await signIn();
  await open(toFlow);
  await page.getByTestId('booking-request-vehicle-0-card').waitFor();
  await expect(page.getByTestId('booking-request-private-trip-pill')).toHaveAttribute('aria-pressed', 'true');
  await picture('booking categories');

  await page.getByRole('button', { name: '+ Add different return station' }).tap();
  const rows = page.getByTestId('booking-request-select-station-row');
  await expect(rows.first()).toContainText('Same as start station');
  await expect(rows.filter({ hasText: 'Ferry Terminal' })).toBeDisabled();
  await page.getByPlaceholder('Search').fill('quay');
  await expect(rows).toHaveCount(1);
  await picture('booking return stations');
  await page.getByTestId('booking-request-select-station-info-button').tap();
  await page.getByText('Monday – Friday').waitFor();
  await picture('booking station details');
  await page.getByTestId('station-details-select-station-button').tap();
  await page.getByRole('button', { name: /Return station.*Easthaven Quay/s }).waitFor();
  await until('vehicles are looked for that may stay there', () =>
    operator.control
      .received('POST /bookings/available-stations')
      .some(({ body }) => (body as { endStationId?: number }).endStationId === 16),
  );
  await picture('booking return elsewhere');
});

journey('A rider without a payment method is led to the wallet before booking', async (scene) => {
  const { page, open, signIn, picture } = scene;
  await signIn('unpaid');
  await open(toFlow);
  await page.getByTestId('booking-request-date-time-row').tap();
  await page.getByRole('heading', { name: 'Add a payment method' }).waitFor();
  await picture('booking without payment');
  await page.getByRole('button', { name: 'Add payment method' }).tap();
  await page.getByTestId('wallet-add-card-button').waitFor();
});

journey('A rider has their licence checked for a car, and comes back to it', async (scene) => {
  const { page, operator, open, signIn, picture } = scene;
  await signIn('licence');
  await open(toFlow);
  const mark = page.getByText('Action Needed');
  await mark.first().tap();
  await page.getByText('1 item requires your attention').waitFor();
  await picture('booking requirements');
  await page.getByRole('button', { name: 'Resolve' }).tap();
  await page.getByText('1 item requires your attention').waitFor({ state: 'hidden' });
  const { customer } = operator.control.rider('licence@fernwick.example') ?? {};
  Object.assign(customer ?? {}, { licenseVerificationState: 'VERIFIED' });
  await page.goBack();
  await page.getByTestId('booking-request-vehicle-1-card').waitFor();
  await expect(mark).toHaveCount(0);
});
