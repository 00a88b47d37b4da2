import { expectOnce, onAnyDay } from './any-day';
import { askForCode } from './by-phone';
import { journey, type Scene, until } from './journey';
import { tapUntilAsked } from './town';

/** Goes from the first start to the screen that a tapped vehicle leads a visitor to. */
async function askForAccount(rider: Scene) {
  // What the operator asks of new riders has journeys of its own.
  rider.operator.control.setRules({ onboarding: [] });
  rider.operator.control.fail({ path: '/tutorials', body: [], times: 9 });
  await rider.open();
  await tapUntilAsked(rider);
}

/** Checks what the rider sees when nothing more is asked. */
async function seeSignedInMap({ page, operator }: Scene) {
  const { received } = operator.control;
  await until('the open steps are asked for', () => received('GET /onboarding/next-step').length > 0, 40_000);
  await page.getByTestId('city-map').waitFor();
}

onAnyDay('A visitor who taps a vehicle signs up by phone', async (rider) => {
  const { page, picture } = rider;
  const phone = '+436601234567';
  await askForAccount(rider);
  const code = await askForCode(rider, phone);
  rider.expectErrors(/401/);
  await page.keyboard.type((code.startsWith('0') ? '1' : '0') + code.slice(1));
  await page.getByText("That code isn't right.").waitFor();
  await picture('a wrong code');
  await page.getByRole('button', { name: 'OK', exact: true }).tap();
  // A tap on the first cell starts the code again.
  await page.getByRole('textbox', { name: 'Enter the code sent.' }).tap({ position: { x: 10, y: 20 } });
  await page.keyboard.type(code);
  await seeSignedInMap(rider);
  expectOnce(rider, 'POST /customers/create-or-sign-in-with-phone-number');
});

journey('A code that was sent again can be typed at once', async (scene) => {
  const { page, operator } = scene;
  const phone = '+436601234567';
  operator.control.setRules({ codePauseSeconds: 0 });
  await askForAccount(scene);
  const first = await askForCode(scene, phone);
  await page.keyboard.type(first.slice(0, 2));
  await page.getByRole('button', { name: 'Resend Code' }).tap();
  await page.getByText('seconds until next resend is available.').waitFor();
  const requests = () => operator.control.received('POST /customers/create-or-sign-in-with-phone-number');
  await until('another code is sent', () => requests().length === 2 && requests()[1]?.status === 200);
  await page.keyboard.type(operator.control.lastMessage(phone)?.code ?? '');
  await seeSignedInMap(scene);
});

onAnyDay('A visitor signs up with a password and confirms the address', async (rider) => {
  const { page, operator, press } = rider;
  const { received, lastMessage } = operator.control;
  const email = 'ada@rider.example';
  const password = 'Sidecar-42';
  operator.control.setSetting('logins', { phone: false });
  operator.control.setSetting('user.newsletter.options', {
    receiveOffers: { enabled: true, selected: true },
  });
  await askForAccount(rider);
  await press(page.getByTestId('auth-sign-up-button'));
  await page.getByTestId('auth-email-input').pressSequentially(`${email} `);
  await press(page.getByTestId('auth-next-button'));
  await page.getByTestId('auth-password-input').pressSequentially(password);
  await page.getByTestId('auth-privacy-switch').tap();
  rider.expectErrors(/403/);
  await press(page.getByTestId('auth-next-button'));

  await page.getByTestId('auth-verify-email-title').waitFor();
  expectOnce(rider, 'POST /customers', 'POST /sign-in-email');
  const kept = operator.control.rider(email)?.customer.newsletterOptions;
  if (JSON.stringify(kept) !== '{"receiveOffers":true}') throw new Error(`Kept ${JSON.stringify(kept)}`);

  await press(page.getByTestId('auth-resend-email-button'));
  await page.getByText('Verification email has been resent').waitFor();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();
  expectOnce(rider, `POST /customers/verify-email/resend/${encodeURIComponent(email)}`);
  const { link = '' } = lastMessage(email) ?? {};

  await press(page.getByTestId('auth-go-to-login-button'));
  await page.getByTestId('auth-email-input').pressSequentially(email);
  await press(page.getByTestId('auth-next-button'));
  await press(page.getByText('Forgot Password?'));
  await page.getByText('Check your email').waitFor();
  await page.getByRole('button', { name: 'OK', exact: true }).tap();

  await page.request.get(link);
  await page.getByTestId('auth-password-input').pressSequentially(password);
  await press(page.getByTestId('auth-next-button'));
  await seeSignedInMap(rider);
  if (received('POST /sign-in-email').length !== 2) throw new Error('Signed in more than once');
});

journey(
  'Who writes from right to left learns that a password needs Latin letters',
  async (scene) => {
    const { page, operator } = scene;
    operator.control.setSetting('logins', { phone: false });
    await askForAccount(scene);
    await page.getByTestId('auth-sign-up-button').tap();
    await page.getByTestId('auth-email-input').pressSequentially('ada@rider.example');
    await page.getByTestId('auth-next-button').tap();
    await page.getByTestId('auth-password-input').pressSequentially('مطر-2026');
    await page.getByText('حرف كبير').waitFor();
    await page.getByText('حرف صغير').waitFor();
  },
  { locale: 'ar-EG' },
);

onAnyDay('A visitor signs up with a Google account', async (rider) => {
  const { page, press, picture } = rider;
  await askForAccount(rider);
  await press(page.getByRole('button', { name: 'Or connect using a social account' }));
  await picture('other accounts');
  rider.expectErrors(/404/);
  await press(page.getByRole('button', { name: 'Sign in with Google' }));
  await press(page.getByRole('button', { name: 'Continue' }));
  await seeSignedInMap(rider);
  expectOnce(rider, 'POST /customers/social-sign-up');
});

journey('Small phones show every word on the ways to an account', async (scene) => {
  const { page } = scene;
  const expectWhole = async (words: string) => {
    await page.getByText(words).first().waitFor();
    const cut = await page.locator('[dir=auto]:visible').evaluateAll((texts) =>
      texts
        // Inline texts have no width of their own, and are left out.
        .filter(({ scrollWidth, clientWidth }) => clientWidth && scrollWidth > clientWidth)
        .map(({ textContent }) => textContent),
    );
    if (cut.length) throw new Error(`Cut off: ${cut.join(' | ')}`);
  };
  await page.setViewportSize({ width: 320, height: 568 });
  await askForAccount(scene);
  await expectWhole('Or connect using a social account');
  await page.getByRole('button', { name: 'Or connect using a social account' }).tap();
  await expectWhole('Choose an account');
  await page.getByRole('button', { name: 'Sign in with Email' }).tap();
  await expectWhole('Enter your email');
});

onAnyDay('The app moves to another operator and takes nothing along', async (rider) => {
  const { page, operator, press, picture } = rider;
  const { uuid } = operator.control.tenant('Larkfield');
  // With bookings, this operator's map begins at its stations, where there is no vehicle to tap.
  operator.control.setSetting('booking', { booking: false }, 'Larkfield');
  const activeTenant = () => page.evaluate(() => localStorage.getItem('rider:activeTenant'));
  await askForAccount(rider);
  await page.evaluate(() => localStorage.setItem('rider-secure:REFRESHTOKEN', 'of the old operator'));
  await press(page.getByRole('button', { name: 'Switch tenant' }));
  const code = page.getByRole('textbox', { name: 'Tenant code' });
  await code.tap();
  rider.expectErrors(/404/);
  await page.keyboard.type('9999');
  await page.getByText('Please enter a valid code').waitFor();
  await picture('an unknown operator');
  await page.getByRole('button', { name: 'OK', exact: true }).tap();
  if ((await activeTenant()) === uuid) throw new Error('Moved without a code');

  await code.tap({ position: { x: 20, y: 20 } });
  const restarted = page.waitForEvent('load');
  await page.keyboard.type('1107');
  await restarted;
  await tapUntilAsked(rider, 'Larkfield');
  await page.getByText('Enter your email').waitFor();
  await picture('the other operator');
  if ((await activeTenant()) !== uuid) throw new Error('Back at the old operator');
  const secrets = await page.evaluate(() =>
    Object.keys(localStorage).filter((key) => key.startsWith('rider-secure:')),
  );
  if (secrets.length) throw new Error(`Still there: ${secrets}`);
});

onAnyDay('A visitor signs up with a code by mail and accepts the terms', async (rider) => {
  const { page, operator, press, picture } = rider;
  const email = 'ada@rider.example';
  operator.control.setSetting('logins', { emailOTP: true, emailOTPTerms: true });
  await askForAccount(rider);
  await press(page.getByRole('button', { name: 'Enter your email' }));
  await page.getByRole('textbox', { name: 'Enter your email' }).pressSequentially(email);
  for (const consent of await page.getByRole('switch').all()) await consent.tap();
  await picture('two consents');
  await press(page.getByTestId('auth-next-button'));
  await page.getByText(email).waitFor();
  await page.keyboard.type(operator.control.lastMessage(email)?.code ?? '');
  await seeSignedInMap(rider);

  const request = 'POST /customers/create-or-sign-in-with-email-code';
  expectOnce(rider, request);
  const [{ body } = {}] = operator.control.received(request);
  if (!JSON.stringify(body).includes('"tncAccepted":true')) throw new Error('The consent got lost');
});
