import { mkdirSync, readdirSync, rmSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { basename, join } from 'node:path';
import { serve } from '@hono/node-server';
import { type Browser, chromium, type Page } from 'playwright-core';
import { cityCenter } from '../sandbox/city';
import { createClock } from '../sandbox/engine/clock';
import { createOperator } from '../sandbox/operator';
import { withApp } from '../sandbox/with-app';
import { type Journey, journeys, type Scene } from './journey';
import { withPhoneFont } from './phone-font';
import { keepSignIn } from './signed-in';

const MOST_MILLISECONDS = 180_000;
const [longitude, latitude] = cityCenter;
const pictures = join(__dirname, 'screenshots');
const [web = '', ...wanted] = process.argv.slice(2);

const fileName = (name: string) => name.toLowerCase().replace(/[^a-z0-9]+/g, '-');

/** Whatever the browser complains about, as long as the journey didn't ask for it. */
function collectErrors(page: Page) {
  const errors: string[] = [];
  const expected: RegExp[] = [];
  const add = (text: string) => {
    if (!expected.some((one) => one.test(text))) errors.push(text);
  };
  page.on('pageerror', (error) => add(`Not caught: ${error.stack ?? error.message}`));
  page.on('console', (message) => {
    if (message.type() === 'error') add(`Console: ${message.text()} (${message.location().url})`);
  });
  return { errors, expected };
}

/** Takes a picture once nothing loads and nothing moves any more: a map takes its time. */
function photographer(page: Page) {
  let loading = 0;
  let lastChange = 0;
  const count = (change: number) => () => {
    loading += change;
    lastChange = Date.now();
  };
  page.on('request', count(1));
  page.on('requestfinished', count(-1));
  page.on('requestfailed', count(-1));
  return async (title: string) => {
    const path = join(pictures, `${fileName(title)}.png`);
    let last = await page.screenshot({ path });
    for (const end = Date.now() + 10_000; Date.now() < end; ) {
      await page.waitForTimeout(300);
      const next = await page.screenshot({ path });
      if (next.equals(last) && loading === 0 && Date.now() - lastChange > 1000) return;
      last = next;
    }
  };
}

async function play(browser: Browser, { name, options, run }: Journey) {
  const { at, position = { latitude, longitude }, locale = 'en-GB', vehicles } = options;
  const clock = createClock();
  const operator = createOperator({ clock, vehicles });
  if (at) clock.set(Date.parse(at));
  const server = serve({ fetch: withApp(operator, web), port: 0 });
  await new Promise((resolve) => server.once('listening', resolve));
  const { port } = server.address() as { port: number };

  const context = await browser.newContext({
    baseURL: `http://localhost:${port}`,
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    locale,
    timezoneId: 'Europe/Vienna',
    geolocation: position ?? undefined,
    permissions: position ? ['geolocation'] : [],
  });
  await withPhoneFont(context);
  const page = await context.newPage();
  page.setDefaultTimeout(45_000);
  if (at) await page.clock.install({ time: at });
  const { errors, expected } = collectErrors(page);
  const picture = photographer(page);
  const scene: Scene = {
    page,
    operator,
    picture,
    signIn: (rider = 'demo') => keepSignIn(page, operator, rider),
    expectErrors: (message) => void expected.push(message),
    async open(link = '/') {
      await page.goto(link);
      await page.waitForFunction(() => document.getElementById('root')?.childElementCount);
    },
  };

  let timer: NodeJS.Timeout | undefined;
  try {
    const tooLong = new Promise<never>((_, reject) => {
      timer = setTimeout(() => reject(new Error('Took too long')), MOST_MILLISECONDS);
    });
    await Promise.race([run(scene), tooLong]);
    if (errors.length) throw new Error(errors.join('\n'));
  } catch (error) {
    await page.screenshot({ path: join(pictures, `${fileName(name)}-failed.png`) }).catch(() => {});
    const seen = errors.length ? `\nThe browser said:\n${errors.join('\n')}` : '';
    throw new Error(`${(error as Error).stack}${seen}`);
  } finally {
    clearTimeout(timer);
    await context.close();
    server.close();
  }
}

async function main() {
  if (!wanted.length) rmSync(pictures, { recursive: true, force: true });
  mkdirSync(pictures, { recursive: true });
  const files = readdirSync(__dirname).filter((file) => file.endsWith('.journey.ts'));
  for (const file of files) {
    if (!wanted.length || wanted.includes(basename(file, '.journey.ts'))) await import(join(__dirname, file));
  }
  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM,
    // Draws the map without a graphics card.
    args: [
      '--use-angle=swiftshader',
      '--enable-unsafe-swiftshader',
      '--ignore-gpu-blocklist',
      '--no-sandbox',
    ],
  });
  const playAndTell = async (journey: Journey) => {
    const began = Date.now();
    const failure = await play(browser, journey).catch((error: Error) => error);
    const seconds = ((Date.now() - began) / 1000).toFixed(1);
    console.log(
      `${failure ? '✗' : '✓'} ${journey.name}  ${seconds} s${failure ? `\n${failure.message}\n` : ''}`,
    );
    return !failure;
  };
  const waiting = [...journeys];
  const broken: Journey[] = [];
  const work = async () => {
    for (let next = waiting.shift(); next; next = waiting.shift()) {
      if (!(await playAndTell(next))) broken.push(next);
    }
  };
  await Promise.all(Array.from({ length: Math.max(1, availableParallelism() / 2) }, work));

  // Side by side, journeys can outlast each other's patience. Only one that also fails alone counts.
  let failed = 0;
  for (const journey of broken) {
    console.log(`Once more, alone: ${journey.name}`);
    if (!(await playAndTell(journey))) failed += 1;
  }
  await browser.close();
  console.log(`${journeys.length - failed} passed, ${failed} failed`);
  process.exit(failed ? 1 : 0);
}

main();
