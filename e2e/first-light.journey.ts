import { journey, until } from './journey';
import { tapUntilAsked } from './town';

journey('A visitor sees the town and its vehicles', async ({ page, operator, open, picture }) => {
  const { received } = operator.control;
  await open();
  await page.getByTestId('splash-screen').waitFor();
  await page.getByTestId('city-map').waitFor();
  await until('the vehicles are asked for', () => received('GET /vehicles').length > 0);
  await picture('town');
  if (received('GET /customers').length) throw new Error('A visitor has no account to ask for');
});

journey('The browser’s back button leads back inside the app', async ({ page, signIn, open }) => {
  await signIn();
  await open('/promotions');
  await page.getByRole('heading', { name: 'Promotions', exact: true }).tap();
  await page.goBack();
  await page.getByTestId('city-map').waitFor();
});

journey('Pressed again at once, the back button closes the next screen', async (scene) => {
  const { page, open } = scene;
  await open();
  await tapUntilAsked(scene);
  const phoneNumber = { name: 'Enter your phone number' };
  await page.getByRole('button', phoneNumber).tap();
  await page.getByRole('textbox', phoneNumber).waitFor();
  await page.goBack();
  await page.getByRole('button', phoneNumber).waitFor();
  await page.goBack();
  await page.getByRole('button', phoneNumber).waitFor({ state: 'hidden' });
  await page.getByTestId('city-map').waitFor();
});
