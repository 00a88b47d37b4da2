import type { Page } from '@playwright/test';

export interface Spot {
  x: number;
  y: number;
}

/** The way of each finger in one touch. All move in pace with each other. */
type Ways = [from: Spot, to: Spot][];

interface Pace {
  milliseconds?: number;
  /** Stops the fingers before they are lifted, so that they throw nothing. */
  halt?: boolean;
}

const STEP = 25;
/** Milliseconds without moving after which a finger has no speed. */
const HALT = 100;

/**
 * Fingers on the glass. The browser takes them for real ones and scrolls, zooms and taps by itself, too. Their
 * speed follows a clock of their own, so that a busy machine doesn't turn a flick into a drag.
 */
export async function useFingers(page: Page) {
  const session = await page.context().newCDPSession(page);
  let time = 0;
  const send = async (type: 'touchStart' | 'touchMove' | 'touchEnd', spots: Spot[], passed = STEP) => {
    time += passed;
    const touchPoints = spots.map(({ x, y }, id) => ({ x, y, id }));
    await session.send('Input.dispatchTouchEvent', { type, touchPoints, timestamp: time / 1000 });
  };

  return {
    async down(...spots: Spot[]) {
      time = Date.now();
      for (let count = 1; count <= spots.length; count += 1) await send('touchStart', spots.slice(0, count));
    },
    async move(ways: Ways, { milliseconds = 300, halt = false }: Pace = {}) {
      const steps = Math.round(milliseconds / STEP);
      for (let step = 1; step <= steps; step += 1) {
        const at = (from: number, to: number) => from + ((to - from) * step) / steps;
        await send(
          'touchMove',
          ways.map(([from, to]) => ({ x: at(from.x, to.x), y: at(from.y, to.y) })),
        );
      }
      if (!halt) return;
      const ends = ways.map(([, to]) => to);
      // The fingers move a little and back: the browser would keep a second touch without any change to itself.
      await send(
        'touchMove',
        ends.map(({ x, y }) => ({ x: x + 1, y })),
        HALT,
      );
      await send('touchMove', ends);
    },
    /** Lifts all fingers but those that stay. */
    up: (...staying: Spot[]) => send('touchEnd', staying),
    async swipe(from: Spot, to: Spot, pace?: Pace) {
      await this.down(from);
      await this.move([[from, to]], pace);
      await this.up();
    },
  };
}
