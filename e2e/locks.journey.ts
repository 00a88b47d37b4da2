import { categoriesOf } from '../sandbox/fleet/categories';
import { vehiclesOf } from '../sandbox/fleet/vehicles';
import { currentRides } from '../sandbox/rides/rides';
import { expect, journey, type Scene } from './journey';

const button = ({ page }: Pick<Scene, 'page'>, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });
const trouble = ({ page }: Scene, lockTrouble: 'silent' | 'jammed' | null) =>
  page.evaluate((now) => Object.assign(window.riderApp ?? {}, { lockTrouble: now }), lockTrouble);

const [CARGO_BIKE, OFF_GRID_SCOOTER] = [8, 9];

/** Everything in town is such a vehicle, and may do whatever a scooter may. */
function fillTown({ operator }: Scene, categoryId: number) {
  const tenant = operator.control.tenant();
  for (const vehicle of vehiclesOf(tenant)) vehicle.categoryId = categoryId;
  for (const category of categoriesOf(tenant)) category.sharedProperties = {};
  operator.control.setSetting('user.newsletter.options', { receiveNews: { enabled: false } });
  operator.control.setSetting('rental', { takePhotoAfterRental: false, endRentalConfirmation: false });
}

/** From the map to the running ride. */
async function startRide(scene: Scene) {
  const { page, signIn, open } = scene;
  await signIn();
  await open();
  await page.getByTestId('map-nearby-vehicle-row').first().tap();
  await page.getByTestId('bottom-sheet-vehicle-preview-rent-button').tap();
  await button(scene, 'NO').tap();
  await page.getByTestId('tutorial-done-button').tap();
}

journey('A rider gets a jammed lock open, parks and ends the ride', async (scene) => {
  const { page, operator, picture } = scene;
  fillTown(scene, CARGO_BIKE);
  await page.addInitScript(() => {
    window.riderApp = { lockTrouble: 'jammed' };
  });
  await startRide(scene);
  await page.getByText('could not be fully unlocked').waitFor();
  await picture('lock jammed');

  await trouble(scene, null);
  await button(scene, "Alright, let's try again").tap();
  await button(scene, /Lock .* open/).waitFor();
  await picture('lock open');

  await button(scene, 'Park').tap();
  await button(scene, 'Drive').waitFor();
  await button(scene, /Lock .* closed/).waitFor();
  await picture('lock parked');
  await page.getByTestId('active-rental-end-button').tap();
  await page.getByTestId('rental-summary-done-button').waitFor();
  const [park] = operator.control.received('POST /rentals/*/operation');
  expect(park.body).toMatchObject({ operationType: 'PARK', communicationChannel: 'BLE' });
});

journey('A rider without internet closes the vehicle', async (scene) => {
  const { page, operator, picture, expectErrors } = scene;
  fillTown(scene, OFF_GRID_SCOOTER);
  await startRide(scene);
  await button(scene, 'Park').waitFor();
  await expect.poll(() => operator.control.received('/vehicles/*/bluetooth/generate-tokens').length).toBe(1);

  expectErrors(/ERR_|Failed to load|offline/i);
  await page.context().setOffline(true);
  await button(scene, 'Unlock').tap();
  await button(scene, /Lock .* open/).waitFor();
  await button(scene, 'Lock').tap();
  await button(scene, /Lock .* closed/).waitFor();
  await picture('lock without internet');
  expect(currentRides(operator.control.rider('demo@fernwick.example')!)).toHaveLength(1);
});
