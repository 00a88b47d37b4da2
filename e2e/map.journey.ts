import { vehiclesOf } from '../sandbox/fleet/vehicles';
import { ground } from '../sandbox/town/ground';
import { journey } from './journey';
import { lookAt, tapVehicle } from './town';

/** The category that has a tutorial before the first vehicle. */
const CAR = 5;

journey('A tapped vehicle stands out on the map with its sheet until the ground is tapped', async (scene) => {
  const { page, operator, open, signIn, picture } = scene;
  for (const vehicle of vehiclesOf(operator.control.tenant())) vehicle.categoryId = CAR;
  await signIn();
  await open();
  await page.getByTestId('map-nearby-vehicles-sheet').waitFor();
  await picture('map');
  // The map comes to rest; otherwise it would be drawn anew for as long as it is open.
  await page.waitForFunction('riderApp.map?.loaded()');
  operator.control.fail({ path: '/vehicles/*', delay: 3000 });
  await tapVehicle(scene);
  // The tutorial is read before the vehicle has arrived, and must not come again with it.
  await page.getByText('Your first car?').waitFor();
  await page.getByTestId('tutorial-done-button').tap();
  const vehicle = page.getByTestId('bottom-sheet-vehicle-preview-vehicle-identifier');
  await vehicle.waitFor();
  await picture('map chosen');
  await page.getByTestId('city-map').tap({ position: { x: 60, y: 330 } });
  await vehicle.waitFor({ state: 'hidden' });

  // What a special area means is told until a long press.
  await lookAt(scene, ground.areas.prohibited);
  const legend = page.getByText('No Ride or Park zone');
  await page.getByTestId('city-map').tap();
  await legend.waitFor();
  await picture('map area');
  await page.getByTestId('city-map').click({ button: 'right' });
  await legend.waitFor({ state: 'hidden' });
});

journey('In a wide window the app keeps the shape of a phone', async ({ page }) => {
  await page.setViewportSize({ width: 1280, height: 800 });
  await page.goto('/');
  const map = page.frameLocator('iframe').getByTestId('city-map');
  await map.waitFor();
  const { width } = (await map.boundingBox()) ?? { width: 0 };
  if (width > 430) throw new Error(`The map is ${width} points wide`);
});
