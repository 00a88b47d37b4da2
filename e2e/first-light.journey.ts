import { journey, until } from './journey';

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
  await page.getByRole('heading', { name: 'Promotions' }).tap();
  await page.goBack();
  await page.getByTestId('city-map').waitFor();
});
