import { expect, journey } from './journey';

journey('A rider becomes a member, plans a change of plan, and takes it back', async (rider) => {
  const { page, operator, signIn, open, picture } = rider;
  await signIn();
  await open('/wallet');
  await page.getByRole('button', { name: /^Membership/ }).tap();
  await page.getByRole('button', { name: 'Get Started' }).waitFor();
  await picture('about memberships');
  await page.getByRole('button', { name: 'Get Started' }).tap();

  const screen = page.getByTestId('subscriptions-screen');
  await screen.getByRole('radio', { name: /Everyday/ }).tap();
  await screen.getByText('20% discount on rides').waitFor();
  await picture('membership plans');
  await screen.getByRole('button', { name: 'Buy' }).tap();
  await page.getByText('payment method ending in 4242').waitFor();
  await picture('buying a membership');
  await page.getByRole('button', { name: 'Buy' }).last().tap();
  await screen.getByText('Your Active Subscriptions').waitFor();

  await screen.getByRole('radio', { name: /Weekender/ }).tap();
  await screen.getByRole('button', { name: 'Switch to this plan' }).tap();
  await page.getByRole('button', { name: 'Next Renewal' }).waitFor();
  await picture('changing a membership');
  await page.getByRole('button', { name: 'Next Renewal' }).tap();
  await screen.getByText(/^Transition in \d+ days to/).waitFor();
  await picture('a membership that changes');

  await screen.getByRole('button', { name: 'Cancel' }).tap();
  await page.getByRole('button', { name: 'Cancel Subscription' }).tap();
  await screen.getByText('Next billing:').waitFor();
  await picture('a membership');
  const charges = operator.control.charges(operator.control.rider('demo@fernwick.example'));
  expect(charges).toMatchObject([{ title: 'Everyday', price: 25, currency: 'EUR' }]);
});
