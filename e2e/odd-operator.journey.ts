import { answerWithNulls, withNulls } from '../tests/nulls';
import { openWallet } from './card-form';
import { expect, journey, type Scene } from './journey';

/** The operator sends null wherever there is nothing, as many do. */
const sendNulls = ({ page }: Scene) =>
  page.route(/\/(front|smart-stations|tenants)\b/, async (route) => {
    const response = await route.fetch();
    const body = await response.json().catch(() => undefined);
    if (!body || !response.ok()) return route.fulfill({ response });
    const json = answerWithNulls(new URL(route.request().url()).pathname, body);
    return route.fulfill({ response, json });
  });

async function endRide({ page, picture }: Scene, name: string) {
  const end = page.getByTestId('active-rental-end-button');
  await expect(end).toBeInViewport({ ratio: 1, timeout: 30_000 });
  await picture(name);
  await end.tap();
  await page.getByTestId('rental-summary-done-button').waitFor();
}

journey(
  'A rider sees and ends a ride though the operator sends null for all that is not there',
  async (scene) => {
    const { signIn, open, operator } = scene;
    operator.control.setSetting('rental', { takePhotoAfterRental: false, endRentalConfirmation: false });
    await sendNulls(scene);
    await signIn('riding');
    await open();
    await endRide(scene, 'ride nulls');
  },
);

journey('A rider sees and ends a ride though an older app has stored such answers', async (scene) => {
  const { page, signIn, open, operator } = scene;
  operator.control.setSetting('rental', { takePhotoAfterRental: false, endRentalConfirmation: false });
  await signIn('riding');
  await open();
  await expect(page.getByTestId('active-rental-end-button')).toBeInViewport({ ratio: 1, timeout: 30_000 });
  const key = 'rider:persist:root';
  const isStored = (key: string) => /allRentals\W+id/.test(localStorage.getItem(key) ?? '');
  await page.waitForFunction(isStored, key);
  const stored = JSON.parse((await page.evaluate((key) => localStorage.getItem(key), key)) ?? '');
  for (const slice of ['auth', 'map']) stored[slice] = JSON.stringify(withNulls(JSON.parse(stored[slice])));
  await page.goto('/pages/portal');
  await page.evaluate(([key, text]) => localStorage.setItem(key, text), [key, JSON.stringify(stored)]);
  await open();
  await endRide(scene, 'ride nulls stored');
});

journey('Visitors of an operator who offers no way to sign in hear whom to ask', async (scene) => {
  const { page, open, operator, picture } = scene;
  operator.control.setSetting('logins', { active: false, socialLogins: { active: false } });
  await open('/login');
  await page.getByText('contact help@fernwick.example').waitFor();
  await picture('no way to sign in');
});

journey(
  'Riders of an operator whose payment provider nobody knows hear that they can’t add a card',
  async (scene) => {
    const { page, signIn, operator, picture } = scene;
    operator.control.setSetting('payment.methods', { provider: 'SEASHELLS' });
    await signIn();
    await openWallet(scene);
    await page.getByTestId('wallet-add-card-button').tap();
    await page.getByRole('button', { name: 'Credit Card' }).tap();
    await page.getByText('No payment methods available.').waitFor();
    await picture('no way to pay');
  },
);
