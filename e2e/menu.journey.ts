import { journey } from './journey';
import { useFingers } from './touch';

journey('A rider signs out in the menu, and in again', async ({ page, operator, open, signIn, picture }) => {
  const menuButton = page.getByTestId('map-menu-button');
  const name = page.getByTestId('side-menu-header-button');
  const { phone = '' } = operator.control.rider('demo@fernwick.example')?.customer ?? {};
  operator.control.setSetting('drawer', {
    navigationElements: [{ element: 'divider-line', index: 3.5, display: true }],
  });

  await signIn();
  await open();
  await menuButton.tap();
  // The operator's introduction comes first, until the rider has seen enough of it.
  await page.getByRole('heading', { name: 'How it works' }).waitFor();
  await picture('introduction');
  await page.getByRole('button', { name: 'Next' }).tap();
  await page.getByRole('checkbox').tap();
  await page.getByRole('button', { name: 'Next' }).tap();
  await name.getByText('Demo Rider').waitFor();
  await picture('menu');
  await page.getByRole('button', { name: 'Rides' }).tap();
  await page.getByTestId('bookings-close-button').tap();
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
  await page.getByRole('heading', { name: 'Hold it first' }).waitFor();
  await page.getByRole('button', { name: 'Close' }).tap();

  await menuButton.tap();
  await name.getByText('Demo Rider').waitFor();
});

journey(
  'From right to left, the introduction is swiped to the right',
  async ({ page, open, signIn }) => {
    await signIn();
    await open();
    await page.getByTestId('map-menu-button').tap();
    const shows = (title: string) => page.getByRole('heading', { name: title }).waitFor();
    const fingers = await useFingers(page);
    const left = { x: 60, y: 300 };
    const right = { x: 340, y: 300 };
    await shows('How it works');
    await fingers.swipe(left, right);
    await shows('Questions?');
    await fingers.swipe(right, left);
    await shows('How it works');
    await page.getByRole('button', { name: 'Skip' }).tap();
    await page.getByTestId('side-menu-header-button').waitFor();
  },
  { locale: 'he-IL' },
);
