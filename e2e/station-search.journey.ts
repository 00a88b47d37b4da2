import { ground } from '../sandbox/town/ground';
import { expect, journey, until } from './journey';

journey('A rider searches for a station, and the map goes there', async (scene) => {
  const { page, operator, open, signIn, picture, expectErrors } = scene;
  expectErrors(/500/);
  await signIn();
  await open();
  await page.getByTestId('map-search-button').tap();
  const rows = page.getByTestId('station-search-station-row');
  const field = page.getByTestId('station-search-query-input');
  await rows.first().waitFor();
  await expect(field).toBeFocused();
  await picture('nearby');

  await field.fill('nothing has this name');
  await page.getByTestId('station-search-empty-state-view').waitFor();
  await picture('nothing');

  await page.getByTestId('station-search-clear-button').tap();
  await rows.first().waitFor();
  // A search that failed isn't told as one that found nothing.
  operator.control.fail({ path: '/physical-stations', times: 9, status: 500 });
  await field.fill('harbour');
  await page.getByText('Something went wrong').waitFor();
  await picture('search failed');
  operator.state.faults.length = 0;
  await page.getByRole('button', { name: 'Try again' }).tap();
  await rows.first().waitFor();
  await field.fill(' park ');
  await until('the text is searched for without its blanks', () =>
    operator.control.received('GET /physical-stations').some(({ query }) => query.searchText === 'park'),
  );
  await expect(rows.first()).toContainText(/park/i);
  await picture('found');

  const name = (await rows.first().innerText()).split('\n')[0] ?? '';
  const { coordinates } = ground.stations.find((one) => one.name === name)!.position;
  await rows.first().tap();
  await expect(page.getByTestId('map-search-button')).toHaveAccessibleName(name);
  const station = page.getByTestId('bottom-sheet-docking-station-handle');
  await station.waitFor();
  await expect(async () => {
    const pin = await page.evaluate((at) => window.riderApp!.map!.project(at).y, coordinates);
    expect(pin).toBeGreaterThan(90);
    expect(pin).toBeLessThan((await station.boundingBox())!.y);
  }).toPass();
  await picture('station above its sheet');
  await page.keyboard.press('Escape');
  await station.waitFor({ state: 'detached' });
});

journey('A rider chooses a vehicle at a station, and comes back to the station', async (scene) => {
  const { page, open, signIn, picture } = scene;
  await signIn();
  await open();
  await page.getByTestId('map-search-button').tap();
  await page.getByTestId('station-search-station-row').filter({ hasText: '9 vehicles' }).tap();
  const category = page.getByRole('button', { name: /City bike \(9\)/ });
  await category.waitFor();
  await picture('station');

  await category.tap();
  const title = page.getByRole('heading', { name: /^\d+ City bikes available$/ });
  await title.waitFor();
  await picture('station vehicles');
  await page.getByRole('button', { name: /%/ }).first().tap();
  await page.getByTestId('bottom-sheet-vehicle-preview-reserve-button').waitFor();
  await expect(title).toBeHidden();
  await picture('station preview');
  await page.touchscreen.tap(195, 200);
  await page.getByTestId('bottom-sheet-vehicle-preview-reserve-button').waitFor({ state: 'detached' });
  await expect(category).toBeInViewport();
});
