import { expectOnce, onAnyDay } from './any-day';
import { openWallet } from './card-form';
import { expect, journey, until } from './journey';

onAnyDay(
  'A rider adds a card in the wallet, makes it the one that pays, and removes another',
  async (rider) => {
    const { page, operator, signIn, press, picture, expectErrors } = rider;
    expectErrors(/500/);
    operator.control.setSetting('payment.methods', { dropIn: true });
    await signIn();
    operator.control.fail({ method: 'GET', path: '/payment', status: 500, times: 99 });
    await openWallet(rider);
    const wallet = page.getByTestId('wallet-screen');
    const again = wallet.getByRole('button', { name: 'Try again' });
    await again.waitFor();
    await picture('payment methods that can’t be loaded');
    operator.state.faults.length = 0;
    await page.getByRole('button', { name: 'OK', exact: true }).tap();
    await again.tap();
    await wallet.getByText('**** 5100').waitFor();
    await picture('the wallet');

    operator.control.fail({ path: '/payment/cc', status: 500 });
    await press(page.getByTestId('wallet-add-card-button'));
    await page.getByRole('button', { name: 'OK', exact: true }).tap();
    await page.getByRole('button', { name: 'Try again' }).tap();
    await page.getByRole('button', { name: 'Add card' }).tap();
    await page.getByText('Payment source added').waitFor();
    await page.getByRole('button', { name: 'OK', exact: true }).tap();
    await expect(wallet.getByText('**** 4242')).toHaveCount(2);

    const details = (number: string) => wallet.getByRole('button', { name: `Payment Details ${number}` });
    await details('**** 5100').tap();
    await page.getByText('XXXX   XXXX   XXXX   5100').waitFor();
    await picture('a card in full');
    await page.getByRole('switch', { name: 'Default Payment Source' }).tap();
    await until('the card pays', () => operator.control.received('PUT /payment').length > 0);
    await page.getByRole('button', { name: 'Back' }).tap();
    await expect(wallet.getByRole('button', { name: /^Payment Details/ }).first()).toHaveAccessibleName(
      /5100/,
    );
    await details('**** 4242').first().tap();
    await press(page.getByRole('button', { name: 'Delete Payment Source' }));
    await expect(wallet.getByText('**** 4242')).toHaveCount(1);
    expectOnce(rider, 'DELETE /payment', 'PUT /payment');

    await details('rider@paypal.').tap();
    await page.getByText('rider@paypal.example').waitFor();
    await picture('a paypal account');
  },
);

journey('The wallet tells how a payment ended that began on a page of a bank', async (scene) => {
  const { page, signIn, open } = scene;
  await signIn();
  for (const [link, words] of [
    ['/buyPackage?pending', 'Payment processing'],
    ['/addPayment?success=false', 'Payment source could not be added'],
    ['/wallet?success=false', 'Package buy failed'],
  ]) {
    await open(link);
    await page.getByText(words, { exact: true }).waitFor();
    await page.getByRole('button', { name: 'OK', exact: true }).tap();
    await page.getByTestId('wallet-vouchers-row').waitFor();
  }
});

journey(
  'Riders insure themselves for all rides, and end it again',
  async ({ page, operator, signIn, open, picture }) => {
    const isInsured = () =>
      operator.control.rider('demo@fernwick.example')?.customer.customProperties?.insurance === true;
    await signIn();
    await open('/wallet');
    const tile = page.getByTestId('wallet-screen').getByRole('button', { name: /^Insurance/ });
    await tile.tap();
    await page.getByRole('button', { name: 'Get Started' }).tap();
    await page.getByText('Damage Protection', { exact: true }).waitFor();
    await picture('damage protection');
    await page.getByRole('button', { name: 'Buy' }).tap();
    await until('the rider is insured', isInsured);
    // Nobody pays for what they can't end.
    operator.control.pull('Extras', 'Full protection', 'Withdraw');
    await open('/wallet');
    await page.getByRole('button', { name: 'Insurance, ACTIVE' }).tap();
    await page.getByRole('button', { name: 'Cancel' }).tap();
    await until('the insurance has ended', () => !isInsured());
  },
);
