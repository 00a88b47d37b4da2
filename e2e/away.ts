import type { Page } from '@playwright/test';

/** Looks at something else, and at the app again. A page can't hide itself, so it is told that it is hidden. */
export const leaveAndReturn = (page: Page) =>
  page.evaluate(() => {
    for (const value of [true, false]) {
      Object.defineProperty(document, 'hidden', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }
  });
