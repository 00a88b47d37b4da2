import type { Page } from '@playwright/test';
import axe, { type AxeResults } from 'axe-core';

const options: axe.RunOptions = {
  resultTypes: ['violations'],
  rules: {
    // The gallery measures contrast, in the colours of several operators.
    'color-contrast': { enabled: false },
    // This takes texts that stand beside each other for one word, and misses it in the button's name.
    'label-content-name-mismatch': { enabled: false },
  },
};
const HARMFUL = new Set(['serious', 'critical']);

/**
 * What keeps riders who hear the screen, or use a keyboard, from using what it shows now: buttons without a name,
 * states that their kind doesn't have, and the like.
 */
export async function findBarriers(page: Page): Promise<string[]> {
  if (!(await page.evaluate(() => 'axe' in window))) await page.evaluate(axe.source);
  const { violations } = await page.evaluate<AxeResults, axe.RunOptions>(
    (wanted) => (window as unknown as { axe: typeof axe }).axe.run(document, wanted),
    options,
  );
  return violations
    .filter(({ impact }) => HARMFUL.has(impact ?? ''))
    .flatMap(({ help, nodes }) => nodes.map(({ html }) => `${help}: ${html}`));
}
