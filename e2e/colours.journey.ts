import { readdirSync } from 'node:fs';
import { basename, join } from 'node:path';
import { journey } from './journey';

const pages = readdirSync(join(__dirname, 'gallery/pages')).map((file) => basename(file, '.tsx'));

/** What operators write in their settings. Without one, the gallery has colours of its own. */
const wishes = [undefined, '#FFFFFF', '#000000', '#FFE000', '#C0F', 'nonsense'];

journey(
  "Texts and icons can be read in every operator's colour, by day and by night",
  async ({ page, open }) => {
    await page.emulateMedia({ reducedMotion: 'reduce' });
    await open(`/gallery/${pages[0]}`);
    const faint: string[] = [];
    for (const name of pages) {
      await page.evaluate((detail) => dispatchEvent(new CustomEvent('turn', { detail })), name);
      await page.waitForTimeout(600);
      const gallery = page.getByTestId(`gallery-${name}`);
      await page.setViewportSize({
        width: 390,
        height: await gallery.evaluate((element) => element.scrollHeight),
      });
      for (const wish of wishes) {
        await page.evaluate((detail) => dispatchEvent(new CustomEvent('paint', { detail })), wish);
        await page.waitForTimeout(150);
        const found = await gallery.evaluate((element) => window.findFaint(element));
        faint.push(...found.map((each) => `${name}, ${wish ?? 'its own'}: ${each}`));
      }
    }
    if (faint.length) throw new Error(`Can't be read:\n${faint.join('\n')}`);
  },
);
