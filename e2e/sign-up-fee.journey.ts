import { expectOnce, onAnyDay } from './any-day';
import { phoneOf, signInPastSlides } from './by-phone';
import { approveAtBank } from './card-form';

onAnyDay('A new rider pays the sign-up fee with the stored card', async (rider) => {
  const { page, press, picture } = rider;
  await signInPastSlides(rider, phoneOf(rider, 'fee'));
  await page.getByText('Welcome to our service').waitFor();
  await picture('a sign-up fee');
  await page.getByRole('button', { name: 'Buy Ride Pass' }).tap();
  await page.getByText('ending in 4242').waitFor();
  await picture('what pays the sign-up fee');
  await press(page.getByRole('button', { name: 'Buy', exact: true }));
  await page.getByText('Thank you for buying our package').waitFor();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();
  await page.getByTestId('city-map').waitFor();
  expectOnce(rider, 'POST /packages/buy');
});

onAnyDay('A new rider pays the sign-up fee at the bank', async (rider) => {
  const { page, press } = rider;
  await signInPastSlides(rider, phoneOf(rider, 'unpaid'));
  await page.getByRole('button', { name: 'Sofort' }).tap();
  await page.getByRole('button', { name: 'Buy Ride Pass' }).tap();
  await page.getByText('We will take you to Sofort to pay').waitFor();
  await approveAtBank(page, () => press(page.getByRole('button', { name: 'Buy', exact: true })));
  await page.getByText('Package buy successful').waitFor();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();
  await page.getByTestId('wallet-close-button').tap();
  await page.getByTestId('city-map').waitFor();
  expectOnce(rider, 'POST /packages/buy');
});
