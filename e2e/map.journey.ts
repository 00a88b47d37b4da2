import { journey } from './journey';
import { tapVehicle } from './town';

journey(
  'The map opens around the rider; a tapped vehicle stands out until the ground is tapped',
  async (scene) => {
    const { page, open, signIn, picture } = scene;
    await signIn();
    await open();
    await page.getByTestId('map-nearby-vehicles-sheet').waitFor();
    await picture('map');
    await tapVehicle(scene);
    await page.getByTestId('map-nearby-vehicles-sheet').waitFor({ state: 'hidden' });
    await picture('map chosen');
  },
);

journey('In a wide window the app keeps the shape of a phone', async ({ page }) => {
  await page.setViewportSize({ width: 1280, height: 800 });
  await page.goto('/');
  const phone = page.frameLocator('iframe');
  await phone.getByTestId('city-map').waitFor();
  const { width } = (await phone.getByTestId('city-map').boundingBox()) ?? { width: 0 };
  if (width > 430) throw new Error(`The map is ${width} points wide`);
});
