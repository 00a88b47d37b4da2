import { expectOnce, onAnyDay } from './any-day';
import { phoneOf, signInPastSlides } from './by-phone';
import type { Scene } from './journey';

/** The rider's payment methods at the operator, which a new rider has none of. */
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
  await page.getByRole('button', { name: 'OK' }).tap();

  await press(card);
  const add = page.getByRole('button', { name: 'Add card' });
  await add.waitFor();
  await picture('the sheet of the provider');
  await add.tap();
  await page.getByText('Payment source added').waitFor();
  await page.getByRole('button', { name: 'OK' }).tap();
  await page.getByTestId('city-map').waitFor();
  if (!isPaying(rider)) throw new Error('The card never arrived');
});

onAnyDay('A new rider types a card that the bank wants to see first', async (rider) => {
  const { page, operator, press, picture } = rider;
  operator.control.setSetting('payment.methods', { provider: 'CHECKOUT', obligatory: true });
  rider.expectErrors(/402/);
  await signInPastSlides(rider, phoneOf(rider, 'unpaid'));
  const number = page.getByTestId('add-credit-card-number-input');
  await number.waitFor();
  await page.keyboard.type('4000000000000002');
  await page.keyboard.press('Enter');
  await page.keyboard.type('Ada Reed');
  await page.keyboard.press('Enter');
  await page.keyboard.type('1231');
  await page.keyboard.press('Enter');
  await page.keyboard.type('123');
  await picture('a typed card');
  const next = page.getByTestId('auth-next-button');
  await press(next);
  await page.getByText('Your bank has refused this card.').waitFor();
  await page.getByRole('button', { name: 'OK' }).tap();
  expectOnce(rider, 'POST /payment/cc');

  await number.fill('4000000000003220');
  const opened = page.waitForEvent('popup');
  await next.tap();
  const bank = await opened;
  await bank.getByRole('button', { name: 'Approve' }).click();
  await page.getByTestId('city-map').waitFor();
  if (!isPaying(rider)) throw new Error('The card never arrived');
});
