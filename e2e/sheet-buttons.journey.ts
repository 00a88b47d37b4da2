import type { Locator } from '@playwright/test';
import { vehiclesOf } from '../sandbox/fleet/vehicles';
import { currentRides } from '../sandbox/rides/rides';
import { askAs } from '../simulation/elsewhere';
import { expect, journey, type Scene, until } from './journey';

interface Operator {
  tenant: string;
  /** What the rider does where a hold has a countdown on the map and no sheet of its own. */
  openHold?(scene: Scene): Promise<void>;
  hold: string[];
  ride: string[];
}

const operators: Operator[] = [
  {
    tenant: 'Fernwick',
    hold: ['bottom-sheet-vehicle-preview-rent-button', 'active-reservation-cancel-button'],
    ride: ['active-rental-end-button'],
  },
];

interface Vehicle {
  code: string;
  position: { coordinates: number[] };
}

/** Taps a vehicle on the strip of map that is left above an open sheet, once the map rests there. */
async function tapPin({ page }: Scene, { position }: Vehicle) {
  const place = position.coordinates as [number, number];
  const project = () => page.evaluate((at) => window.riderApp!.map!.project(at), place);
  await expect(async () => {
    await page.evaluate((center) => {
      const { map } = window.riderApp ?? {};
      map?.jumpTo({ center, zoom: 17 });
      map?.panBy([0, innerHeight / 2 - 160], { animate: false });
    }, place);
    const { y } = await project();
    await page.waitForTimeout(REST);
    expect((await project()).y).toBeCloseTo(y);
  }).toPass();
  const { x, y } = await project();
  await page.touchscreen.tap(x, y - 14);
}

/** Milliseconds until the map has drawn its pins, or a sheet its own. */
const REST = 1500;

/** How riders come to the vehicle that they hold. */
const ways: Record<string, (scene: Scene, vehicle: Vehicle) => Promise<unknown>> = {
  'its pin': tapPin,
  'its sticker, while the app is open': ({ page }, { code }) =>
    page.evaluate((link) => window.riderApp?.followLink?.(link), `vehicle/${code}`),
  'its sticker, which opens the app': ({ open }, { code }) => open(`/vehicle/${code}`),
};

/** A finger reaches the middle of the button, which is wholly in sight. */
async function expectInReach(button: Locator) {
  await expect(button).toBeInViewport({ ratio: 1 });
  const isOnTop = () =>
    button.evaluate((part) => {
      const { x, y, width, height } = part.getBoundingClientRect();
      return part.contains(document.elementFromPoint(x + width / 2, y + height / 2));
    });
  await expect.poll(isOnTop).toBe(true);
}

for (const { tenant, openHold, hold, ride } of operators) {
  for (const [width, height] of [
    [320, 568],
    [390, 844],
  ] as const) {
    journey(`At ${tenant}, sheets of ${width} points open with their buttons`, async (scene) => {
      const { page, operator, signIn, open, picture } = scene;
      const { control } = operator;
      const name = `${tenant} ${width}`;
      const see = async (what: string, buttons: string[]) => {
        for (const id of buttons) await expectInReach(page.getByTestId(id).last());
        await picture(`${name} ${what}`);
      };
      await page.setViewportSize({ width, height });
      control.setSetting('user.newsletter.options', { receiveNews: { enabled: false } }, tenant);
      control.fail({ path: '/tutorials', body: [], times: 99 });
      await signIn('demo', tenant);
      await open('/map?appMode=FREE_FLOATING');
      await page.getByTestId('map-menu-button').waitFor();

      const rider = control.rider(`demo@${tenant.toLowerCase()}.example`, tenant)!;
      const otherPhone = askAs(operator, rider.id, tenant)!;
      const vehicle = vehiclesOf(control.tenant(tenant)).find(({ code }) => code === '1084')!;
      await otherPhone('/rentals', { vehicleId: vehicle.id, startRentalState: 'RESERVATION' });
      await openHold?.(scene);
      await see('hold from elsewhere', hold);
      await open();
      await openHold?.(scene);
      await see('hold after a start', hold);
      // Back closes what the way before has opened. The sheet of a hold stays.
      if (openHold) await page.keyboard.press('Escape');
      for (const [way, go] of Object.entries(ways)) {
        await go(scene, vehicle);
        await page.waitForTimeout(REST);
        await see(`hold by ${way}`, hold);
        await page.keyboard.press('Escape');
        await page.waitForTimeout(REST);
      }

      const [held] = currentRides(rider);
      await otherPhone(`/rentals/${held!.id}/operation`, {
        operationType: 'START',
        communicationChannel: 'API',
      });
      await until('the ride has begun', () => currentRides(rider)[0]?.state === 'ACTIVE');
      await see('ride from elsewhere', ride);
      await open();
      await see('ride after a start', ride);
    });
  }
}
