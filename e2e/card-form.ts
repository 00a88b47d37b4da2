import type { Page } from '@playwright/test';
import type { Scene } from './journey';

/** Types a card as riders do, from field to field by the keyboard alone. */
export async function typeCard(page: Page, number = '4242424242424242') {
  const field = page.getByTestId('add-credit-card-number-input');
  await field.waitFor();
  await field.focus();
  for (const text of [number, 'Ada Reed', '1231']) {
    await page.keyboard.type(text);
    await page.keyboard.press('Enter');
  }
  await page.keyboard.type('123');
}

/** Says yes on the bank's page, which opens in a window of its own. */
export async function approveAtBank(page: Page, press: () => Promise<void>) {
  const opened = page.waitForEvent('popup');
  await press();
  const bank = await opened;
  await bank.getByRole('button', { name: 'Approve', exact: true }).click();
  return bank;
}

/**
 * Opens the wallet from the map, which has the operator's settings: a link that opens the app may be faster than
 * they are.
 */
export async function openWallet({ page, open }: Pick<Scene, 'page' | 'open'>) {
  await open();
  await page.getByTestId('city-map').waitFor();
  await page.evaluate(() => window.riderApp?.followLink?.('wallet'));
}
