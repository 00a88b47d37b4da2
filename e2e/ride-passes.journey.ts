import { approveAtBank } from './card-form';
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

journey('A ride pass that the bank confirms is thanked for once the rider has it', async (scene) => {
  const { page, operator, signIn, open } = scene;
  operator.control.setRules({ bankConfirms: true });
  await signIn();
  const thanks = page.getByText('We wish you safe journeys');
  const pass = page.getByTestId('ride-passes-pass-row').filter({ hasText: 'Month pass' });
  // Anybody can write this link.
  await open('/buyRidePass?success=true');
  await pass.waitFor();
  await expect(thanks).toHaveCount(0);

  await pass.tap();
  await page.getByTestId('ride-passes-plan-buy-button').tap();
  await approveAtBank(page, () => page.getByRole('button', { name: 'Confirm' }).tap());
  await thanks.waitFor();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();
  await page.getByTestId('ride-passes-active-pass-row').filter({ hasText: 'Month pass' }).waitFor();
});
