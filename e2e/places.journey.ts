import { ground } from '../sandbox/town/ground';
import { expect, journey, type Scene } from './journey';

// The sight can't be a café: those are shown only during a ride.
const sight =
  ground.places.find(({ icon, id }) => !['cafe', 'repair'].includes(icon) && id % 2 === 0 && id % 5) ??
  ground.places[0];
const charger = ground.chargers[1];
const at = ({ position: { coordinates } }: Pick<typeof sight, 'position'>) => ({
  latitude: coordinates[1],
  longitude: coordinates[0],
});

/** Taps the middle of the map, which opens around the rider, until what stands there has opened. */
async function tapMiddle({ page }: Scene, sign: string) {
  const map = page.getByTestId('city-map');
  await map.waitFor();
  const sheet = page.getByTestId(sign).or(page.getByRole('heading', { name: sign }));
  for (const end = Date.now() + 30_000; !(await sheet.isVisible()) && Date.now() < end; ) {
    const box = await map.boundingBox();
    if (box) await map.tap({ position: { x: box.width / 2, y: box.height / 2 - 20 } });
    await page.waitForTimeout(700);
  }
  await sheet.waitFor();
}

for (const generation of ['current', 'older'] as const) {
  const begin = async ({ operator, signIn, open }: Scene) => {
    operator.control.setFeature('new-vehicle-sheet-ui', generation === 'current');
    await signIn();
    await open();
  };

  journey(
    `A rider looks at a sight in the ${generation} sheet`,
    async (scene) => {
      const { page, picture } = scene;
      await begin(scene);
      await tapMiddle(scene, 'bottom-sheet-point-of-interest-title-text');
      await page.getByText('Open now · Closes 17:00').waitFor();
      await expect(page.getByTestId('bottom-sheet-point-of-interest-phone-button')).toBeInViewport({
        ratio: 1,
      });
      await picture(`sight ${generation}`);
      if (generation === 'older') return;
      const handle = page.getByTestId('bottom-sheet-point-of-interest-handle');
      const box = await handle.boundingBox();
      if (!box) throw new Error('The sheet has no handle');
      await page.mouse.move(box.x + box.width / 2, box.y + 5);
      await page.mouse.down();
      await page.mouse.move(box.x + box.width / 2, 90, { steps: 8 });
      await page.mouse.up();
      await page.getByTestId('bottom-sheet-point-of-interest-opening-hours-row').tap();
      await expect(page.getByText('Wednesday')).toBeInViewport({ ratio: 1 });
      await picture('sight hours');
    },
    { position: at(sight), vehicles: 1, at: '2026-05-05T10:00:00Z' },
  );

  journey(
    `A rider looks at a charger in the ${generation} sheet`,
    async (scene) => {
      const { page, picture, operator } = scene;
      await begin(scene);
      await tapMiddle(scene, charger.name);
      const more = page.getByRole('button', { name: 'Show more' });
      // A tap on a sheet that still opens would scroll it away.
      await expect(more).toBeInViewport({ ratio: 1 });
      await more.tap();
      await page.getByText('2/4').waitFor();
      await picture(`charger ${generation}`);
      operator.control.pull('Chargers', charger.name, 'A car plugs in');
      // The app asks for the free ports every fifteen seconds.
      await page.getByText('1/4').waitFor();
    },
    { position: at(charger), vehicles: 1, at: '2026-05-05T10:00:00Z' },
  );
}
