import { journey } from './journey';

journey('The app opens', async ({ page, open, picture }) => {
  await open();
  await page.getByText('Fernwick').waitFor();
  await picture('first light');
});
