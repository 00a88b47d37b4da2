import { journey } from './journey';

journey('A long text unfolds and folds again', async ({ page, open }) => {
  await open('/gallery/long-texts');
  const text = page.getByRole('button', { name: /ferry house.*Show/ }).first();
  const height = async () => (await text.boundingBox())!.height;
  const expectLines = async (lines: number) => {
    await page.waitForTimeout(500);
    // Each is 20 high; the label and the space above it are one more and 4.
    if ((await height()) !== 20 * (lines + 1) + 4) throw new Error(`Not ${lines} lines: ${await height()}`);
  };
  await expectLines(3);
  await text.tap();
  await expectLines(7);
  await text.tap();
  await expectLines(3);
  if (await page.getByRole('button', { name: 'A short story.' }).count()) {
    throw new Error('A short text offers to unfold');
  }
});
