import { journey } from './journey';

journey('A long text unfolds and folds again', async ({ page, open }) => {
  await open('/gallery/long-texts');
  const text = page.getByRole('button', { name: /ferry house.*Show/ }).first();
  const expectLines = async (what: string, fits: (lines: number) => boolean) => {
    await page.waitForTimeout(500);
    const { height } = (await text.boundingBox())!;
    // Each line is 20 high; the label and the space above it are one more and 4.
    if (!fits((height - 4) / 20 - 1)) throw new Error(`Not ${what}: ${height}`);
  };
  const expectFolded = () => expectLines('three lines', (lines) => lines === 3);
  await expectFolded();
  await text.tap();
  // The number of lines depends on the machine's fonts.
  await expectLines('the whole text', (lines) => lines > 5);
  await text.tap();
  await expectFolded();
  if (await page.getByRole('button', { name: 'A short story.' }).count()) {
    throw new Error('A short text offers to unfold');
  }
});
