import { expectOnce, onAnyDay } from './any-day';
import { phoneOf, signInPastSlides } from './by-phone';
import { approveAtBank, openWallet, typeCard } from './card-form';
import { expect, journey, type Scene } from './journey';

/** Whether the operator has a payment method of the rider, who begins without one. */
const isPaying = ({ operator }: Scene) =>
  operator.control.rider('unpaid@fernwick.example')?.customer.paymentState === 'SOURCE_ADDED';

onAnyDay('A new rider adds a card on the sheet of the provider, and is on the map', async (rider) => {
  const { page, press, picture } = rider;
  await signInPastSlides(rider, phoneOf(rider, 'unpaid'));
  await page.getByTestId('onboarding-payment-step').waitFor();
  await picture('ways to pay');
  const card = page.getByTestId('payment-methods-credit-card-row');

  await card.tap();
  await page.getByRole('button', { name: 'Cancel' }).tap();
  await page.getByText('The payment flow has been canceled').waitFor();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();

  await press(card);
  const add = page.getByRole('button', { name: 'Add card' });
  await add.waitFor();
  await picture('the sheet of the provider');
  await add.tap();
  await page.getByText('Payment source added').waitFor();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();
  await page.getByTestId('city-map').waitFor();
  if (!isPaying(rider)) throw new Error('The card never arrived');
});

onAnyDay('A new rider types a card that the bank wants to see first', async (rider) => {
  const { page, operator, press, picture } = rider;
  operator.control.setSetting('payment.methods', { provider: 'CHECKOUT', obligatory: true });
  rider.expectErrors(/402/);
  await signInPastSlides(rider, phoneOf(rider, 'unpaid'));
  await typeCard(page, '4000000000000002');
  await picture('a typed card');
  const next = page.getByTestId('auth-next-button');
  await press(next);
  await page.getByText('Your bank has refused this card.').waitFor();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();
  expectOnce(rider, 'POST /payment/cc');

  await page.getByTestId('add-credit-card-number-input').fill('4000000000003220');
  await approveAtBank(page, () => next.tap());
  await page.getByTestId('city-map').waitFor();
  if (!isPaying(rider)) throw new Error('The card never arrived');
});

journey('A bank whose page doesn’t lead back has taken the card all the same', async (scene) => {
  const { page, operator } = scene;
  operator.control.setSetting('payment.methods', { provider: 'ADYEN', obligatory: true });
  scene.expectErrors(/ERR_FAILED/);
  await signInPastSlides(scene, phoneOf(scene, 'unpaid'));
  const next = page.getByTestId('auth-next-button');
  await typeCard(page, '4000000000003220');

  const opened = page.waitForEvent('popup');
  await next.tap();
  await (await opened).close();
  await page.getByText('The payment flow has been canceled').waitFor();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();

  await page.context().route('**/addPayment*', (route) => route.abort());
  const bank = await approveAtBank(page, () => next.tap());
  await expect
    .poll(() => isPaying(scene) || operator.control.received('POST /payment/cc').length)
    .toBeTruthy();
  await bank.close();
  await page.getByText('Payment source added').waitFor();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();
  await page.getByTestId('city-map').waitFor();
  if (!isPaying(scene)) throw new Error('The card never arrived');
});

/** Each provider has its own way: what the rider does, what the operator hears in this order, and where it ends. */
const providers: Record<string, { add(scene: Scene): Promise<void>; hears: string[]; end: string }> = {
  STRIPE: {
    async add({ page }) {
      await page.getByRole('button', { name: 'Add card' }).tap();
      await page.getByRole('button', { name: 'OK', exact: true }).tap();
    },
    hears: ['GET /payment/cc', 'GET /customers', 'GET /payment'],
    end: 'wallet-add-card-button',
  },
  ADYEN: {
    async add({ page }) {
      await typeCard(page);
      await page.getByTestId('add-credit-card-submit-button').tap();
      await page.getByRole('button', { name: 'OK', exact: true }).tap();
    },
    hears: ['GET /payment/cc', 'POST /payment/cc', 'GET /payment'],
    end: 'city-map',
  },
  CHECKOUT: {
    async add({ page }) {
      await typeCard(page);
      await page.getByTestId('add-credit-card-submit-button').tap();
      await page.getByRole('button', { name: 'OK', exact: true }).tap();
    },
    hears: ['GET /payment/cc', 'POST /payment/cc', 'GET /payment'],
    end: 'city-map',
  },
  APCOPAY: {
    async add({ page }) {
      const form = page.frameLocator('iframe');
      await form.getByRole('button', { name: 'Save' }).click();
      await form.getByText('Your card is saved').waitFor();
      await page.getByRole('button', { name: 'Back' }).tap();
    },
    hears: ['GET /payment/cc', 'POST /payment/cc', 'GET /payment'],
    end: 'wallet-add-card-button',
  },
  GENERIC_REDIRECT: {
    async add({ page }) {
      await page.getByText('You will be redirected to the payment page').waitFor();
      await approveAtBank(page, () => page.getByRole('button', { name: 'OK', exact: true }).tap());
      await page.getByText('Payment source added').waitFor();
      await page.getByRole('button', { name: 'OK', exact: true }).tap();
    },
    hears: ['GET /payment/cc', 'GET /customers', 'GET /payment'],
    end: 'wallet-add-card-button',
  },
  NOBODY: {
    add: ({ page }) => page.getByRole('button', { name: 'Back' }).tap(),
    hears: [],
    end: 'wallet-add-card-button',
  },
};

for (const [provider, { add, hears, end }] of Object.entries(providers)) {
  journey(`A rider adds a card in the wallet, with the provider ${provider}`, async (scene) => {
    const { page, operator, signIn } = scene;
    operator.control.setSetting('payment.methods', { provider, dropIn: true });
    // After the card is added the tutorial would open over the map.
    operator.control.fail({ path: '/tutorials', body: [], times: 99 });
    await signIn();
    await openWallet(scene);
    await page.getByText('**** 5100').waitFor();
    operator.state.requests.length = 0;
    await page.getByTestId('wallet-add-card-button').tap();
    await page.getByTestId('add-credit-card-screen').waitFor();
    await add(scene);
    await page.getByTestId(end).waitFor();
    const heard = () => operator.state.requests.map(({ method, path }) => `${method} ${path}`);
    await expect.poll(() => inOrder(heard(), hears)).toEqual(hears);
  });
}

/** The wanted calls, as far as they came one after the other. Others may stand between them. */
function inOrder(heard: string[], wanted: string[]) {
  let next = 0;
  for (const call of heard) if (next < wanted.length && isCall(call, wanted[next])) next++;
  return wanted.slice(0, next);
}

function isCall(heard: string, wanted: string) {
  const [method, path] = wanted.split(' ');
  return heard.startsWith(method) && heard.endsWith(path);
}
