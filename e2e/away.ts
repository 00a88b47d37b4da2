import type { Page } from 'playwright-core';

/** The rider looks at something else, or at the app again. A page can't hide itself, so it is told. */
export const lookAway = (page: Page, isAway = true) =>
  page.evaluate((hidden) => {
    Object.defineProperty(document, 'hidden', { value: hidden, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  }, isAway);

export async function leaveAndReturn(page: Page) {
  await lookAway(page);
  await lookAway(page, false);
}
