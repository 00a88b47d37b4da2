import { expect, journey, tapOnceSeen, until } from './journey';

journey('A rider sets a radar, changes it and ends it', async ({ page, operator, signIn, open, picture }) => {
  const { control } = operator;
  const received = (method: string) =>
    control.received().filter((call) => call.method === method && call.path.startsWith('/radars')).length;
  await signIn();
  await open();
  await page.getByTestId('map-radar-button').tap();
  const radius = page.getByRole('slider', { name: 'Radius' });
  await radius.waitFor();
  await picture('radar-new');

  await radius.fill('400');
  await page.getByRole('button', { name: 'Edit' }).tap();
  await page.getByLabel('Start time').waitFor();
  // The open field stays: the button would slip from under the finger.
  await tapOnceSeen(page.getByRole('button', { name: 'Start radar' }));
  await until('the operator knows the radar', () => received('POST') === 1);
  expect(control.received('POST /radars')[0]?.body).toMatchObject({
    radius: 400,
    position: { type: 'Point' },
  });
  await radius.waitFor({ state: 'hidden' });

  await page.getByTestId('radar-status-button').tap();
  const save = page.getByRole('button', { name: 'Save' });
  await expect(save).toBeDisabled();
  await expect(radius).toHaveValue('400');
  // This waits until the sheet has come to rest.
  await radius.tap({ trial: true });
  await radius.fill('700');
  await picture('radar-changed');
  await save.tap();
  await until('the operator knows the change', () => received('PATCH') === 1);
  await radius.waitFor({ state: 'hidden' });

  await page.getByTestId('radar-status-button').tap();
  await page.getByRole('button', { name: 'Delete radar' }).tap();
  await until('the operator forgets the radar', () => received('DELETE') === 1);
  await expect(page.getByTestId('radar-status-button')).toBeHidden();
});
