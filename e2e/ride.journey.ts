import { expect, journey, type Scene } from './journey';

const button = ({ page }: Pick<Scene, 'page'>, name: string) =>
  page.getByRole('button', { name, exact: true });

/** The map with the sheet of the ride that goes on. */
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
