import { expect, journey, type Scene, until } from './journey';
import { tapVehicle } from './town';

const preview = 'bottom-sheet-vehicle-preview';

/** Opens the map and taps the vehicle in its middle. */
async function lookAtVehicle(scene: Scene) {
  const { page, open } = scene;
  await open();
  await page.getByTestId('city-map').waitFor();
  const handle = page.getByTestId(`${preview}-handle`);
  for (const end = Date.now() + 20_000; !(await handle.isVisible()) && Date.now() < end; ) {
    await tapVehicle(scene);
    await page.waitForTimeout(500);
  }
  await page.getByTestId(`${preview}-reserve-button`).waitFor();
}

journey('A rider reserves the vehicle and starts the ride', async (scene) => {
  const { page, operator, signIn, picture } = scene;
  const sent = (call: string) => operator.control.received(call);
  await signIn();
  await lookAtVehicle(scene);
  await picture('take a vehicle preview');

  await page.getByTestId(`${preview}-reserve-button`).tap();
  // Only before the first ride.
  await page.getByTestId('tutorial-done-button').tap();
  await page.getByTestId('active-reservation-handle-banner').waitFor();
  await picture('take a vehicle reserved');
  expect(sent('POST /rentals')).toHaveLength(1);

  await page.getByTestId(`${preview}-rent-button`).tap();
  await page.getByRole('button', { name: 'NO' }).tap();
  await until('the ride starts', () => sent('POST /rentals/*/operation').length === 1);
  await page.getByTestId('active-reservation-handle-banner').waitFor({ state: 'hidden' });
  await picture('take a vehicle started');
});
