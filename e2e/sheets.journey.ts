import { journey } from './journey';
import { type Spot, useFingers } from './touch';

const PHONE = 700;
const PATIENCE = 5000;

/** Waits for a sheet to come to rest, which takes longer on a busy machine than on a phone. */
async function comesTo(what: string, read: () => Promise<number>, expected: number, tolerance = 3) {
  const isNear = (value: number) => Math.abs(value - expected) <= tolerance;
  let value = await read();
  for (const end = Date.now() + PATIENCE; Date.now() < end; value = await read()) {
    const before = value;
    await new Promise((resolve) => setTimeout(resolve, 150));
    if (isNear(before) && isNear(await read())) return;
  }
  throw new Error(`${what}: ${value} in place of ${expected}`);
}

journey('Sheets are dragged, scrolled, stacked and closed by touch', async ({ page, open, picture }) => {
  await open('/gallery/sheets');
  const fingers = await useFingers(page);
  const phone = page.getByTestId('phone').first();
  const button = (name: string) => phone.getByRole('button', { name, exact: true });
  const sheets = phone.getByLabel('Bottom Sheet', { exact: true });
  const { y: ceiling } = (await phone.boundingBox())!;
  const floor = ceiling + PHONE;
  /** How much of the phone the front sheet covers. */
  const height = async () => floor - (await sheets.last().boundingBox())!.y;
  const drag = (from: number, to: number) => {
    const spot = (y: number): Spot => ({ x: 195, y });
    return fingers.swipe(spot(from), spot(to), { halt: true });
  };
  const handle = async () => floor - (await height()) + 14;

  await comesTo('Opens at its first height', height, 0.4 * PHONE);
  await button('Map 0').tap();
  await button('Map 1').waitFor();

  await drag(await handle(), ceiling + 200);
  await comesTo('Drawn up by its handle', height, 0.8 * PHONE);
  const station = phone.getByText('Station 1', { exact: true });
  const place = async () => (await station.boundingBox())!.y;
  const unscrolled = await place();
  await drag(550, 450);
  await comesTo('Scrolls once it is up', place, unscrolled - 100, 20);
  await comesTo('Stays up meanwhile', height, 0.8 * PHONE);
  await drag(300, 500);
  await comesTo('Scrolls back', place, unscrolled);
  await drag(300, 550);
  await comesTo('Pulled down by its content', height, 0.4 * PHONE);

  await button('Reserve').tap();
  const below = async () => {
    const { y, height } = (await button('Confirm').boundingBox())!;
    return floor - (y + height);
  };
  await comesTo('Fits its header and its content', below, 16);
  await picture('sheets');
  await phone.getByLabel('Code', { exact: true }).fill('1234');
  await phone.tap({ position: { x: 195, y: 150 } });
  await comesTo('A tap beside the front sheet closes it alone', () => sheets.count(), 1, 0);

  await button('Close').tap();
  await button('Open').tap();
  await comesTo('Opens again', height, 0.4 * PHONE);
  await drag(await handle(), floor - 10);
  await button('Open').waitFor();
});
