import { expectOnce, onAnyDay } from './any-day';
import { journey } from './journey';

onAnyDay('A rider adds funds from the wallet, and pays once', async (rider) => {
  const { page, signIn, open, press, picture } = rider;
  await signIn();
  await open();
  await page.getByTestId('city-map').waitFor();
  await page.evaluate(() => window.riderApp?.followLink?.('wallet'));
  await page.getByRole('button', { name: 'Add funds' }).tap();
  const screen = page.getByTestId('packages-screen');
  await screen.getByRole('radio', { name: /Big wallet/ }).waitFor();
  await picture('packages');
  await screen.getByRole('radio', { name: /Twenty for eighteen/ }).tap();
  await picture('a discounted package');
  await screen.getByRole('button', { name: 'Add €20.00' }).tap();
  await page.getByRole('button', { name: /Credit card/i }).tap();
  await press(page.getByRole('button', { name: 'BUY' }));
  await page.getByText('Thank you for buying our package. Enjoy your ride!').waitFor();
  await page.getByRole('button', { name: 'OK' }).tap();
  await page.getByTestId('wallet-vouchers-row').waitFor();
  expectOnce(rider, 'POST /packages/buy');
});

journey('A rider reads what a voucher is worth', async (rider) => {
  const { page, operator, signIn, open, picture, expectErrors } = rider;
  expectErrors(/500/);
  operator.control.fail({ path: '/vouchers', times: 9, status: 500 });
  await signIn();
  await open('/wallet');
  await page.getByRole('button', { name: 'OK' }).tap();
  await page.getByTestId('wallet-vouchers-row').tap();
  const screen = page.getByTestId('vouchers-screen');
  const again = screen.getByRole('button', { name: 'Try again' });
  await again.waitFor();
  operator.state.faults.length = 0;
  await again.tap();
  await screen.getByText('18 minutes remaining').waitFor();
  await picture('vouchers');
  await screen.getByRole('button', { name: /Spring minutes/ }).tap();
  await page.getByText('Initial value 30 minutes').waitFor();
  await picture('a voucher');
});
