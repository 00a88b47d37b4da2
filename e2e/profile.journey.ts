import { expect, journey, until } from './journey';

const RIDER = 'demo@fernwick.example';

journey('A rider corrects the profile', async ({ page, operator, signIn, open, picture }) => {
  const shown = ['firstName', 'lastName', 'street', 'country', 'helmetSize', 'phone', 'birthdate'];
  operator.control.setSetting('user.requiredFields', {
    profile: Object.fromEntries(shown.map((field) => [field, { visible: true, editable: true }])),
  });
  await signIn();
  await open('/profile');
  const customer = () => operator.control.rider(RIDER)!.customer;
  const row = (field: string) => page.getByTestId(`profile-${field}-row`);
  const save = () => page.getByRole('button', { name: 'Save' }).tap();
  await row('fullName').waitFor();
  await picture('profile');

  await row('fullName').tap();
  await page.getByRole('textbox', { name: 'First Name' }).fill('Robin');
  await picture('name');
  await save();
  await expect(row('fullName')).toContainText('Robin');

  await row('street').tap();
  await page.getByTestId('profile-field-input').fill('Harbour Lane');
  await save();
  await expect(row('street')).toContainText('Harbour Lane');

  await row('country').tap();
  await page.getByRole('button', { name: /^Country/ }).tap();
  await page.getByRole('textbox').last().fill('Germany');
  await page
    .getByRole('button', { name: /Germany/ })
    .last()
    .tap();
  await save();
  await expect(row('country')).toContainText('Germany');

  await row('phone').tap();
  await page.getByTestId('profile-phone-input').fill('0664 7654321');
  await picture('phone');
  await save();
  await expect(row('phone')).toContainText('7654321');

  await row('birthdate').tap();
  await page.getByRole('textbox').first().pressSequentially('29021992');
  await picture('birthday filled in');
  await save();
  await expect(row('birthdate')).toContainText('29/02/1992');

  await row('newsletterOptions').tap();
  await page.getByRole('switch').first().tap();
  await picture('newsletters');
  await save();
  await until('the newsletter is ordered', () => customer().newsletterOptions?.receiveNews === true);

  await row('helmetsize').tap();
  await page.getByTestId('profile-helmet-wheel').getByText('XL').click();
  await picture('helmet');
  await page.getByRole('button', { name: 'Confirm' }).tap();
  await expect(row('helmetsize')).toContainText('XL');
  expect(customer()).toMatchObject({
    firstName: 'Robin',
    street: 'Harbour Lane',
    country: 'Germany',
    phone: '+436647654321',
    birthdate: '1992-02-29T00:00:00.000Z',
  });
});

journey(
  'A change that fails is explained, and is still there for the next try',
  async ({ page, operator, signIn, open, picture, expectErrors }) => {
    expectErrors(/503/);
    await signIn();
    await open('/profile');
    await page.getByTestId('profile-city-row').tap();
    await page.getByTestId('profile-field-input').fill('Nowhere');
    operator.control.fail({ path: '/customers', status: 503 });
    await page.getByRole('button', { name: 'Save' }).tap();
    await page.getByRole('button', { name: 'OK' }).waitFor();
    await picture('not saved');
    await page.getByRole('button', { name: 'OK' }).tap();
    await expect(page.getByTestId('profile-field-input')).toHaveValue('Nowhere');
    await page.getByRole('button', { name: 'Save' }).tap();
    await expect(page.getByTestId('profile-city-row')).toContainText('Nowhere');
  },
);

for (const locale of ['de-AT', 'ar-EG']) {
  journey(
    `The profile in ${locale}`,
    async ({ page, signIn, open, picture }) => {
      await signIn();
      await open('/profile');
      await page.getByTestId('profile-birthdate-row').waitFor();
      await picture('profile');
      await page.getByTestId('profile-birthdate-row').tap();
      await page.getByRole('textbox').first().waitFor();
      await picture('birthday');
    },
    { locale },
  );
}

journey('A rider asks for the account to be deleted', async (scene) => {
  const { page, operator, signIn, open, picture, expectErrors } = scene;
  expectErrors(/503/);
  await signIn();
  await open('/profile');
  await page.getByTestId('profile-delete-account-button').tap();
  const confirm = page.getByTestId('delete-account-delete-button');
  await confirm.waitFor();
  await picture('deletion');

  // The request fails first: nobody is thanked for what the operator never got.
  operator.control.fail({ path: '/customers/request-deletion', status: 503 });
  await confirm.tap();
  await page.getByRole('button', { name: 'OK' }).tap();
  await confirm.waitFor();
  expect(await page.getByText('Thank you').count()).toBe(0);

  await confirm.tap();
  await page.getByText('Thank you').waitFor();
  await picture('deletion is on its way');
  expect(operator.control.received('POST /customers/request-deletion')).toHaveLength(2);
});

journey(
  'A rider sends in a membership card',
  async ({ page, operator, signIn, open, picture, expectErrors }) => {
    expectErrors(/503/);
    operator.control.setSetting('navigation', { membershipCard: true });
    await signIn();
    await open();
    await page.getByTestId('map-menu-button').tap();
    await page.getByRole('button', { name: 'Skip' }).tap();
    await page.getByText('Upload for discounts').tap();
    await page.getByRole('button', { name: 'Upload Document' }).waitFor();
    await picture('membership card');
    await page.getByRole('button', { name: 'Upload Document' }).tap();
    await page.getByTestId('camera-capture-button').tap();
    await page.getByRole('button', { name: 'Retake' }).tap();
    await picture('camera');
    await page.getByTestId('camera-capture-button').tap();
    await page.getByRole('button', { name: 'Submit' }).waitFor();
    await picture('photo');
    operator.control.fail({ path: '/files/', status: 503 });
    await page.getByRole('button', { name: 'Submit' }).tap();
    await page.getByRole('button', { name: 'Try Again' }).tap();
    await page.getByText('Successfully Submitted').waitFor();
    await picture('submitted');
    expect(operator.control.rider(RIDER)!.customer.fileIds).toHaveLength(1);
    await page.getByRole('button', { name: 'View Map' }).tap();
    await page.getByTestId('map-menu-button').waitFor();
  },
);

journey('Riders find the help pages', async ({ page, signIn, open, picture, expectErrors }) => {
  expectErrors(/ERR_INTERNET_DISCONNECTED/);
  await signIn();
  await open();
  await page.getByTestId('map-menu-button').tap();
  await page.getByRole('button', { name: 'Skip' }).tap();
  // The phone has no connection, as in a garage.
  await page.context().setOffline(true);
  await page.getByRole('button', { name: 'Help Center' }).tap();
  const again = page.getByRole('button', { name: 'Try again' });
  await again.waitFor();
  await page.context().setOffline(false);
  await again.tap();
  await page.getByRole('heading', { name: 'FAQ' }).waitFor();
  await page.frameLocator('iframe').locator('body').waitFor();
  await picture('help');
  await page.getByRole('button', { name: 'Close' }).tap();
  await page.getByTestId('map-menu-button').waitFor();
});
