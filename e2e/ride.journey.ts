import { vehiclesOf } from '../sandbox/fleet/vehicles';
import { currentRides } from '../sandbox/rides/rides';
import { ground, point } from '../sandbox/town/ground';
import type { LngLat } from '../src/foundation/records';
import { expect, journey, type Scene, until } from './journey';

const button = ({ page }: Pick<Scene, 'page'>, name: string) =>
  page.getByRole('button', { name, exact: true });

/** Opens the map with the sheet of the ride that goes on. */
async function openRide(scene: Scene) {
  await scene.signIn('riding');
  await scene.open();
  const end = scene.page.getByTestId('active-rental-end-button');
  await expect(end).toBeInViewport({ ratio: 1, timeout: 30_000 });
}

journey('A rider parks, drives on and ends the ride', async (scene) => {
  const { page, operator, picture, expectErrors } = scene;
  operator.control.setSetting('rental', { takePhotoAfterRental: false });
  await openRide(scene);
  await picture('ride running');
  await page.getByTestId('city-map').tap({ position: { x: 60, y: 250 } });
  await page.waitForTimeout(500);
  await expect(button(scene, 'Back to start')).toBeVisible();

  await button(scene, 'Park').tap();
  await button(scene, 'Drive').waitFor();
  await picture('ride parked');
  await button(scene, 'Drive').tap();
  await button(scene, 'Park').waitFor();

  // Browsers repeat a call whose answer got lost, and the operator refuses the second one.
  expectErrors(/ERR_|Failed to load/);
  operator.control.fail({ path: '/rentals/*/operation', lost: 'after' });
  await page.getByTestId('active-rental-end-button').tap();
  await picture('ride end question');
  await button(scene, 'Yes, end rental').tap();
  await page.getByTestId('rental-summary-done-button').waitFor();
  await picture('ride summary');
  await expect(page.getByText('already ended')).toBeHidden();
});

journey('An end that gets no answer says so, and works at the next try', async (scene) => {
  const { page, operator, picture, expectErrors } = scene;
  operator.control.setSetting('rental', { takePhotoAfterRental: false, endRentalConfirmation: false });
  await openRide(scene);
  expectErrors(/ERR_|Failed to load/);
  operator.control.fail({ path: '/rentals/*/check/end', status: 502, body: '<html>' });
  const end = page.getByTestId('active-rental-end-button');
  await end.tap();
  await page.getByText('Oops, something went wrong!').waitFor();
  await picture('ride end unanswered');
  await button(scene, 'OK').tap();
  await end.tap();
  await page.getByTestId('rental-summary-done-button').waitFor();
});

journey('A ride that ended while the app was closed shows its bill', async (scene) => {
  const { page, operator, open, picture } = scene;
  await openRide(scene);
  await page.goto('/pages/portal');
  operator.control.endRides(operator.control.rider('riding@fernwick.example')!);
  await open();
  const done = page.getByTestId('rental-summary-done-button');
  await done.waitFor();
  await picture('ride ended elsewhere');
  await done.tap();
  await page.getByTestId('map-nearby-vehicle-row').first().waitFor();
});

journey(
  'A rider says how clean the vehicle is, and hears where it can’t be left and what costs more',
  async (scene) => {
    const { page, operator, signIn, open, picture } = scene;
    const { control } = operator;
    const moped = vehiclesOf(control.tenant()).find(({ categoryId }) => categoryId === 3)!;
    const end = page.getByTestId('active-rental-end-button');
    control.setSetting('user.newsletter.options', { receiveNews: { enabled: false } });
    control.setSetting('rental', { takePhotoAfterRental: false, endRentalConfirmation: false });
    control.setSetting('additions.insurance', { insurancePrompt: false });
    await signIn();
    await open(`/vehicle/${moped.code}`);
    await page.getByTestId('bottom-sheet-vehicle-preview-rent-button').tap();
    await page.getByTestId('tutorial-done-button').tap();
    await button(scene, 'Clean enough').tap();
    await page.getByText('How clean does').waitFor({ state: 'detached' });
    await until('the rating', () => control.received('POST /rentals/*/cleanliness-rating').length > 0);

    // The vehicle goes on without the phone.
    for (const ride of currentRides(control.rider('demo@fernwick.example')!)) ride.followsPhone = false;
    const outline = ground.areas.prohibited.coordinates[0]![0]!;
    const middle = (axis: 0 | 1) => outline.reduce((sum, corner) => sum + corner[axis], 0) / outline.length;
    const redArea: LngLat = [middle(0), middle(1)];
    moped.position = point(redArea);
    await end.tap();
    await page.getByText('Please leave the red area first.').waitFor();
    await picture('ride end refused');
    await button(scene, 'OK').tap();

    moped.position = point([redArea[0] + 0.5, redArea[1]]);
    await end.tap();
    await page.getByText('costs €15 extra').waitFor();
    await picture('ride end surcharge');
    await button(scene, 'No').tap();
    await end.tap();
    await button(scene, 'Yes, end rental').tap();
    await page.getByTestId('rental-summary-done-button').waitFor();
    expect(control.received('POST /rentals/*/operation')).toHaveLength(1);
    expect(control.received('POST /rentals/*/cleanliness-rating')).toHaveLength(1);
  },
);
