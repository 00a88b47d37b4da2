import { DateTime } from 'luxon';
import { bookingsBy } from '../sandbox/bookings/bookings';
import { expect, journey, type Scene, until } from './journey';

journey(
  'A rider picks up the car that they have booked, and keeps it longer',
  async (scene) => {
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
    const changes = operator.control.received('PATCH /bookings/*');
    expect(changes).toHaveLength(1);
    const { endTime } = changes[0].body as { endTime: string };
    // The station's clock counts, wherever the phone believes to be.
    const end = DateTime.fromISO(endTime).setZone('Europe/Vienna');
    await expect(page.getByText(/\d\d:\d\d - \w+ \d/)).toContainText(end.toFormat('dd MMM, HH:mm'));
  },
  { timezoneId: 'America/New_York' },
);

/** The booked vehicle waits at its station, where "booked" presses "Scan to Start". */
async function startWaitingVehicle({ page, operator, open, signIn, picture }: Scene) {
  await signIn('booked');
  const booked = operator.control.leversOf(operator.control.tenant())['Booked vehicles'] ?? [];
  booked.find(({ name }) => name.startsWith('booked@'))?.moves['Bring the vehicle']?.();
  await open();
  await page.getByTestId('map-book-ahead-button').tap();
  await page.getByRole('button', { name: 'Get Started' }).tap();
  const scan = page.getByRole('button', { name: 'Scan to Start' });
  await scan.waitFor();
  await picture('pick up waiting vehicle');
  await scan.tap();
  // The tutorial comes only before the first ride.
  await page.getByTestId('tutorial-done-button').tap();
}

journey(
  'A rider whose car waits at the station is led through what it needs, and then has it',
  async (scene) => {
    const { page, operator, picture, expectErrors } = scene;
    await startWaitingVehicle(scene);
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

const VAN = 6;

journey(
  'A rider scans the van that waits for them, shows who they are, looks at it and drives',
  async (scene) => {
    const { page, operator, picture } = scene;
    const [booking] = bookingsBy(operator.control.rider('booked@fernwick.example')!);
    booking!.categoryId = VAN;
    await startWaitingVehicle(scene);
    await page.getByTestId('scan-qr-scan-frame').waitFor();
    const sticker = `https://fernwick.example/v/${booking?.vehicle?.code}`;
    await page.evaluate((text) => window.riderApp?.showCode?.(text), sticker);
    await page.getByRole('button', { name: 'It is me' }).tap();
    await page.getByText('check the vehicle for any new damages').waitFor();
    await page.getByRole('button', { name: 'Confirm', exact: true }).tap();
    await page.getByRole('button', { name: 'Extend Booking' }).waitFor();
    await picture('picked up van');
    expect(operator.control.received('POST /bookings/*')).toHaveLength(1);
  },
);
