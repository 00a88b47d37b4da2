import { expect, journey } from './journey';

journey('A rider buys a ride pass and sees what is left of it', async (rider) => {
  const { page, operator, signIn, open, picture } = rider;
  await signIn();
  await open('/buyRidePass');
  const passes = page.getByTestId('ride-passes-pass-row');
  await passes.filter({ hasText: 'Month pass' }).waitFor();
  await picture('ride passes');

  await passes.filter({ hasText: 'Month pass' }).tap();
  await page.getByText('No unlock fee on any ride').last().waitFor();
  await picture('a ride pass');
  await page.getByTestId('ride-passes-plan-buy-button').tap();
  await page.getByRole('button', { name: 'Confirm' }).waitFor();
  await picture('buying a ride pass');
  await page.getByRole('button', { name: 'Confirm' }).tap();
  await page.getByText('We wish you safe journeys').waitFor();
  await picture('a ride pass is bought');
  await page.getByRole('button', { name: 'OK', exact: true }).tap();
  await page.getByText('60 of 60 rentals left').last().waitFor();
  await picture('a new ride pass');
  await page.getByRole('button', { name: 'View other Ride passes' }).tap();
  await page.getByTestId('ride-passes-active-pass-row').filter({ hasText: 'Month pass' }).waitFor();
  await picture('held ride passes');
  const charges = operator.control.charges(operator.control.rider('demo@fernwick.example'));
  expect(charges).toMatchObject([{ title: 'Month pass', price: 39, currency: 'EUR' }]);
});
