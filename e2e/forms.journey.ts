import { journey } from './journey';

journey('A focused field comes to the top of its form', async ({ page, open }) => {
  await open('/gallery/booking-screens');
  const form = page.getByTestId('form').first();
  const { y: top } = (await form.boundingBox())!;
  await form.getByLabel('Reason').tap();
  const distance = async () => (await form.getByText('Reason').boundingBox())!.y - top;
  for (const end = Date.now() + 5000; Math.abs((await distance()) - 12) > 2; ) {
    if (Date.now() > end) throw new Error(`The field stands ${await distance()} below the top`);
    await page.waitForTimeout(100);
  }
});
