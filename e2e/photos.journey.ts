import type { Locator } from '@playwright/test';
import { journey } from './journey';
import { type Spot, useFingers } from './touch';

const SLOWLY = { halt: true };
/** Milliseconds: longer than anything in the viewer takes to settle. */
const SETTLED = 450;
const WIDTH = 390;
const HEIGHT = 844;

function expectNear(what: string, actual: number, expected: number, tolerance = 3) {
  if (Math.abs(actual - expected) > tolerance) throw new Error(`${what}: ${actual} in place of ${expected}`);
}

/** Where a spot of the photo is on the glass, in shares of the photo's width and height. */
async function placeOf(photo: Locator) {
  const box = (await photo.boundingBox())!;
  return {
    ...box,
    at: ({ x, y }: Spot) => ({ x: (x - box.x) / box.width, y: (y - box.y) / box.height }),
  };
}

journey('Photos are paged, zoomed and swiped away by touch', async ({ page, open, picture }) => {
  await open('/gallery/photos');
  const fingers = await useFingers(page);
  const carousel = page.getByTestId('carousel').first();
  const viewer = page.getByTestId('viewer');
  const shows = (place: Locator, counter: string) => place.getByText(counter, { exact: true }).waitFor();
  const settle = () => page.waitForTimeout(SETTLED);

  // The first part is about the carousel by itself.
  await shows(carousel, '1 / 4');
  await fingers.swipe({ x: 300, y: 120 }, { x: 60, y: 120 }, { milliseconds: 150 });
  await shows(carousel, '2 / 4');
  await settle();
  await fingers.swipe({ x: 60, y: 120 }, { x: 300, y: 120 }, { milliseconds: 150 });
  await shows(carousel, '1 / 4');
  await settle();

  // The viewer opens at the same photo and takes the carousel along.
  await carousel.tap();
  await shows(viewer, '1 / 4');
  await settle();
  const middle = HEIGHT / 2;
  await fingers.swipe({ x: 200, y: middle }, { x: 350, y: middle }, SLOWLY);
  await settle();
  await shows(viewer, '1 / 4');
  await fingers.swipe({ x: 200, y: middle }, { x: 110, y: middle }, SLOWLY);
  await settle();
  await shows(viewer, '1 / 4');
  await fingers.swipe({ x: 300, y: middle }, { x: 100, y: middle }, SLOWLY);
  await shows(viewer, '2 / 4');
  await shows(carousel, '2 / 4');
  await settle();
  await fingers.swipe({ x: 100, y: middle }, { x: 165, y: middle }, { milliseconds: 100 });
  await shows(viewer, '1 / 4');
  await shows(carousel, '1 / 4');
  await settle();

  // A double tap zooms about the finger, a second one back.
  const photo = viewer.locator('img').first();
  const spot = { x: 140, y: 470 };
  const small = await placeOf(photo);
  const tapTwice = async () => {
    for (const _ of [1, 2]) {
      await fingers.down(spot);
      await fingers.up();
      await page.waitForTimeout(60);
    }
    await settle();
  };
  await tapTwice();
  const large = await placeOf(photo);
  expectNear('Zoomed by a double tap', large.width / small.width, 2.5, 0.01);
  expectNear('The tapped spot', large.at(spot).x, small.at(spot).x, 0.01);
  await picture('photo-zoomed');

  // A zoomed photo gives way beyond its edge and comes back to it; the page stays.
  await fingers.down({ x: 100, y: middle });
  await fingers.move([
    [
      { x: 100, y: middle },
      { x: 380, y: middle },
    ],
  ]);
  await fingers.move(
    [
      [
        { x: 380, y: middle },
        { x: 380, y: middle + 200 },
      ],
    ],
    { halt: true },
  );
  const { x: beyond } = await placeOf(photo);
  if (beyond <= 0) throw new Error(`The edge gives no way: ${beyond}`);
  await fingers.up();
  await settle();
  expectNear('The edge', (await placeOf(photo)).x, 0);
  await shows(viewer, '1 / 4');
  await tapTwice();
  expectNear('Back from the zoom', (await placeOf(photo)).width, WIDTH);

  // Two fingers zoom about their middle and carry the photo along; one of them goes on alone without a jump.
  const [left, right] = [
    { x: 170, y: middle },
    { x: 230, y: middle },
  ];
  const [wideLeft, wideRight] = [
    { x: 80, y: middle },
    { x: 340, y: middle },
  ];
  await fingers.down(left, right);
  await fingers.move(
    [
      [left, wideLeft],
      [right, wideRight],
    ],
    { halt: true },
  );
  const pinched = await placeOf(photo);
  if (pinched.width < 2 * WIDTH) throw new Error(`Hardly zoomed by two fingers: ${pinched.width}`);
  await fingers.up(wideLeft);
  await page.waitForTimeout(SETTLED);
  const released = await placeOf(photo);
  await fingers.move([[wideLeft, { x: 100, y: middle }]], { halt: true });
  const dragged = await placeOf(photo);
  expectNear('Dragged on by one finger', dragged.x - released.x, 20, 6);
  await fingers.up();
  await settle();

  // A photo that was made too small comes back to fit.
  await fingers.down(wideLeft, wideRight);
  await fingers.move(
    [
      [wideLeft, left],
      [wideRight, right],
    ],
    { halt: true },
  );
  await fingers.up();
  await settle();
  expectNear('Never smaller than the screen', (await placeOf(photo)).width, WIDTH);

  // A short way down keeps the viewer open, a longer one closes it.
  await fingers.swipe({ x: 200, y: 300 }, { x: 200, y: 380 }, SLOWLY);
  await settle();
  await shows(viewer, '1 / 4');
  const [held, pulled] = [
    { x: 200, y: 300 },
    { x: 200, y: 480 },
  ];
  await fingers.down(held);
  await fingers.move([[held, pulled]], SLOWLY);
  const header = viewer.getByRole('button', { name: 'Close photos' }).locator('..');
  expectNear(
    'The header',
    await header.evaluate((element) => Number(getComputedStyle(element).opacity)),
    0,
    0,
  );
  await fingers.up();
  await viewer.waitFor({ state: 'detached' });
  await shows(carousel, '1 / 4');
});

journey('The same photo stays when the phone is turned', async ({ page, open }) => {
  await open('/gallery/photos');
  const places = [page.getByTestId('carousel').first(), page.getByTestId('viewer')];
  const show = (counter: string) =>
    Promise.all(places.map((place) => place.getByText(counter, { exact: true }).waitFor()));
  await places[0]!.tap();
  for (const counter of ['2 / 4', '3 / 4', '4 / 4']) {
    await page.getByTestId('viewer').getByRole('slider').press('ArrowRight');
    await show(counter);
  }
  for (const [width, height] of [
    [HEIGHT, WIDTH],
    [WIDTH, HEIGHT],
  ] as const) {
    await page.setViewportSize({ width, height });
    await page.waitForTimeout(SETTLED);
    await show('4 / 4');
  }
});
