import type { Locator, Page } from '@playwright/test';
import { journey, type Scene } from './journey';

/** A line on which every call takes two seconds, and a rider who presses every button twice. */
async function makeHard(page: Page) {
  await page.route(/\/(auth|core|directory)\//, async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 2000));
    await route.continue().catch(() => {});
  });
}

const once = (button: Locator) => button.tap();
async function twice(button: Locator) {
  await button.waitFor();
  const box = await button.boundingBox();
  if (!box) throw new Error('The button is gone');
  const [x, y] = [box.x + box.width / 2, box.y + box.height / 2];
  const { touchscreen } = button.page();
  await touchscreen.tap(x, y);
  await touchscreen.tap(x, y);
}

export interface Rider extends Scene {
  press(button: Locator): Promise<void>;
}

/** Plays the journey on a good day, and again on a bad one. */
export function onAnyDay(name: string, run: (rider: Rider) => Promise<void>) {
  journey(name, (scene) => run({ ...scene, press: once }));
  journey(`${name}, on a slow line and with impatient fingers`, async (scene) => {
    await run({
      ...scene,
      press: twice,
      async open(link) {
        await scene.open(link);
        await scene.page.getByTestId('city-map').waitFor();
        await makeHard(scene.page);
      },
    });
  });
}

/** Checks that impatient fingers send nothing twice. */
export const expectOnce = ({ operator }: Rider, ...calls: string[]) => {
  for (const call of calls) {
    const { length } = operator.control.received(call);
    if (length !== 1) throw new Error(`${call} came ${length} times`);
  }
};
