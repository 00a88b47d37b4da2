import type { Page } from '@playwright/test';

/** The rider looks at something else, and at the app again. A page can't hide itself, so it is told. */
export const leaveAndReturn = (page: Page) =>
  page.evaluate(() => {
    for (const value of [true, false]) {
      Object.defineProperty(document, 'hidden', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }
  });
