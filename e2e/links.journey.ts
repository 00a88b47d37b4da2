import { journey } from './journey';

const APP = 'https://go.fernwick.example/app/';

journey('A link asks a visitor to sign in, and isn’t followed later', async ({ page, open }) => {
  await open('/wallet');
  await page.getByText('Sign up or login with your phone number').waitFor();
  await page.reload();
  await page.getByTestId('city-map').waitFor();
});

journey('A link opens its screen for a rider who signed in earlier', async ({ page, signIn, open }) => {
  await signIn();
  await open('/promotions');
  await page.getByRole('heading', { name: 'Promotions', exact: true }).waitFor();
  await page.getByRole('button', { name: 'Close' }).tap();
  await page.getByTestId('city-map').waitFor();
});

journey('Links reach the running app; those that it doesn’t know lead to the map', async (scene) => {
  const { page, signIn, open } = scene;
  const follow = (link: string) => page.evaluate((url) => window.riderApp?.followLink?.(url), APP + link);
  await signIn();
  await open('/somewhere?a=1');
  await page.getByTestId('city-map').waitFor();
  await follow('promotions');
  await page.getByRole('heading', { name: 'Promotions', exact: true }).waitFor();
  // The operator has no such vehicle.
  scene.expectErrors(/404/);
  await follow('vehicle/AB12');
  await page.getByRole('heading', { name: 'Promotions', exact: true }).waitFor({ state: 'hidden' });
  await page.getByTestId('city-map').waitFor();
});
