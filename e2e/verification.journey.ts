import { expectOnce, onAnyDay } from './any-day';
import { phoneOf, signInPastSlides } from './by-phone';
import { journey, type Scene } from './journey';

const EXTERNAL = 'custom.external-verification.setting';

const recordOf = ({ operator }: Scene, name = 'demo') =>
  operator.control.rider(`${name}@fernwick.example`)!.customer;

onAnyDay('Riders pass the operator’s own test on a page inside the app', async (rider) => {
  const { page, operator, press, picture } = rider;
  operator.control.setSetting(EXTERNAL, { enabled: true });
  await signInPastSlides(rider, phoneOf(rider, 'demo'));
  const start = page.getByRole('button', { name: 'Start Test' });
  await start.waitFor();
  await picture('a test before the first ride');
  await press(start);
  const test = page.frameLocator('iframe');
  await test.getByRole('button', { name: 'Failed' }).click();
  await press(test.getByRole('button', { name: 'Passed' }));
  await page.getByTestId('city-map').waitFor();
  expectOnce(rider, 'PATCH /customers');
  if (recordOf(rider).customExternalVerificationState !== 'VERIFIED') throw new Error('Not verified');
});

onAnyDay('Riders are verified by another company on its own page', async (rider) => {
  const { page, operator, press } = rider;
  operator.control.setSetting(EXTERNAL, {
    enabled: true,
    useInAppBrowser: true,
    url: 'operator:/pages/provider',
  });
  await signInPastSlides(rider, phoneOf(rider, 'demo'));
  const start = page.getByRole('button', { name: 'Start Test' });

  // A rider who closes the page too early can open it again.
  for (const isPatient of [false, true]) {
    const opened = page.waitForEvent('popup');
    await press(start);
    const company = await opened;
    if (isPatient) {
      await company.getByRole('button', { name: 'Connect' }).click();
      await company.getByText('You can close this page').waitFor();
    }
    await company.close();
  }
  await page.getByTestId('city-map').waitFor();
  await start.waitFor({ state: 'detached' });
});

onAnyDay('A rider’s identity is checked before the first ride', async (rider) => {
  const { page, operator, press, picture } = rider;
  operator.control.setSetting('idVerification', { isProfileCompletionStep: true });
  recordOf(rider).idVerificationState = 'UNVERIFIED';
  await signInPastSlides(rider, phoneOf(rider, 'demo'));
  const start = page.getByRole('button', { name: 'Start Verification' });
  await start.waitFor();
  await picture('an identity check');

  const allowCamera = (camera: 'blocked' | 'granted') =>
    page.evaluate((answer) => Object.assign(window.riderApp?.permissions ?? {}, { camera: answer }), camera);
  await allowCamera('blocked');
  await start.tap();
  await page.getByTestId('permission-management-settings-button').waitFor();
  await page.goBack();
  await allowCamera('granted');

  await press(start);
  await page.getByRole('button', { name: 'Leave' }).tap();
  await press(start);
  await page.getByRole('button', { name: 'Fail' }).tap();
  await page.getByText('Oops, something went wrong!').waitFor();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();
  await press(start);
  await page.getByRole('button', { name: 'Complete' }).tap();
  await page.getByText('we will inform you after the verification is done').waitFor();
  await picture('an identity that is being checked');
  await page.getByRole('button', { name: 'Close' }).tap();
  await page.getByTestId('city-map').waitFor();
  // The sign-up is complete: the phone remembers that it has told the operator so.
  await page.waitForFunction(() =>
    Object.keys(localStorage).some((key) => key.includes('registrationCompleted')),
  );
  if (recordOf(rider).idVerificationState !== 'PROCESSING') throw new Error('The papers never arrived');
});

journey('A page that the operator’s page leads to can’t verify anybody', async (scene) => {
  const { page, operator } = scene;
  const pages = 'http://elsewhere.localhost/test';
  operator.control.setSetting(EXTERNAL, { enabled: true });
  await signInPastSlides(scene, phoneOf(scene, 'demo'));
  await page.route(`${pages}*`, (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: `<button onclick="parent.postMessage('{&quot;verificationResult&quot;:&quot;success&quot;}', '*')">Pass</button>`,
    }),
  );
  await page.getByRole('button', { name: 'Start Test' }).tap();
  const test = page.frameLocator('iframe');
  await test.getByRole('button', { name: 'Passed' }).waitFor();
  await test.locator('body').evaluate((_, url) => location.assign(url), pages);
  await test.getByRole('button', { name: 'Pass', exact: true }).click();
  await page.waitForTimeout(1000);
  if (operator.control.received('PATCH /customers').length) throw new Error('Verified by anybody');
});
