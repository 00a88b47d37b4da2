import { journey } from './journey';
import { tapVehicle } from './town';

journey('A rider taps a vehicle and its sheet opens', async (scene) => {
  const { page, open, signIn, picture } = scene;
  await signIn();
  await open();
  const sheet = page.getByText('Vehicle preview', { exact: true });
  await page.getByTestId('city-map').waitFor();
  for (const end = Date.now() + 20_000; !(await sheet.isVisible()) && Date.now() < end; ) {
    await tapVehicle(scene);
    await page.waitForTimeout(500);
  }
  await sheet.waitFor();
  await picture('preview');
});
