import { join } from 'node:path';
import type { Page } from '@playwright/test';

const folder = join(__dirname, 'screenshots');

/** Where the picture of this name is kept. */
export const pictureOf = (name: string) =>
  join(folder, `${name.toLowerCase().replace(/[^a-z0-9]+/g, '-')}.png`);

/**
 * Milliseconds without anything coming after which the screen is complete. A map draws its streets a while after
 * they came.
 */
const QUIET = 100;
const QUIET_MAP = 1000;
const MOST = 8000;

/** Takes a picture once nothing loads and nothing moves any more: a map takes its time. */
export function photographer(page: Page) {
  let loading = 0;
  let lastChange = 0;
  const count = (change: number) => () => {
    loading += change;
    lastChange = Date.now();
  };
  page.on('request', count(1));
  page.on('requestfinished', count(-1));
  page.on('requestfailed', count(-1));
  return async (title: string) => {
    const path = pictureOf(title);
    const end = Date.now() + MOST;
    const quiet = (await page.locator('.maplibregl-canvas').count()) ? QUIET_MAP : QUIET;
    const isLoading = () => loading > 0 || Date.now() - lastChange < quiet;
    while (isLoading() && Date.now() < end) await page.waitForTimeout(50);
    let last = await page.screenshot({ path });
    while (Date.now() < end) {
      await page.waitForTimeout(100);
      const next = await page.screenshot({ path });
      if (next.equals(last) && !isLoading()) return;
      last = next;
    }
  };
}
