import { isDeepStrictEqual } from 'node:util';
import { journey, until } from './journey';

const ACCOUNTS = 'Business accounts';

journey('A rider founds a business account, and colleagues join it', async (scene) => {
  const { page, operator, signIn, open, picture } = scene;
  const { control } = operator;
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  await signIn();
  await open('/wallet');
  await page
    .getByTestId('wallet-screen')
    .getByRole('button', { name: /^Business/ })
    .tap();
  await picture('business');
  await button('Get Started').tap();
  await button('Next').tap();
  await page.getByText('Please enter a valid email address.').waitFor();
  await button('OK').tap();
  await page.getByRole('textbox', { name: 'Business Email' }).fill('office@oak.example');
  await picture('business email');
  await button('Next').tap();
  await page.getByRole('heading', { name: 'Choose payment for Business' }).waitFor();
  await picture('business payment');
  await button('Done').tap();

  // The other riders of this operator ask to join.
  for (let colleague = 0; colleague < 2; colleague++)
    control.pull(ACCOUNTS, 'oak.example', 'A colleague asks to join');
  await open('/wallet');
  await page.getByText('wants to join your business account oak.example').waitFor();
  await picture('a colleague asks');
  for (const [answer, state] of [
    ['Accept', 'APPROVED'],
    ['Deny', 'REJECTED'],
  ]) {
    await button(answer).tap();
    await until('the operator has the answer', () =>
      control
        .received('PATCH /groups-management/*/requests/*')
        .some(({ body }) => isDeepStrictEqual(body, { state })),
    );
  }

  await button(/^Business, /).tap();
  await picture('own business account');
  await button('Edit').tap();
  await page
    .frameLocator('iframe')
    .getByText('accessToken, accessTokenExpireDate, refreshToken, refreshTokenExpireDate')
    .waitFor();
  await picture('business portal');
  await button('Close').tap();
});

journey('A rider joins a company with its code, and leaves it', async (scene) => {
  const { page, operator, signIn, open, picture, expectErrors } = scene;
  expectErrors(/404/);
  const { control } = operator;
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  await signIn();
  await open('/wallet');
  await page
    .getByTestId('wallet-screen')
    .getByRole('button', { name: /^Business/ })
    .tap();
  await button('Join an existing company').tap();
  const code = page.getByRole('textbox', { name: 'Enter business account code' });
  await code.pressSequentially('nobody');
  await button('Next').tap();
  await page.getByText("We don't know this business code").waitFor();
  await button('OK').tap();
  await code.fill('b00301');
  await picture('business code');
  await button('Next').tap();
  await page.getByText('was sent to the business owner').waitFor();
  await picture('asked to join');
  await button('OK').tap();

  control.pull(ACCOUNTS, 'larch.example', 'Accept demo@fernwick.example');
  await open('/wallet?openBusiness=yes');
  await button('Leave group').tap();
  await button('YES').tap();
  await until('the rider has left', () => control.received('POST /groups/*/leave').length === 1);
  // The sheet of the account has gone with it.
  await button('Business').tap();
  await button('Join an existing company').waitFor();
});
