import { journey } from './journey';
import { useFingers } from './touch';

/** Longer than a dialog takes to come or go. */
const SETTLED = 500;

journey('A dialog goes by a swipe, beside it and by the back button', async ({ page, open, picture }) => {
  await open('/gallery/legacy-dialogs');
  const fingers = await useFingers(page);
  const dialog = page.getByText('€ 9.90');
  const opener = page.getByRole('button', { name: 'Open over the screen' }).first();
  const show = async () => {
    await opener.tap();
    await dialog.waitFor();
    await page.waitForTimeout(SETTLED);
  };
  const isGone = async () => {
    await dialog.waitFor({ state: 'detached' });
    // The browser takes a tap right after a swipe for a hand that stops it.
    await page.waitForTimeout(SETTLED);
  };

  await show();
  await picture('dialog');
  await fingers.swipe({ x: 150, y: 400 }, { x: 150, y: 440 }, { halt: true });
  await page.waitForTimeout(SETTLED);
  if (!(await dialog.isVisible())) throw new Error('A small movement has closed the dialog');
  await fingers.swipe({ x: 150, y: 400 }, { x: 150, y: 700 });
  await isGone();

  await show();
  await page.touchscreen.tap(200, 60);
  await isGone();

  await show();
  await page.keyboard.press('Escape');
  await isGone();
});
