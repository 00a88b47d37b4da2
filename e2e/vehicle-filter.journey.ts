import { expect, journey, until } from './journey';

journey('A rider sees only well charged bikes, and everything again', async (scene) => {
  const { page, operator, open, signIn, picture } = scene;
  const asked = () =>
    operator.control.received('GET /vehicles').some(({ query }) => Number(query.minStateOfCharge) > 20);
  await signIn();
  await open();
  const rows = page.getByTestId('map-nearby-vehicle-row');
  await rows.first().waitFor();
  await page.getByTestId('map-on-demand-filters-button').tap();
  await page.getByRole('checkbox', { name: 'Bike', exact: true }).tap();

  const thumb = page.getByRole('slider', { name: 'Battery level' }).first();
  const { x = 0, y = 0 } = (await thumb.boundingBox()) ?? {};
  await page.mouse.move(x + 12, y + 12);
  await page.mouse.down();
  await page.mouse.move(x + 150, y + 12, { steps: 10 });
  await page.mouse.up();
  await picture('filter');
  await page.getByTestId('vehicle-filter-apply-button').tap();
  await until('well charged vehicles are asked for', asked);
  await expect(rows.first()).toContainText(/bike/i);
  await picture('filtered');

  await page.getByTestId('map-on-demand-filters-button').tap();
  await page.getByTestId('vehicle-filter-reset-button').tap();
  await page.getByTestId('map-nearby-vehicle-type-tabs').waitFor();
});
