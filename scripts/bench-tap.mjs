import { serve } from '@hono/node-server';
import { browser, cityCenter, createOperator, keepSignIn, web, withApp } from './tools/bench-stage.mjs';
import { freePort } from './tools/ports.mjs';

/**
 * Measures the time from the lifted finger to the first frame that shows the sheet of what was tapped, while the
 * operator answers nothing. Then, with the processor slowed down to that of a cheap phone and an operator that
 * answers at once, the time until the rider can go on. Only a quiet machine says something about it.
 */
const RUNS = Number(process.env.BENCH_TAPS ?? 10);
const LIMIT = 100;

/**
 * Milliseconds that `work` takes on the cheap phone for which the limits are set. On it, the app of the day on which they
 * were set still takes the 1.1 seconds until a vehicle can be reserved that it took then.
 */
const PHONE_WORK = 150;

/** The kind of work that the app does for a tap. Runs in the page and tells how many milliseconds it took. */
function work() {
  const began = performance.now();
  const things = new Map();
  let text = '';
  for (let count = 0; count < 500_000; count++) {
    const name = `thing ${count % 997}`;
    things.set(name, { ...things.get(name), name, count, parts: [count, count + 1] });
    if (count % 500 === 0) text = JSON.stringify([...things.values()].slice(0, 50));
  }
  return text && performance.now() - began;
}

/**
 * Slows the page's processor down to that of the phone. Machines differ, and one that shares its processor with others
 * is at times half as fast as at others: so each tap finds out anew.
 */
async function becomePhone(page) {
  const times = [];
  for (let count = 0; count < 5; count++) times.push(await page.evaluate(work));
  const rate = PHONE_WORK / median(times);
  if (rate < 1) throw new Error('This machine is slower than the phone that it should be.');
  const processor = await page.context().newCDPSession(page);
  await processor.send('Emulation.setCPUThrottlingRate', { rate });
}

/** Waits in the page for the next sheet. It counts from the frame in which its upper edge has come into sight. */
function watchNextSheet() {
  const sheets = () =>
    document.querySelectorAll('[aria-label="Bottom Sheet"], [data-testid="first-glimpse"]');
  const known = new Set(sheets());
  let lifted;
  const begin = ({ timeStamp }) => {
    lifted = timeStamp;
  };
  addEventListener('pointerup', begin, { capture: true, once: true });
  window.nextSheet = new Promise((resolve) => {
    const sight = new IntersectionObserver(
      (entries) => {
        const seen = entries.find(({ intersectionRect }) => intersectionRect.height > 1);
        if (!seen) return;
        sight.disconnect();
        changes.disconnect();
        // The frame's own time: this is called later, once the app has drawn what comes next.
        resolve(seen.time - lifted);
      },
      { threshold: [0, 0.005, 0.01, 0.02, 0.05, 0.1] },
    );
    const changes = new MutationObserver(() => {
      for (const sheet of sheets()) {
        if (known.has(sheet)) continue;
        known.add(sheet);
        sight.observe(sheet);
      }
    });
    changes.observe(document, { subtree: true, childList: true });
    // A tap that opens nothing must not pass for a fast one.
    setTimeout(() => resolve(Number.POSITIVE_INFINITY), 10_000);
  });
}

/** Waits in the page for the first frame in which a tap would press what is wanted, in sight and not busy. */
function watchForButton({ selector, text = '' }) {
  let lifted;
  const begin = ({ timeStamp }) => {
    lifted = timeStamp;
  };
  addEventListener('pointerup', begin, { capture: true, once: true });
  const canBePressed = (button) => {
    if (!new RegExp(text).test(button.textContent) || button.ariaDisabled === 'true') return false;
    const { x, y, width, height } = button.getBoundingClientRect();
    return button.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  };
  window.button = new Promise((resolve) => {
    // Looks when the picture is finished: before, each look would make the page lay itself out once more.
    const look = () => requestAnimationFrame(() => scheduler.postTask(check, { priority: 'user-blocking' }));
    const check = () => {
      if (lifted && [...document.querySelectorAll(selector)].some(canBePressed))
        resolve(performance.now() - lifted);
      else look();
    };
    look();
    setTimeout(() => resolve(Number.POSITIVE_INFINITY), 20_000);
  });
}

const centerOf = ({ x, y, width, height }) => [x + width / 2, y + height / 2];

/** Measures the time until a button can be pressed. `first` is one that is pressed before, in peace. */
async function measureSlowly(page, tap, { wanted, first }) {
  // Phones draw their map beside the app, browsers in its midst.
  await page.evaluate(() => {
    window.riderApp.map.triggerRepaint = () => {};
  });
  let place = tap;
  if (first) {
    await page.touchscreen.tap(...tap);
    const button = page.locator(`${first}:not([aria-disabled="true"])`);
    await button.waitFor();
    await page.waitForTimeout(1500);
    place = centerOf(await button.boundingBox());
  }
  await becomePhone(page);
  await page.evaluate(watchForButton, wanted);
  await page.waitForTimeout(500);
  await page.touchscreen.tap(...place);
  return page.evaluate(() => window.button);
}

/** Measures one tap after a fresh start: nearly every rider taps once, and then rides. */
async function measure({ near, source, ...slow }) {
  const operator = createOperator();
  operator.control.fail({ path: '/tutorials', body: [], times: 99 });
  operator.control.setSetting('additions.insurance', { insurancePrompt: false });
  const answer = withApp(operator, web);
  let isSilent = false;
  const port = await freePort(24_600);
  const server = serve({
    port,
    async fetch(request, env) {
      const isCall = /^\/(auth|core)/.test(new URL(request.url).pathname);
      if (isSilent && isCall)
        await new Promise((resolve) => request.signal.addEventListener('abort', resolve));
      return answer(request, env);
    },
  });
  const [longitude, latitude] = near;
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    geolocation: { latitude, longitude },
    permissions: ['geolocation'],
  });
  try {
    const page = await context.newPage();
    page.on('pageerror', (error) => console.log(error.stack));
    await keepSignIn(page, operator, 'demo');
    await page.goto(`http://localhost:${port}`);
    await page.waitForFunction((id) => window.riderApp?.map?.getSource(id), source, { timeout: 60_000 });
    // What the start still draws would count as the tap's.
    await page.waitForTimeout(3000);
    await page.evaluate(
      ({ source, near }) => {
        const { map } = window.riderApp;
        const away = ({ geometry: { coordinates } }) =>
          Math.hypot(coordinates[0] - near[0], coordinates[1] - near[1]);
        const [nearest] = map.getStyle().sources[source].data.features.toSorted((a, b) => away(a) - away(b));
        map.jumpTo({ center: nearest.geometry.coordinates, zoom: 16.5 });
        return new Promise((resolve) => map.once('idle', resolve));
      },
      { source, near },
    );
    await page.waitForTimeout(1000);
    const [x, y] = centerOf(await page.getByTestId('city-map').boundingBox());
    // The pin stands above its place, so the tap is a little higher.
    const tap = [x, y - 12];
    if (slow.wanted) return await measureSlowly(page, tap, slow);
    isSilent = true;
    await page.evaluate(watchNextSheet);
    await page.touchscreen.tap(...tap);
    return await page.evaluate(() => window.nextSheet);
  } finally {
    await context.close();
    server.close();
    server.closeAllConnections();
  }
}

const median = (numbers) => [...numbers].sort((a, b) => a - b)[Math.floor((numbers.length - 1) / 2)];

let isGood = true;
async function compare(title, target, { limit = 10_000, taps = RUNS } = {}) {
  const runs = [];
  for (let count = 0; count < taps; count++) runs.push(await measure(target));
  const time = median(runs);
  console.log(`${title}: ${Math.round(time)} ms`);
  if (time <= limit) return;
  console.log(`  It must not take longer than ${limit} ms.`);
  isGood = false;
}

const vehicle = { near: cityCenter, source: 'vehicles' };
const station = { near: cityCenter, source: 'DS-Pins-ShapeSource' };
console.log(`From a tap to its sheet, median of ${RUNS} first taps, without any answer`);
await compare('A vehicle', vehicle, { limit: LIMIT });
await compare('A docking station', station, { limit: LIMIT });

console.log("With the processor of a cheap phone, without the map's own drawing");
const preview = (button) => `[data-testid="bottom-sheet-vehicle-preview-${button}-button"]`;
const endButton = { selector: '[data-testid="active-rental-end-button"]' };
await compare(
  'A vehicle, until it can be reserved',
  { ...vehicle, wanted: { selector: preview('reserve') } },
  // Slow taps differ by a quarter, so that fewer would say little about a limit.
  { limit: 600, taps: 2 * RUNS },
);
const onlyTold = { taps: Math.ceil(RUNS / 2) };
await compare(
  'A docking station, until one of its vehicles can be chosen',
  { ...station, wanted: { selector: '[role="button"]', text: '\\(\\d+\\)' } },
  onlyTold,
);
await compare(
  'Start, until the ride can be ended',
  { ...vehicle, first: preview('rent'), wanted: endButton },
  onlyTold,
);
await browser.close();
process.exit(isGood ? 0 : 1);
