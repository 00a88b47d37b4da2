import { vehiclesOf } from '../sandbox/fleet/vehicles';
import { center } from '../sandbox/town/ground';
import type { GeoMultiPolygon } from '../src/foundation/records';
import { expect, type Scene } from './journey';

/** How near the map is when it opens. */
const ZOOM = 16;
const WORLD = 512 * 2 ** ZOOM;

/** Where a place stands on a flat map of the world, in points. */
function flat([longitude = 0, latitude = 0]: number[]) {
  const sine = Math.sin((latitude * Math.PI) / 180);
  return {
    x: (longitude / 360 + 0.5) * WORLD,
    y: (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)) * WORLD,
  };
}

/** Taps the vehicle nearest to the rider, around whom the map opened. */
export async function tapVehicle({ page, operator }: Pick<Scene, 'page' | 'operator'>, tenantName?: string) {
  const tenant = operator.control.tenant(tenantName);
  const middle = flat(center);
  const [nearest] = vehiclesOf(tenant)
    .map(({ position }) => flat(position.coordinates))
    .map(({ x, y }) => ({ x: x - middle.x, y: y - middle.y }))
    .sort((one, other) => Math.hypot(one.x, one.y) - Math.hypot(other.x, other.y));
  const map = page.getByTestId('city-map');
  const box = await map.boundingBox();
  if (!nearest || !box) throw new Error('There is no vehicle to tap');
  // The pin stands above its place, so the tap is a little higher.
  await map.tap({ position: { x: box.width / 2 + nearest.x, y: box.height / 2 + nearest.y - 12 } });
}

/** Brings a place into the middle of the map, and taps it once the map rests there. */
export async function tapPlace({ page }: Pick<Scene, 'page'>, [longitude = 0, latitude = 0]: number[]) {
  const map = page.getByTestId('city-map');
  const look = () =>
    page.evaluate(
      (center) => {
        const shown = window.riderApp?.map;
        const { lng, lat } = shown?.getCenter() ?? { lng: 0, lat: 0 };
        const isThere = Math.hypot(lng - center[0], lat - center[1]) < 1e-5;
        if (!isThere) shown?.jumpTo({ center, zoom: 16 });
        return isThere;
      },
      [longitude, latitude] as [number, number],
    );
  await map.waitFor({ timeout: 40_000 });
  await expect(async () => {
    await look();
    await page.waitForTimeout(REST);
    expect(await look()).toBe(true);
  }).toPass({ timeout: 20_000 });
  const box = await map.boundingBox();
  // The pin stands above its place.
  if (box) await map.tap({ position: { x: box.width / 2, y: box.height / 2 - 12 } });
}

/** Taps a vehicle until the visitor is asked for an account. */
export async function tapUntilAsked(scene: Pick<Scene, 'page' | 'operator'>, tenantName?: string) {
  const welcome = scene.page.getByTestId('auth-welcome-title');
  await scene.page.getByTestId('city-map').waitFor({ timeout: 40_000 });
  for (const end = Date.now() + 20_000; !(await welcome.isVisible()) && Date.now() < end; ) {
    await tapVehicle(scene, tenantName);
    await scene.page.waitForTimeout(500);
  }
  await welcome.waitFor();
}

/** Milliseconds: longer than the map rests before it asks for what is around. */
const REST = 700;

/** Brings the middle of an area into the middle of the map. */
export async function lookAt({ page }: Pick<Scene, 'page'>, { coordinates }: GeoMultiPolygon) {
  const outline = coordinates[0]?.[0] ?? [];
  const mean = (axis: 0 | 1) => outline.reduce((sum, place) => sum + place[axis], 0) / outline.length;
  await page.evaluate((middle) => void window.riderApp?.map?.jumpTo({ center: middle }), [
    mean(0),
    mean(1),
  ] as [number, number]);
  await page.waitForTimeout(REST);
}
