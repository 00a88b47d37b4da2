import { expect, journey, type Scene, tapOnceSeen, until } from './journey';

const preview = 'bottom-sheet-vehicle-preview';

/** Opens the map and taps the nearest vehicle in its list. */
async function lookAtVehicle({ page, operator, open }: Scene, button = 'rent-button') {
  // The question about newsletters would come with the first vehicle that the rider holds.
  operator.control.setSetting('user.newsletter.options', { receiveNews: { enabled: false } });
  await open();
  await tapOnceSeen(page.getByTestId('map-nearby-vehicle-row').first());
  await page.getByTestId(`${preview}-${button}`).waitFor();
}

journey('A rider reserves the vehicle and starts the ride', async (scene) => {
  const { page, operator, signIn, picture } = scene;
  const sent = (call?: string) => operator.control.received(call);
  await signIn();
  await lookAtVehicle(scene);
  await picture('take a vehicle preview');
  const protection = page.getByRole('switch', { name: 'Full protection' });
  for (const isOn of [true, false]) {
    await protection.tap();
    await expect(protection).toBeChecked({ checked: isOn });
  }
  // The card around the switch would lead to what its rate means.
  await expect(page.getByTestId(`${preview}-reserve-button`)).toBeInViewport();

  // An impatient rider presses twice, which must hold the vehicle once.
  await page.getByTestId(`${preview}-reserve-button`).evaluate((button: HTMLElement) => {
    button.click();
    button.click();
  });
  // The tutorial comes only before the first ride.
  await page.getByTestId('tutorial-done-button').tap();
  await page.getByTestId('active-reservation-handle-banner').waitFor();
  await picture('take a vehicle reserved');
  expect(sent('POST /rentals')).toHaveLength(1);

  await page.getByTestId(`${preview}-rent-button`).tap();
  await page.getByRole('button', { name: 'NO', exact: true }).tap();
  await until('the ride starts', () => sent().filter(({ path }) => path.endsWith('/operation')).length === 1);
  await page.getByTestId('active-reservation-handle-banner').waitFor({ state: 'hidden' });
  await picture('take a vehicle started');
});

journey('A rider on business takes another rate and rides at the company’s expense', async (scene) => {
  const { page, operator, signIn, picture, expectErrors } = scene;
  await signIn('business');
  await page.addLocatorHandler(page.getByText('wants to join your business'), () =>
    page.getByRole('alertdialog').getByRole('button').first().tap(),
  );
  await lookAtVehicle(scene);
  expectErrors(/409/);
  operator.control.fail({
    method: 'POST',
    path: '/rentals',
    status: 409,
    userMessage: 'Not for holding today',
  });
  await page.getByTestId(`${preview}-reserve-button`).tap();
  await page.getByTestId('tutorial-done-button').tap();
  await page.getByText('Not for holding today').waitFor();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();

  await page.getByRole('button', { name: 'Change', exact: true }).tap();
  await page.getByText('RATE OPTIONS').waitFor();
  await picture('take a vehicle rates');
  await page.getByText('Hour in advance').tap();
  await page.getByText('Package price').waitFor();
  await picture('take a vehicle rate details');
  await page.getByRole('button', { name: 'Confirm' }).tap();

  // The first of these texts is out of sight until the sheet is pulled up.
  await page.getByText('Personal · Visa').last().tap();
  await page.getByRole('tab', { name: 'Business' }).tap();
  await picture('take a vehicle who pays');
  await page.getByRole('radio', { name: /Wheelwright/ }).tap();
  await page.getByText('Billed to your business').last().waitFor();
  await picture('take a vehicle at the company’s expense');

  await page.getByTestId(`${preview}-rent-button`).tap();
  await page.getByRole('button', { name: 'YES', exact: true }).tap();
  await until('the ride is asked for', () => operator.control.received('POST /rentals').length === 2);
  const [, { body }] = operator.control.received('POST /rentals');
  expect(body).toMatchObject({
    startRentalState: 'ACTIVE',
    type: 'BUSINESS',
    userGroupCode: 'WHEEL1',
    additions: ['INSURANCE'],
  });
  expect(Number((body as { priceSettingId: number }).priceSettingId) % 10).toBe(2);
  await page.getByTestId(`${preview}-rent-button`).waitFor({ state: 'hidden' });
});

journey('A rider hears what keeps them from riding, and where to settle it', async (scene) => {
  const { page, operator, signIn, picture } = scene;
  operator.control.setSetting('rental', { displayRentalRequirements: true });
  await signIn('owing');
  await lookAtVehicle(scene, 'requirements-button');
  await picture('take a vehicle requirements banner');
  await page.getByTestId(`${preview}-requirements-button`).tap();
  await page.getByRole('button', { name: 'Pay invoices' }).waitFor();
  await expect(page.getByTestId('rental-requirements-item')).toHaveCount(1);
  await picture('take a vehicle requirements');
  await page.getByRole('button', { name: 'Pay invoices' }).tap();
  await page.getByTestId('rental-requirements-screen').waitFor({ state: 'hidden' });
});
