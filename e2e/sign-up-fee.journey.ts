import { expectOnce, onAnyDay } from './any-day';
import { phoneOf, signInPastSlides } from './by-phone';
import { approveAtBank, typeCard } from './card-form';
import { journey } from './journey';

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

journey('A new rider without a card is led to adding one, and back to the sign-up fee', async (scene) => {
  const { page, operator, picture } = scene;
  operator.control.setRules({ onboarding: [{ type: 'payment_signup_fee' }] });
  operator.control.setSetting('payment.methods', { provider: 'CHECKOUT' });
  await signInPastSlides(scene);
  const buy = page.getByRole('button', { name: 'Buy Ride Pass' });
  await buy.tap();
  await page.getByText('Credit Card', { exact: true }).tap();
  await typeCard(page);
  await page.keyboard.press('Enter');
  await buy.tap();
  await page.getByText('ending in 4242').waitFor();
  await picture('the new card pays the fee');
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
  await page.getByTestId('city-map').waitFor();
  expectOnce(rider, 'POST /packages/buy');
});
