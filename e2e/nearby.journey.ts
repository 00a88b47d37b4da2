import { expect, journey, until } from './journey';

journey('A rider finds the nearest vehicle without a tap, and opens it with one', async (scene) => {
  const { page, operator, open, signIn, picture } = scene;
  await signIn();
  await open();
  const rows = page.getByTestId('map-nearby-vehicle-row');
  await rows.first().waitFor();
  await expect(rows.first()).toContainText(/\d+ ?%.*\d+ m/);
  await picture('nearby');

  await page.getByTestId('map-nearby-vehicle-0-type-tab').tap();
  await page.getByTestId('map-nearby-vehicle-all-type-tab').tap();
  await rows.first().tap();
  await until('the vehicle is asked for', () =>
    operator.control.received().some(({ path }) => /^\/vehicles\/\d+$/.test(path)),
  );
  await expect(rows.first()).not.toBeInViewport();
});

journey('A rider without vehicles nearby hears why, and the list comes back by itself', async (scene) => {
  const { page, operator, open, signIn, picture, expectErrors } = scene;
  expectErrors(/503/);
  await signIn();
  operator.control.fail({ path: '/vehicles', status: 503, times: 3 });
  await open();
  await page.getByTestId('map-nearby-vehicles-error').waitFor();
  await picture('failed');
  await page.getByTestId('map-nearby-vehicle-row').first().waitFor();
});
