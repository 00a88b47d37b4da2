import { expect, journey, type Scene, until } from './journey';

const button = ({ page }: Pick<Scene, 'page'>, name: string) =>
  page.getByRole('button', { name, exact: true });

/** An operator who still has the older sheets. */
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
  await signIn();
  await open();
  await page.getByTestId('map-nearby-vehicle-row').first().tap();
  await expect(info('reserve-button')).toBeInViewport({ ratio: 1 });
  await expect(info('reserve-button')).toBeEnabled();
  await picture('older preview');

  // Impatient fingers.
  await info('reserve-button').evaluate((reserve: HTMLElement) => {
    reserve.click();
    reserve.click();
  });
  // Only before the first ride.
  await page.getByTestId('tutorial-done-button').tap();
  await expect(info('rent-button')).toBeInViewport({ ratio: 1 });
  await picture('older hold');
  const asked = operator.control.received('POST /rentals');
  expect(asked).toHaveLength(1);
  expect(asked[0].body).toMatchObject({ startRentalState: 'RESERVATION', type: 'PERSONAL' });
  expect(asked[0].body).toHaveProperty('priceSettingId');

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
