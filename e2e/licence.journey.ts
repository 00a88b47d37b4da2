import { expect, journey, type Scene, until } from './journey';
import { wordsIn } from './words';

const RIDER = 'licence@fernwick.example';
const photo = { name: 'paper.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('a paper') };

/** Opens the licence screen by the menu, as a rider gets there whom the map has told about missing papers. */
async function openLicence({ signIn, open, page }: Scene, words: (key: string) => string) {
  await signIn('licence');
  await open();
  await page.getByTestId('map-menu-button').tap();
  await page.getByRole('button', { name: words('Tutorial.skip') }).tap();
  await page.getByText(words('Profile.drivingLicenseUnverified'), { exact: true }).tap();
  await page.getByTestId('onboarding-verification-step').waitFor();
}

for (const [provider, locale] of [
  ['Onfido', 'en-GB'],
  ['Veriff', 'de-AT'],
]) {
  const words = wordsIn(locale);
  journey(
    `A licence that ${provider} has refused is approved at the second try`,
    async (scene) => {
      const { page, operator, picture } = scene;
      const { control } = operator;
      control.setRules({ licencesByVeriff: provider === 'Veriff' });
      control.setSetting('navigation', { verification: true, veriff: true });
      await openLicence(scene, words);
      const row = page.getByRole('button', { name: words('DrivingLicense.addDrivingLicense') });
      await row.waitFor();
      await picture(`licence ${locale}`);
      await row.tap();
      await page.getByRole('button', { name: 'Leave' }).tap();

      for (const [decision, told] of [
        ['Ask for new ones', 'Profile.drivingLicenseRetryDescription'],
        ['Approve', 'DrivingLicense.drivingLicenseInfo'],
      ]) {
        await row.tap();
        await page.getByRole('button', { name: 'Complete' }).tap();
        await page.getByText(words('Profile.drivingLicenseProcessingDescription')).last().waitFor();
        await expect(row).toBeDisabled();
        control.pull('Papers', `${RIDER}: driving licence`, decision);
        // The app asks once a minute how the licence stands.
        await page.clock.fastForward(61_000);
        await page.getByText(words(told)).last().waitFor();
        await picture(`licence after "${decision}" ${locale}`);
      }
      await expect(row).toBeDisabled();
      await page.getByTestId('onboarding-close-button').tap();
      await page.getByTestId('side-menu-header-button').waitFor();
      await expect(page.getByText(words('Profile.drivingLicenseUnverified'), { exact: true })).toHaveCount(0);
      await picture(`menu of a rider with a licence ${locale}`);
    },
    { locale, at: '2026-05-04T10:00:00Z' },
  );
}

const arabic = wordsIn('ar-EG');
journey(
  'People at the operator refuse photos of papers, ask for new ones and approve those',
  async (scene) => {
    const { page, operator, open, picture, expectErrors } = scene;
    expectErrors(/503/);
    const { control } = operator;
    control.setSetting('navigation', {
      verification: true,
      manualVerification: true,
      manualDrivingLicenseVerification: true,
    });
    const { customer } = control.rider(RIDER)!;
    customer.manualVerificationState = 'UNVERIFIED';
    await openLicence(scene, arabic);
    control.fail({ path: '/tutorials', body: [], times: 99 });
    await picture('papers');
    const row = (name: string) => page.getByRole('button', { name: arabic(`DrivingLicense.${name}`) });
    const choose = async (name: string) => {
      const chooser = page.waitForEvent('filechooser');
      await row(name).tap();
      await (await chooser).setFiles(photo);
    };
    const hasArrived = (count: number) =>
      until(`${count} papers have arrived`, () => customer.fileIds?.length === count);
    const sendAll = async () => {
      await choose('proofOfAddress');
      await hasArrived(1);
      await choose('tavrinoProfilePage');
      await hasArrived(2);
      await expect(row('tavrinoProfilePage')).toBeDisabled();
      await row('proofOfLicense').tap();
      await page.getByTestId('camera-capture-button').waitFor();
      await picture('photo of the licence');
      await page.getByTestId('camera-capture-button').tap();
      await hasArrived(3);
      await page.getByText(arabic('Alert.editProfile')).waitFor();
      await picture('papers sent');
      await page.getByRole('alertdialog').getByRole('button').tap();
      expect(customer.manualVerificationState).toBe('PROCESSING');
    };
    const decide = (decision: string) => control.pull('Papers', `${RIDER}: photos of papers`, decision);
    const missing = page.getByText(arabic('Profile.drivingLicenseUnverified'), { exact: true });
    /** Looks for the state in the profile, which the menu opens. */
    const isTold = async (state: string) => {
      await open();
      await page.getByTestId('map-menu-button').tap();
      await page.getByTestId('side-menu-header-button').waitFor();
      await expect(missing).toHaveCount(0);
      await page.getByTestId('side-menu-header-button').tap();
      await page
        .getByText(arabic(`DrivingLicense.drivingLicenseState.${state}`))
        .last()
        .scrollIntoViewIfNeeded();
      await picture(`papers ${state}`);
    };

    control.fail({ path: '/files/', status: 503 });
    await choose('proofOfAddress');
    await page.getByRole('alertdialog').getByRole('button').tap();
    await sendAll();
    decide('Refuse');
    await isTold('REJECTED');

    decide('Ask for new ones');
    await open();
    await page.getByTestId('map-menu-button').tap();
    await missing.tap();
    await sendAll();
    decide('Approve');
    await isTold('VERIFIED');
  },
  { locale: 'ar-EG' },
);

journey('A refused identity is checked again', async (scene) => {
  const { page, operator, signIn, open, picture } = scene;
  const { control } = operator;
  control.setSetting('idVerification', { isProfileCompletionStep: true });
  const { customer } = control.rider('demo@fernwick.example')!;
  customer.idVerificationState = 'UNVERIFIED';
  await signIn();
  for (const [decision, state] of [
    ['Refuse', 'REJECTED'],
    ['Approve', 'VERIFIED'],
  ]) {
    await open();
    await page.getByTestId('map-complete-profile-button').tap();
    await page.getByRole('button', { name: 'Start Verification' }).tap();
    await page.getByRole('button', { name: 'Complete' }).tap();
    await page.getByText('we will inform you after the verification is done').waitFor();
    control.pull('Papers', 'demo@fernwick.example: identity', decision);
    expect(customer.idVerificationState).toBe(state);
  }
  await open();
  await page.getByTestId('map-menu-button').waitFor();
  await expect(page.getByText('Verify your ID')).toHaveCount(0);
  await picture('a rider whose identity is known');
});
