import { signInPastSlides } from './by-phone';
import { typeCard } from './card-form';
import { journey, tapOnceSeen } from './journey';

journey('A new rider signs up, adds a card, rides, and reads the bill', async (scene) => {
  const { page, operator, picture } = scene;
  const { control } = operator;
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  const duties = ['terms_and_conditions', 'profile_name', 'payment_add'];
  control.setRules({ onboarding: duties.map((type) => ({ type, skippable: false })) });
  control.setSetting('payment.methods', { provider: 'CHECKOUT', obligatory: true });
  control.setSetting('user.newsletter.options', { receiveNews: { enabled: false } });
  control.setSetting('rental', { takePhotoAfterRental: false });
  await signInPastSlides(scene);
  await page.getByTestId('terms-acceptance-accept-button').tap();
  await button('Enter profile data manually').tap();
  await page.getByTestId('onboarding-first-name-input').pressSequentially('Ada');
  await page.keyboard.press('Enter');
  await page.keyboard.type('Reed');
  await page.getByTestId('auth-next-button').tap();
  await typeCard(page);
  await page.getByTestId('add-credit-card-screen').getByTestId('auth-next-button').tap();

  await tapOnceSeen(page.getByTestId('map-nearby-vehicle-row').first());
  await page.getByTestId('bottom-sheet-vehicle-preview-rent-button').tap();
  await picture('new rider starts');
  await button('NO').tap();
  const end = page.getByTestId('active-rental-end-button');
  await end.waitFor();
  operator.clock.advance(12 * 60_000);
  await end.tap();
  await button('Yes, end rental').tap();
  await page.getByTestId('rental-summary-done-button').waitFor();
  await picture('new rider summary');
  await page.getByTestId('rental-summary-done-button').tap();
  await button('No thanks!').tap();

  await page.getByTestId('map-menu-button').tap();
  await button('Rides').tap();
  await page.getByTestId('bookings-row-0-item').tap();
  const bill = page.getByTestId('bookings-ride-details-screen');
  await bill.getByText('Subtotal').waitFor();
  await picture('the bill of a new rider');
});
