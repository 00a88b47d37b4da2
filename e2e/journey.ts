import { expect, type Locator, type Page } from '@playwright/test';
import { type JourneyOptions, type Stage, stage } from './stage';

export { expect } from '@playwright/test';

export type Scene = Stage & { page: Page };

type Options = Partial<JourneyOptions> & {
  /** The phone's language, such as "de-AT". */
  locale?: string;
  /** Where the phone believes it is, such as "America/New_York". */
  timezoneId?: string;
};

/** What one rider does with the app in a browser, against an operator of its own. */
export function journey(name: string, run: (scene: Scene) => Promise<void>, options: Options = {}) {
  stage.describe(() => {
    stage.use(options);
    stage(name, ({ page, operator, open, signIn, picture, expectErrors }) =>
      run({ page, operator, open, signIn, picture, expectErrors }),
    );
  });
}

/** Waits for something that no element of the page shows, such as a call that reaches the operator. */
export async function until(what: string, isTrue: () => boolean, milliseconds = 45_000) {
  for (const end = Date.now() + milliseconds; !isTrue(); ) {
    if (Date.now() > end) throw new Error(`Waited in vain: ${what}`);
    await new Promise((resolve) => setTimeout(resolve, 50));
  }
}

/**
 * Taps what slides into the picture with its sheet, as riders do: once it rests there. `tap` would scroll the list,
 * which slides back, and something else would be under the finger.
 */
export async function tapOnceSeen(target: Locator) {
  const inside = { x: 40, y: 12 };
  const find = async () => {
    const { x, y } = (await target.boundingBox()) ?? { x: 0, y: 0 };
    return { x: x + inside.x, y: y + inside.y };
  };
  await expect(async () => {
    const place = await find();
    const isOnTop = await target.evaluate(
      (element, { x, y }) => element.contains(document.elementFromPoint(x, y)),
      place,
    );
    expect(isOnTop).toBe(true);
    expect(await find()).toEqual(place);
  }).toPass();
  const { x, y } = await find();
  await target.page().touchscreen.tap(x, y);
}
