import { journey } from './journey';
import { useFingers } from './touch';

/** Milliseconds: longer than a dialog takes to come or go. */
const SETTLED = 500;

journey('A dialog goes by a swipe, beside it and by the back button', async ({ page, open, picture }) => {
  await open('/gallery/legacy-dialogs');
  const fingers = await useFingers(page);
  const dialog = page.getByText('€9.90');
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

  await show();
  await page.goBack();
  await isGone();

  // A dialog that is higher than this phone keeps its buttons and scrolls what stands above them.
  await page.setViewportSize({ width: 320, height: 480 });
  await show();
  await picture('dialog-small-phone');
  const top = async () => (await dialog.boundingBox())?.y ?? -1;
  const before = await top();
  await fingers.swipe({ x: 150, y: 200 }, { x: 150, y: 100 }, { halt: true });
  await page.waitForTimeout(SETTLED);
  if (before < 0 || (await top()) > before - 50) throw new Error('The dialog has not scrolled');
  await fingers.swipe({ x: 150, y: 100 }, { x: 150, y: 250 }, { halt: true });
  await page.waitForTimeout(SETTLED);
  if ((await top()) !== before) throw new Error('The dialog has not scrolled back');
  await fingers.swipe({ x: 150, y: 15 }, { x: 150, y: 400 });
  await isGone();
});
