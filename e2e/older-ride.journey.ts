import { busyVehicles, vehiclesOf } from '../sandbox/fleet/vehicles';
import { currentRides, reserve, start } from '../sandbox/rides/rides';
import { ground } from '../sandbox/town/ground';
import { expect, journey, type Scene, tapOnceSeen, until } from './journey';
import { tapPlace, tapVehicle } from './town';

const button = ({ page }: Pick<Scene, 'page'>, name: string) =>
  page.getByRole('button', { name, exact: true });

function keepOlderSheets({ operator: { control } }: Scene, rental: object) {
  control.setFeature('new-vehicle-sheet-ui', false);
  control.setSetting('user.newsletter.options', { receiveNews: { enabled: false } });
  control.setSetting('rental', { takePhotoAfterRental: false, ...rental });
}

journey('A rider holds a vehicle, rides it and ends the ride in the older sheets', async (scene) => {
  const { page, operator, signIn, open, picture } = scene;
  const info = (name: string) => page.getByTestId(`bottom-sheet-vehicle-info-${name}`);
  const operations = () =>
    operator.control
      .received()
      .filter(({ path }) => path.endsWith('/operation'))
      .map(({ body }) => (body as { operationType: string }).operationType);
  keepOlderSheets(scene, { endRentalConfirmation: true });
  const protect = (move: string) => operator.control.pull('Extras', 'Full protection', move);
  protect('Withdraw');
  await signIn();
  await open();
  const vehicle = page.getByTestId('map-nearby-vehicle-row').first();
  await vehicle.waitFor();
  // Only this vehicle comes with it: neither the general list from before nor the wallet's has it.
  protect('Charge');
  await tapOnceSeen(vehicle);
  await expect(info('reserve-button')).toBeInViewport({ ratio: 1 });
  await expect(info('reserve-button')).toBeEnabled();
  await expect(button(scene, 'Get your insurance')).toBeInViewport({ ratio: 1 });
  await picture('older preview');
  protect('Withdraw');
  await button(scene, 'Get your insurance').tap();
  await button(scene, 'Get Started').tap();
  await page.getByText('Damage Protection', { exact: true }).waitFor();
  await button(scene, 'Switch').tap();
  await page.getByTestId('wallet-screen').waitFor();
  await page.keyboard.press('Escape');
  await expect(button(scene, 'Get your insurance')).toBeInViewport({ ratio: 1 });
  protect('Charge');

  // An impatient rider presses twice, which must hold the vehicle once.
  await info('reserve-button').evaluate((reserve: HTMLElement) => {
    reserve.click();
    reserve.click();
  });
  // The tutorial comes only before the first ride.
  await page.getByTestId('tutorial-done-button').tap();
  await expect(info('rent-button')).toBeInViewport({ ratio: 1 });
  await picture('older hold');
  const asked = operator.control.received('POST /rentals');
  expect(asked).toHaveLength(1);
  expect(asked[0].body).toMatchObject({ startRentalState: 'RESERVATION', type: 'PERSONAL' });
  expect(asked[0].body).toHaveProperty('priceSettingId');

  // Back closes what lies on top, not the sheet below.
  await page.getByTestId('reservation-add-time-button').tap();
  const buy = page.getByTestId('reservation-extension-buy-button');
  await expect(buy).toBeInViewport({ ratio: 1 });
  await page.keyboard.press('Escape');
  await buy.waitFor({ state: 'detached' });
  await expect(info('rent-button')).toBeInViewport({ ratio: 1 });

  await info('rent-button').tap();
  await button(scene, 'NO').tap();
  const end = page.getByTestId('rental-end-button');
  await expect(end).toBeInViewport({ ratio: 1 });
  await picture('older ride');
  await button(scene, 'Park').tap();
  await button(scene, 'Drive').tap();
  await button(scene, 'Park').waitFor();
  await end.tap();
  await button(scene, 'Yes, end rental').tap();
  await page.getByTestId('rental-summary-done-button').waitFor();
  await until('the ride has ended', () => operations().length === 4);
  expect(operations()).toEqual(['START', 'PARK', 'DRIVE', 'END']);
});

journey('Riders of the older sheets look around during a ride, and again after it', async (scene) => {
  const { page, operator, signIn, open, picture } = scene;
  keepOlderSheets(scene, { endRentalConfirmation: false });
  await signIn('riding');
  await open();
  const end = page.getByTestId('rental-end-button');
  await expect(end).toBeInViewport({ ratio: 1 });
  await tapPlace(scene, ground.chargers[1]!.position.coordinates);
  await button(scene, 'Show more').tap();
  await button(scene, 'Show less').waitFor();
  await picture('older charger during a ride');
  await page.keyboard.press('Escape');
  await button(scene, 'Show less').waitFor({ state: 'detached' });
  await button(scene, 'Radar').tap();
  await page.getByRole('slider').first().waitFor();
  await page.keyboard.press('Escape');
  await page.evaluate(() => window.riderApp?.followLink?.('vehicle/1084'));
  await until('the app shows it', () => operator.control.received('GET /vehicles/10084').length > 0);
  await end.tap();
  await page.getByTestId('rental-summary-done-button').tap();
  await button(scene, 'No thanks!').tap();
  await page.getByTestId('map-nearby-vehicle-row').first().waitFor();
});

const LARKFIELD = 'Larkfield';

journey('A rider comes from the stations to a vehicle, and keeps a place for it', async (scene) => {
  const { page, operator, signIn, open, picture } = scene;
  const reserve = page.getByTestId('bottom-sheet-vehicle-info-reserve-button');
  await signIn('demo', LARKFIELD);
  await open();
  await page.getByTestId('map-mode-info-dialog-button').tap();
  await page.getByTestId('map-switch-to-on-demand-button').tap();
  await expect(async () => {
    await tapVehicle(scene, LARKFIELD);
    await reserve.waitFor({ timeout: 3000 });
  }).toPass();
  await page.getByText('GBP 1 unlock + GBP 0.22/min').waitFor();
  await reserve.tap();
  // The tutorial comes only before the first ride.
  await page.getByTestId('tutorial-done-button').tap();
  await page.getByTestId('bottom-sheet-vehicle-info-rent-button').tap();
  await page.getByTestId('scan-qr-scan-frame').waitFor();
  const [ride] = currentRides(operator.control.rider('demo@larkfield.example', LARKFIELD)!);
  await page.evaluate(
    (code) => window.riderApp?.showCode?.(code),
    `https://larkfield.example/v/${ride?.vehicle.code}`,
  );
  const end = page.getByTestId('rental-end-button');
  await end.waitFor();

  const findStation = async (name = '') => {
    await page.getByTestId('map-search-button').tap();
    await page.getByTestId('station-search-query-input').fill(name);
    await page.getByTestId('station-search-station-row').filter({ hasText: name }).first().tap();
  };
  const giveUp = button(scene, 'Cancel parking reservation');
  const [first, , second] = ground.stations;
  await findStation(first?.name);
  await button(scene, 'Reserve a parking spot').tap();
  await giveUp.waitFor();
  await picture('older parking spot');
  await page.keyboard.press('Escape');
  await page.getByText('Parking spot reserved').waitFor();
  await picture('older ride with a parking spot');
  await findStation(second?.name);
  await button(scene, 'Reserve here instead').tap();
  await giveUp.tap();
  await button(scene, 'Reserve a parking spot').waitFor();
  expect(operator.control.received('PUT /rentals/*/parking-reservation')).toHaveLength(3);
  await page.keyboard.press('Escape');
  await end.tap();
  await page.getByText('GBP 1.22').waitFor();
  await picture('older bill');
});

journey('A rider gives a held vehicle back in the older sheets, and says why', async (scene) => {
  const { page, operator, signIn, open, picture } = scene;
  const reservation = (name: string) => page.getByTestId(`reservation-${name}-button`);
  await signIn('holding', LARKFIELD);
  await open();
  await reservation('cancel').tap();
  await button(scene, 'No').tap();
  await reservation('cancel').tap();
  await reservation('cancel-confirm').tap();
  await reservation('2-cancellation-tag').tap();
  await reservation('0-cancellation-tag').tap();
  await picture('older hold reasons');
  await reservation('cancel-feedback-done').tap();
  await reservation('timer').waitFor({ state: 'detached' });
  const feedback = () => operator.control.received('POST /rentals/*/feedback');
  await until('the operator knows why', () => feedback().length > 0);
  expect(feedback()[0]?.body).toEqual({
    rating: null,
    ratingDescription:
      'CancelledReasons: CancellationTag.vehicleDidNotTurnOn; CancellationTag.distanceToWalk',
  });
});

journey('A hold that ends while the rider is asked about it takes the question along', async (scene) => {
  const { page, operator, signIn, open } = scene;
  await signIn('holding', LARKFIELD);
  await open();
  await page.getByTestId('reservation-cancel-button').tap();
  const question = page.getByTestId('reservation-cancel-confirm-button');
  await question.waitFor();
  operator.control.endRides(operator.control.rider('holding@larkfield.example', LARKFIELD)!);
  await question.waitFor({ state: 'detached' });
  // Who had a vehicle is still among the vehicles.
  await page.getByRole('button', { name: 'Book ahead' }).waitFor();
});

journey('In a group on the older sheets, every button is about the vehicle on the screen', async (scene) => {
  const { page, operator, signIn, open } = scene;
  const { control } = operator;
  keepOlderSheets(scene, { endRentalConfirmation: false });
  const tenant = control.tenant();
  const rider = control.rider('riding@fernwick.example')!;
  const [first] = currentRides(rider);
  const kind = first!.vehicle.categoryId;
  const free = vehiclesOf(tenant).find(
    ({ id, categoryId }) => categoryId === kind && !busyVehicles(tenant).has(id),
  );
  start(reserve(rider, free!), null);
  await signIn('riding');
  await open();
  const chips = page.getByRole('radiogroup').getByRole('radio');
  await expect(chips.nth(1)).toBeChecked();

  const keepPlace = async () => {
    await page.getByTestId('map-search-button').tap();
    await page.getByTestId('station-search-query-input').fill('Market Square');
    await page.getByTestId('station-search-station-row').filter({ hasText: 'Market Square' }).first().tap();
    await button(scene, 'Reserve a parking spot').tap();
    await button(scene, 'Cancel parking reservation').waitFor();
    await page.keyboard.press('Escape');
    await page.getByText('Parking spot reserved').waitFor();
  };
  const places = () =>
    currentRides(rider).map(({ reservedReturnStationId }) => reservedReturnStationId !== null);
  await keepPlace();
  expect(places()).toEqual([false, true]);
  await chips.first().tap();
  await keepPlace();
  expect(places()).toEqual([true, true]);
  await expect(chips.first()).toBeChecked();

  const check = { requirements: { fulfilled: true }, surcharges: [{ value: 15 }] };
  control.fail({ path: '/rentals/*/check/end', body: check });
  await button(scene, 'Check out vehicles').tap();
  await button(scene, 'Check out').first().tap();
  await page.getByText(/costs €15 extra/).waitFor();
  control.endRides(rider);
  await page.getByTestId('rental-summary-done-button').last().tap();
});
