import { readdirSync } from 'node:fs';
import { basename, join } from 'node:path';
import type { Locator } from '@playwright/test';
import { expect, journey, type Scene } from './journey';

const pages = readdirSync(join(__dirname, 'gallery/pages')).map((file) => basename(file, '.tsx'));

const NAMELESS = /^ *- (button|link|tab|checkbox|radio|switch|textbox|slider)\b(?! ")/m;

/** Checks that each control has a name for riders who hear the screen, and room for a finger. */
async function checkControls(gallery: Locator) {
  const heard = await gallery.ariaSnapshot();
  const nameless = NAMELESS.exec(heard);
  if (nameless) throw new Error(`Without a name:\n${heard.slice(nameless.index).slice(0, 200)}`);
  const small = await gallery.evaluate((element) => {
    // The phone's own switch is left out: the row around it takes touches as well.
    const controls = element.querySelectorAll(
      'button, input:not([role=switch]), [role=tab], [role=checkbox], [role=radio]',
    );
    const measures = [...controls].map((control) => {
      const drawn = control.getBoundingClientRect();
      // This invisible part takes touches around a control that is drawn smaller.
      const around = getComputedStyle(control, '::before');
      const size = (['width', 'height'] as const).map((side) =>
        Math.round(Math.max(drawn[side], Number.parseFloat(around[side]) || 0)),
      );
      return { size, name: control.getAttribute('aria-label') ?? control.textContent };
    });
    return measures.filter(({ size }) => Math.min(...size) > 0 && Math.min(...size) < 44);
  });
  if (small.length) throw new Error(`Too small for a finger: ${JSON.stringify(small)}`);
}

/** Takes a picture of each family, as long as it is high. What the browser complains about fails the journey. */
async function photograph({ page, open }: Scene, direction: 'ltr' | 'rtl') {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.addInitScript((value) => localStorage.setItem('rider-direction', value), direction);
  await open(`/gallery/${pages[0]}`);
  for (const name of pages) {
    await page.evaluate((detail) => dispatchEvent(new CustomEvent('turn', { detail })), name);
    const gallery = page.getByTestId(`gallery-${name}`);
    const measure = () => gallery.evaluate((element) => element.scrollHeight);
    // Some texts know only after their first drawing how many lines they have.
    for (let height = 0; height !== (await measure()); ) {
      height = await measure();
      await page.setViewportSize({ width: 390, height });
      await page.waitForTimeout(300);
    }
    // The countdown of a hold begins a second later.
    if (name === 'legacy-parts') await gallery.getByTestId('reservation-timer-button').first().waitFor();
    await checkControls(gallery);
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

journey('Switches, photos and sheets can be used without touching them', async ({ page, open }) => {
  await open('/gallery/choices');
  const toggle = page.getByRole('switch', { name: 'Agreeable' }).first();
  await toggle.press('Space');
  await page.getByRole('switch', { name: 'Agreeable', checked: true }).first().waitFor();
  // Screen readers press by a click without a touch.
  await toggle.dispatchEvent('click');
  await page.getByRole('switch', { name: 'Agreeable', checked: false }).first().waitFor();

  await open('/gallery/photos');
  const shows = (testID: string, place: string) =>
    page.getByTestId(testID).first().getByText(place, { exact: true }).waitFor();
  const carousel = page.getByTestId('carousel').first();
  await shows('carousel', '1 / 4');
  await carousel.press('ArrowRight');
  await shows('carousel', '2 / 4');
  await carousel.press('Enter');
  await page.getByTestId('viewer').getByRole('slider').press('ArrowRight');
  await shows('viewer', '3 / 4');
  await shows('carousel', '3 / 4');
  await expect(async () => {
    await page.keyboard.press('Escape');
    await expect(page.getByTestId('viewer')).toHaveCount(0, { timeout: 3000 });
  }).toPass();

  await open('/gallery/sheets');
  const handle = page.getByLabel('Bottom Sheet Handle').first();
  const height = async () => (await handle.boundingBox())?.y ?? 0;
  await page.waitForTimeout(1500);
  const before = await height();
  await handle.press('ArrowUp');
  await page.waitForTimeout(1500);
  if ((await height()) > before - 100) throw new Error('The sheet has stayed where it was');
});
