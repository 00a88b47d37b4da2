import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import type { AxeResults, RunOptions } from 'axe-core';

const source = readFileSync(require.resolve('axe-core/axe.min.js'), 'utf8');

const options: RunOptions = {
  // What the accessibility guidelines ask for. Of the other rules, most only advise.
  runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa'],
  rules: {
    'aria-dialog-name': { enabled: true },
    'aria-text': { enabled: true },
    'label-title-only': { enabled: true },
    tabindex: { enabled: true },
    // The gallery measures contrast, in the colours of several operators.
    'color-contrast': { enabled: false },
    // This takes texts that stand beside each other for one word, and misses it in the button's name.
    'label-content-name-mismatch': { enabled: false },
  },
  resultTypes: ['violations'],
  selectors: false,
  preload: false,
};
const HARMFUL = new Set(['serious', 'critical']);

/** Milliseconds after which nothing is on its way any more. */
const SETTLED = 1000;

/**
 * What keeps riders who hear the screen, or use a keyboard, from using what it shows now: buttons without a name,
 * states that their kind doesn't have, and the like.
 */
export async function findBarriers(page: Page) {
  if (!(await page.evaluate(() => 'axe' in window))) await page.evaluate(source);
  if (!(await findNow(page)).length) return [];
  // What comes or goes isn't whole.
  await page.waitForTimeout(SETTLED);
  return findNow(page);
}

async function findNow(page: Page) {
  const { violations } = await page.evaluate<AxeResults, RunOptions>((wanted) => {
    // The app prepares the screen for a keyboard when somebody uses one.
    document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Tab', bubbles: true }));
    return (window as unknown as { axe: typeof import('axe-core') }).axe.run(document, wanted);
  }, options);
  return violations
    .filter(({ impact }) => HARMFUL.has(impact ?? ''))
    .flatMap(({ help, nodes }) => nodes.map(({ html }) => `${help}: ${html}`));
}
