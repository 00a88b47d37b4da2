import { join } from 'node:path';
import { serve } from '@hono/node-server';
import { test as base } from '@playwright/test';
import { cityCenter } from '../sandbox/city';
import { createClock } from '../sandbox/engine/clock';
import { createOperator, type Operator } from '../sandbox/operator';
import { withApp } from '../sandbox/with-app';
import { findBarriers } from './by-ear';
import { serveFont, wearPhoneFonts } from './phone-fonts';
import { photographer, pictureOf } from './photographer';
import { keepSignIn } from './signed-in';

const [longitude, latitude] = cityCenter;
const web = process.env.JOURNEYS_WEB ?? join(__dirname, '../.local/web');

export interface JourneyOptions {
  /** The app's and the operator's time at the start; it runs on from there. */
  at?: string;
  /** Where the rider stands; null refuses to tell. By default the main square. */
  position: { latitude: number; longitude: number } | null;
  /** How many vehicles the operator has; by default a few hundred. */
  vehicles?: number;
}

export interface Stage {
  /** This journey's own operator; `operator.control` has its levers. */
  operator: Operator;
  /** Opens the app, by a link when one is given, and waits until it shows anything. */
  open(link?: string): Promise<void>;
  /**
   * Signs in before `open`: the phone is that of a demo rider who signed in earlier, "demo" at Fernwick unless
   * others are named.
   */
  signIn(name?: string, tenant?: string): Promise<void>;
  /** Keeps a picture under e2e/screenshots. */
  picture(name: string): Promise<void>;
  /** Errors in the browser's console fail a journey, except those that it provokes. */
  expectErrors(message: RegExp): void;
}

/** A phone with the app, and an operator that nobody else uses. */
export const stage = base.extend<JourneyOptions & Stage>({
  at: [undefined, { option: true }],
  position: [{ latitude, longitude }, { option: true }],
  vehicles: [undefined, { option: true }],

  geolocation: ({ position }, use) => use(position ?? undefined),
  permissions: ({ position }, use) => use(position ? ['geolocation'] : []),

  async operator({ at, vehicles }, use) {
    const clock = createClock();
    if (at) clock.set(Date.parse(at));
    const operator = createOperator({ clock, vehicles });
    await use(operator);
  },

  async baseURL({ operator }, use) {
    const answer = withApp(operator, web);
    const server = serve({ fetch: (request, env) => serveFont(request) ?? answer(request, env), port: 0 });
    await new Promise((resolve) => server.once('listening', resolve));
    const { port } = server.address() as { port: number };
    await use(`http://localhost:${port}`);
    server.close();
  },

  async page({ page, at }, use, journey) {
    await wearPhoneFonts(page.context());
    if (at) await page.clock.install({ time: at });
    await use(page);
    if (journey.status !== journey.expectedStatus)
      await page.screenshot({ path: pictureOf(`${journey.title}-failed`) }).catch(() => {});
  },

  /** Fails the journey for whatever the browser complains about, unless the journey asked for it. */
  expectErrors: [
    async ({ page }, use) => {
      const errors: string[] = [];
      const expected: RegExp[] = [];
      const add = (text: string) => {
        if (!expected.some((one) => one.test(text))) errors.push(text);
      };
      page.on('pageerror', (error) => add(`Not caught: ${error.stack ?? error.message}`));
      page.on('console', (message) => {
        if (message.type() === 'error') add(`Console: ${message.text()} (${message.location().url})`);
      });
      await use((message) => void expected.push(message));
      if (errors.length) throw new Error(`The browser said:\n${errors.join('\n')}`);
    },
    { auto: true },
  ],

  /** Fails the journey for what can't be used by ear or keyboard on a screen that it took a picture of, or else ended on. */
  async picture({ page }, use, journey) {
    const barriers = new Map<string, string>();
    let hasPictures = false;
    const listen = async (place: string) => {
      for (const barrier of await findBarriers(page)) {
        if (!barriers.has(barrier)) barriers.set(barrier, place);
      }
    };
    const take = photographer(page);
    await use(async (name) => {
      hasPictures = true;
      await take(name);
      await listen(name);
    });
    const isWhole = journey.status === journey.expectedStatus && !page.isClosed();
    if (isWhole && !hasPictures) await listen('at the end');
    if (barriers.size) {
      throw new Error(
        ['By ear or keyboard:', ...[...barriers].map(([what, place]) => `${place}: ${what}`)].join('\n'),
      );
    }
  },
  signIn: ({ page, operator }, use) =>
    use((rider = 'demo', tenant) => keepSignIn(page, operator, rider, tenant)),
  open: ({ page }, use) =>
    use(async (link = '/') => {
      await page.goto(link, { waitUntil: 'commit' });
      await page.waitForFunction(() => document.getElementById('root')?.childElementCount);
    }),
});
