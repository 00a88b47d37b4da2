import { approveAtBank } from './card-form';
import { expect, journey, type Scene } from './journey';

const sells = ({ operator }: Scene, methods: Record<string, boolean>) =>
  operator.control.setSetting('payment.methods', methods);

async function chooseOffer({ page, open }: Scene) {
  await open('/packages');
  await page.getByRole('button', { name: 'Add €60.00' }).tap();
}

const paidBy = ({ operator }: Scene) =>
  operator.control.charges(operator.control.rider('demo@fernwick.example')).length;

journey('A rider pays inside the app, on a page that leads back to the wallet', async (scene) => {
  const { page, signIn, picture } = scene;
  sells(scene, { apaya: true, bancontact: true, generic_push: true });
  await signIn();
  await chooseOffer(scene);
  await page.getByRole('button', { name: 'One time payment' }).waitFor();
  await picture('ways to pay for a package');
  await page.getByRole('button', { name: 'Apaya' }).tap();
  await page.getByRole('button', { name: 'BUY' }).tap();
  await page.frameLocator('iframe').getByRole('button', { name: 'Approve', exact: true }).click();
  await page.getByText('Package buy successful').waitFor();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();
  await page.getByTestId('wallet-vouchers-row').waitFor();
  expect(paidBy(scene)).toBe(1);
});

journey('A rider finds their bank and pays there', async (scene) => {
  const { page, signIn, picture } = scene;
  await signIn();
  await chooseOffer(scene);
  await page.getByRole('button', { name: 'iDEAL' }).tap();
  await page.getByPlaceholder('Search').fill('bank');
  await expect(page.getByRole('button', { name: /bank/i })).toHaveCount(3);
  await picture('banks');
  await approveAtBank(page, () => page.getByRole('button', { name: 'Rabobank' }).tap());
  await page.getByText('Package buy successful').waitFor();
  expect(paidBy(scene)).toBe(1);
});

journey('A rider thinks better of Apple Pay, then pays with it', async (scene) => {
  const { page, signIn, picture } = scene;
  await signIn();
  await chooseOffer(scene);
  for (const answer of ['Cancel', 'Pay']) {
    await page.getByRole('button', { name: 'Apple Pay' }).tap();
    await page.getByRole('button', { name: 'BUY' }).tap();
    await page.getByText(/A stand-in for the sheet of Apple/).waitFor();
    if (answer === 'Pay') await picture('apple pay');
    await page.getByRole('button', { name: answer, exact: true }).tap();
  }
  await page.getByText('Thank you for buying our package').waitFor();
  expect(paidBy(scene)).toBe(1);
});

journey('A rider pays what they owe, and sees where their credit went', async (scene) => {
  const { page, signIn, open, picture } = scene;
  await signIn('owing');
  await open('/wallet');
  await page.getByTestId('wallet-unpaid-invoices-row').tap();
  const screen = page.getByTestId('invoices-screen');
  await screen.getByText('€32.40').waitFor();
  await picture('unpaid invoices');
  await screen.getByRole('button', { name: 'Pay' }).tap();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Pay' }).tap();
  await page.getByText('Thank you for paying your invoices.').waitFor();
  await page.getByRole('button', { name: 'Done' }).tap();

  await page.getByTestId('wallet-unpaid-invoices-row').tap();
  await page.getByText('We are unable to process this invoice').waitFor();
  await picture('an invoice that needs a call');
  await page.getByTestId('invoices-back-button').tap();
  await page.getByRole('button', { name: /^Your Balance/ }).tap();
  // A finger would miss it: the list above still grows.
  await page.getByRole('button', { name: 'LOAD MORE' }).press('Enter');
  await page.getByText('No more balances').waitFor();
  await picture('balance history');
});

journey('A rider redeems a code, and invites a friend', async ({ page, signIn, open, picture }) => {
  await signIn();
  await open('/promotions');
  const screen = page.getByTestId('promotions-screen');
  await screen.getByTestId('promotions-voucher-input').fill('welcome');
  await screen.getByTestId('promotions-apply-button').tap();
  await page.getByText('Successfully added a voucher').waitFor();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();
  await screen.getByText('Welcome credit').waitFor();
  await picture('promotions');
  await open('/referral');
  await page.getByTestId('referral-share-button').tap();
  await expect.poll(() => page.evaluate(() => window.riderApp?.shared?.[0]?.message)).toContain('RIDE');
  await picture('an invitation');
});
