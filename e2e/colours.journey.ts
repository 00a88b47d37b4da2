import { readdirSync } from 'node:fs';
import { basename, join } from 'node:path';
import { journey } from './journey';

const pages = readdirSync(join(__dirname, 'gallery/pages')).map((file) => basename(file, '.tsx'));
const middle = Math.ceil(pages.length / 2);

/** Colours as operators write them in their settings. Without one, the gallery has colours of its own. */
const wishes = [undefined, '#FFFFFF', '#000000', '#FFE000', '#C0F', 'nonsense'];

// Side by side, both halves of the gallery take half the time.
for (const part of [pages.slice(0, middle), pages.slice(middle)]) {
  journey(`Every operator's colour can be read by day and by night, from ${part[0]} on`, async (scene) => {
    const { page, open } = scene;
    await page.emulateMedia({ reducedMotion: 'reduce' });
    await open(`/gallery/${part[0]}`);
    const faint: string[] = [];
    for (const name of part) {
      await page.evaluate((detail) => dispatchEvent(new CustomEvent('turn', { detail })), name);
      await page.waitForTimeout(600);
      const gallery = page.getByTestId(`gallery-${name}`);
      const height = await gallery.evaluate((element) => element.scrollHeight);
      await page.setViewportSize({ width: 390, height });
      for (const wish of wishes) {
        await page.evaluate((detail) => dispatchEvent(new CustomEvent('paint', { detail })), wish);
        await page.waitForTimeout(150);
        const found = await gallery.evaluate((element) => window.findFaint(element));
        faint.push(...found.map((each) => `${name}, ${wish ?? 'its own'}: ${each}`));
      }
    }
    if (faint.length) throw new Error(`Can't be read:\n${faint.join('\n')}`);
  });
}
