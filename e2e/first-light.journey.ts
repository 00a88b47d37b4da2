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

journey('A link asks a visitor to sign in', async ({ page, open }) => {
  await open('/wallet');
  await page.getByText('Sign up or login with your phone number').waitFor();
});

journey('A link opens its screen for a rider who signed in earlier', async ({ page, signIn, open }) => {
  await signIn();
  await open('/promotions');
  await page.getByRole('heading', { name: 'Promotions' }).waitFor();
  await page.getByRole('button', { name: 'Go back' }).tap();
  await page.getByTestId('city-map').waitFor();
});
