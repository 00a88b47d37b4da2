import { type ChildProcess, spawn } from 'node:child_process';
import { join } from 'node:path';
import { expect, test } from '@playwright/test';

/** What whoever has just cloned the project gets: the program that `npm start` runs, and what it prints. */
let program: ChildProcess;
let said = '';
const printed = (words: RegExp) => words.exec(said)?.[1] ?? '';

// One start serves all of them.
test.describe.configure({ mode: 'default' });
test.beforeAll(async () => {
  test.setTimeout(400_000);
  program = spawn(process.execPath, [join(__dirname, '../scripts/start.mjs')]);
  for (const stream of [program.stdout, program.stderr]) stream?.on('data', (text) => (said += text));
  await expect.poll(() => said, { timeout: 380_000 }).toContain('Ready after');
});
test.afterAll(() => program.kill());

/** Nobody lives where the town lies, and some don't say where they live. */
const phones = {
  'far away': { geolocation: { latitude: 51.5, longitude: -0.12 }, permissions: ['geolocation'] },
  'kept to themselves': { permissions: [] },
};
for (const [place, phone] of Object.entries(phones)) {
  test.describe(() => {
    test.use(phone);
    test(`A newcomer, whose place is ${place}, signs in as told and stands in the town`, async ({ page }) => {
      await page.goto(printed(/Open +(\S+)/));
      await page.getByRole('button', { name: 'Menu' }).tap();
      await page.getByRole('button', { name: 'Or connect using a social account' }).tap();
      await page.getByRole('button', { name: 'Sign in with Email' }).tap();
      await page.keyboard.type(printed(/Sign in with +([^\s,]+)/));
      await page.getByTestId('auth-next-button').tap();
      await page.getByTestId('auth-password-input').fill(printed(/password (\S+)/));
      await page.getByTestId('auth-next-button').tap();
      await page.getByText(/\d+ vehicles nearby/).waitFor({ timeout: 90_000 });
    });
  });
}
