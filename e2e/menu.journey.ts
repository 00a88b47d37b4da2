import { journey } from './journey';

journey('A rider signs out in the menu, and in again', async ({ page, operator, open, signIn, picture }) => {
  // Else the operator's introduction would open before the menu.
  await page.route('**/tutorials', (route) => route.fulfill({ json: [] }));
  const menuButton = page.getByTestId('map-menu-button');
  const name = page.getByTestId('side-menu-header-button');
  const { phone = '' } = operator.control.rider('demo@fernwick.example')?.customer ?? {};
  operator.control.setSetting('drawer', {
    navigationElements: [{ element: 'divider-line', index: 3.5, display: true }],
  });

  await signIn();
  await open();
  await menuButton.tap();
  await name.getByText('Demo Rider').waitFor();
  await picture('menu');
  await page.getByRole('button', { name: 'Rides' }).tap();
  await page.getByRole('button', { name: 'Go back' }).tap();
  await menuButton.tap();
  await page.getByTestId('side-menu-sign-out-button').tap();

  await page.getByTestId('splash-screen').waitFor();
  await menuButton.tap();
  await page.getByRole('button', { name: 'Enter your phone number' }).tap();
  await page.getByRole('textbox', { name: 'Enter your phone number' }).fill(phone);
  await page.getByRole('switch').tap();
  await page.getByTestId('auth-next-button').tap();
  const code = page.getByRole('textbox', { name: 'Enter the code sent.' });
  await code.waitFor();
  await code.fill(operator.control.lastMessage(phone)?.code ?? '');

  await menuButton.tap();
  await name.getByText('Demo Rider').waitFor();
});
