import { expect, journey, until } from './journey';

journey('A rider picks up the car that they have booked, and keeps it longer', async (scene) => {
  const { page, operator, open, signIn, picture } = scene;
  await signIn('booked');
  await open();
  await page.getByTestId('map-book-ahead-button').tap();
  await page.getByRole('button', { name: 'Get Started' }).tap();
  const checkIn = page.getByRole('button', { name: 'Check in' });
  await checkIn.waitFor();
  await picture('pick up');
  await expect(checkIn).toBeEnabled();
  await checkIn.tap();
  // The tutorial comes only before the first ride.
  await page.getByTestId('tutorial-done-button').tap();
  await until('the car is picked up', () =>
    operator.control
      .received()
      .some(({ method, path }) => method === 'POST' && /^\/bookings\/\d+$/.test(path)),
  );
  await checkIn.waitFor({ state: 'detached' });
  await picture('picked up');

  await page.getByRole('button', { name: 'Extend Booking' }).tap();
  await page.getByRole('radio', { name: /30 min/ }).tap();
  await page.getByRole('button', { name: 'Extend', exact: true }).tap();
  await page.getByText('You have successfully edited').waitFor();
  await picture('picked up for longer');
  expect(operator.control.received('PATCH /bookings/*')).toHaveLength(1);
});

journey(
  'A rider whose car waits at the station is led through what it needs, and then has it',
  async (scene) => {
    const { page, operator, open, signIn, picture, expectErrors } = scene;
    await signIn('booked');
    const booked = operator.control.leversOf(operator.control.tenant())['Booked vehicles'] ?? [];
    booked.find(({ name }) => name.startsWith('booked@'))?.moves['Bring the vehicle']?.();
    await open();
    await page.getByTestId('map-book-ahead-button').tap();
    await page.getByRole('button', { name: 'Get Started' }).tap();
    const scan = page.getByRole('button', { name: 'Scan to Start' });
    await scan.waitFor();
    await picture('pick up waiting car');
    await scan.tap();
    await page.getByTestId('tutorial-done-button').tap();
    await page.getByText('Credit Card Deposit').waitFor();
    await page.getByRole('button', { name: 'OK', exact: true }).tap();
    await page.getByText('Unplug the Charger').waitFor();
    await page.getByRole('button', { name: 'OK', exact: true }).tap();
    await page.getByRole('button', { name: 'Extend Booking' }).waitFor();
    expect(operator.control.received('POST /bookings/*')).toHaveLength(1);

    expectErrors(/409/);
    await page.evaluate(() => window.riderApp?.followLink?.('bookings?rideType=activeRide'));
    await page.getByTestId('bookings-cancel-booking-button').tap();
    await page.getByRole('button', { name: 'YES' }).tap();
    await page.getByText('We were unable to cancel').waitFor();
    await picture('pick up not cancelled');
    await expect(page.getByText(/\d\d:\d\d - \w+ \d/)).toBeVisible();
  },
);
