import { readdirSync } from 'node:fs';
import { basename, join } from 'node:path';
import { journey, type Scene } from './journey';

const pages = readdirSync(join(__dirname, 'gallery/pages')).map((file) => basename(file, '.tsx'));

/** A picture of each family, as long as it is high. What the browser complains about fails the journey. */
async function photograph({ page, open }: Scene, direction: 'ltr' | 'rtl') {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.addInitScript((value) => localStorage.setItem('rider-direction', value), direction);
  await open(`/gallery/${pages[0]}`);
  for (const name of pages) {
    await page.evaluate((detail) => dispatchEvent(new CustomEvent('turn', { detail })), name);
    const gallery = page.getByTestId(`gallery-${name}`);
    const height = await gallery.evaluate((element) => element.scrollHeight);
    await page.setViewportSize({ width: 390, height });
    await page.waitForTimeout(300);
    const path = join(__dirname, `screenshots/gallery-${name}-${direction}.png`);
    await page.screenshot({ path, animations: 'disabled' });
  }
}

journey('The design system draws every state', (scene) => photograph(scene, 'ltr'));
journey('The design system draws every state from right to left', (scene) => photograph(scene, 'rtl'));

journey('A switch stays on only when its owner agrees', async ({ page, open }) => {
  await open('/gallery/choices');
  for (const [name, isAgreed] of [
    ['Agreeable', true],
    ['Refusing', false],
  ] as const) {
    const toggle = page.getByRole('switch', { name }).first();
    const knob = toggle.locator('div div').first();
    const place = async () => (await knob.boundingBox())?.x ?? 0;
    const before = await place();
    await toggle.tap();
    await page.waitForTimeout(500);
    const hasMoved = (await place()) > before;
    if (hasMoved !== isAgreed) throw new Error(`${name}: the knob says otherwise`);
  }
});
