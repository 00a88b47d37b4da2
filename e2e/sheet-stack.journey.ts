import { journey } from './journey';
import { useFingers } from './touch';

journey('Sheets open over the map, come before each other and lead back', async ({ page, open }) => {
  await open('/gallery/sheet-stack');
  const fingers = await useFingers(page);
  /** Presses by mouse: right after a swipe, the browser keeps some touches to itself. */
  const press = (name: string) => page.getByRole('button', { name, exact: true }).first().click();
  const openSheets = (names: string) =>
    page.getByTestId('open-sheets').first().getByText(names, { exact: true }).waitFor();
  const told = (params: object) => page.getByText(JSON.stringify(params), { exact: true }).first().waitFor();
  const pullDown = async () => {
    const { y } = (await page.getByLabel('Bottom Sheet Handle').last().boundingBox())!;
    await fingers.swipe({ x: 195, y: y + 10 }, { x: 195, y: y + 170 });
  };

  await press('Vehicle 1');
  await press('VehiclePreview 0');
  await press('Vehicle 2');
  await told({ vehicleId: 2 });
  await press('VehiclePreview 1');
  // The next vehicle is tapped while the sheet still slides away.
  await pullDown();
  await press('Vehicle 1');
  await told({ vehicleId: 1 });
  await page.getByRole('button', { name: /VehiclePreview/ }).click();

  await press('Station');
  await openSheets('DockingStation');
  await press('DockingStation 0');
  await press('Its vehicle');
  await press('VehiclePreview 0');
  await pullDown();
  await openSheets('DockingStation');
  await press('Search');
  await page.getByText('Back to the map').first().waitFor();
  await page.keyboard.press('Escape');
  await press('Back to the map');
  await press('DockingStation 1');

  await press('Hold');
  await openSheets('ActiveReservation');
  await press('ActiveReservation 0');
  await page.keyboard.press('Escape');
  await pullDown();
  await press('ActiveReservation 1');
  await press('Cancel');
  await press('CancelReservation 0');
  await page.keyboard.press('Escape');
  await openSheets('ActiveReservation');
  await press('ActiveReservation 2');

  await press('Cancel');
  await press('Sign out');
  await openSheets('None');
  await page.getByLabel('Bottom Sheet', { exact: true }).waitFor({ state: 'detached' });
});
