import type { Locator } from '@playwright/test';
import { vehiclesOf } from '../sandbox/fleet/vehicles';
import { reserve, start } from '../sandbox/rides/rides';
import { leaveAndReturn } from './away';
import { expect, journey, type Scene } from './journey';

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
  {
    tenant: 'Larkfield',
    openHold: ({ page }) => page.getByTestId('reservation-timer-button').tap(),
    hold: ['bottom-sheet-vehicle-info-rent-button', 'reservation-cancel-button'],
    ride: ['rental-end-button'],
  },
];

interface Vehicle {
  code: string;
  position: { coordinates: number[] };
}

/** Taps a vehicle on the strip of map that is left above an open sheet, once the map rests there. */
async function tapPin({ page }: Scene, { position }: Vehicle, button: string) {
  const place = position.coordinates as [number, number];
  const project = () => page.evaluate((at) => window.riderApp!.map!.project(at), place);
  await expect(async () => {
    await page.evaluate((center) => {
      const { map } = window.riderApp ?? {};
      map?.jumpTo({ center, zoom: 17 });
      map?.panBy([0, innerHeight / 2 - 160], { animate: false });
    }, place);
    const { x, y } = await project();
    await page.waitForTimeout(REST);
    expect((await project()).y).toBeCloseTo(y);
    await page.touchscreen.tap(x, y - 14);
    // On a busy machine, the pin may not have been drawn yet.
    await page.getByTestId(button).last().waitFor({ timeout: 5000 });
  }).toPass();
}

/** Milliseconds until the map has drawn its pins, or a sheet its own. */
const REST = 1500;

/** How riders come to the vehicle that they hold. */
const ways: ((scene: Scene, vehicle: Vehicle, button: string) => Promise<unknown>)[] = [
  tapPin,
  // Its sticker, while the app is open, and when that opens the app.
  ({ page }, { code }) => page.evaluate((link) => window.riderApp?.followLink?.(link), `vehicle/${code}`),
  ({ open }, { code }) => open(`/vehicle/${code}`),
];

/** A finger reaches the middle of the button, which is wholly in sight. */
async function expectInReach(button: Locator) {
  await button.waitFor();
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
      const see = async (buttons: string[]) => {
        for (const id of buttons) await expectInReach(page.getByTestId(id).last());
      };
      /** The app asks for rides that began elsewhere when its rider comes back to it, unless it's just asking. */
      const returnUntilSeen = (id: string) =>
        expect(async () => {
          await leaveAndReturn(page);
          await page.getByTestId(id).last().waitFor({ timeout: 5000 });
        }).toPass();
      await page.setViewportSize({ width, height });
      control.setSetting('user.newsletter.options', { receiveNews: { enabled: false } }, tenant);
      control.fail({ path: '/tutorials', body: [], times: 99 });
      // Where riders begin among the stations, these may introduce themselves before the link leads away.
      await page.addLocatorHandler(page.getByTestId('map-mode-info-dialog-button'), (begin) => begin.tap());
      await signIn('demo', tenant);
      await open('/map?appMode=FREE_FLOATING');
      await page.getByTestId('map-menu-button').waitFor();

      const rider = control.rider(`demo@${tenant.toLowerCase()}.example`, tenant)!;
      const vehicle = vehiclesOf(control.tenant(tenant)).find(({ code }) => code === '1084')!;
      const held = reserve(rider, vehicle);
      await returnUntilSeen(hold.at(-1)!);
      await openHold?.(scene);
      await see(hold);
      await open();
      await openHold?.(scene);
      await see(hold);
      /** Back closes what the way before has opened. The sheet of a hold stays. */
      const goBack = async () => {
        await page.keyboard.press('Escape');
        if (openHold) await page.getByTestId(hold[0]!).waitFor({ state: 'detached' });
        else await page.waitForTimeout(REST);
      };
      if (openHold) await goBack();
      for (const go of ways) {
        await go(scene, vehicle, hold[0]!);
        await page.waitForTimeout(REST);
        await see(hold);
        if (go === tapPin) await picture(`${tenant} ${width} hold`);
        await goBack();
      }

      start(held, null);
      await returnUntilSeen(ride[0]!);
      await see(ride);
      await open();
      await see(ride);
    });
  }
}
