import { readdirSync } from 'node:fs';
import { basename, join } from 'node:path';
import { journey, type Scene } from './journey';

const pages = readdirSync(join(__dirname, 'gallery/pages')).map((file) => basename(file, '.tsx'));

/** A picture of each family, as long as it is high. What the browser complains about fails the journey. */
async function photograph({ page, open }: Scene, direction: 'ltr' | 'rtl') {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.addInitScript((value) => localStorage.setItem('rider-direction', value), direction);
  for (const name of pages) {
    await page.setViewportSize({ width: 390, height: 844 });
    await open(`/gallery/${name}`);
    const height = await page.getByTestId('gallery').evaluate((element) => element.scrollHeight);
    await page.setViewportSize({ width: 390, height });
    await page.waitForTimeout(300);
    const path = join(__dirname, `screenshots/gallery-${name}-${direction}.png`);
    await page.screenshot({ path, animations: 'disabled' });
  }
}

journey('The design system draws every state', (scene) => photograph(scene, 'ltr'));
journey('The design system draws every state from right to left', (scene) => photograph(scene, 'rtl'));
