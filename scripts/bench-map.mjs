import { serve } from '@hono/node-server';
import { bareMap } from './tools/bare-map.mjs';
import { browser, cityCenter, createOperator, keepSignIn, web, withApp } from './tools/bench-stage.mjs';
import { countDrawings } from './tools/count-drawings.mjs';
import { freePort } from './tools/ports.mjs';

/**
 * Measures what the app's map costs to draw a great many vehicles and to move with them, beside a page that holds
 * nothing but the map engine; and what two minutes without news draw anew. The limit holds for the processor's
 * work, which is the same on a busy machine; the clock is only told.
 */
const RUNS = Number(process.env.BENCH_RUNS ?? 5);
const TURNS = 3;
const VEHICLES = 20_000;
const LIMIT = 1.2;

const [longitude, latitude] = cityCenter;

const inspector = await browser.newBrowserCDPSession();
/** Milliseconds that all of the browser's processes have worked so far. */
async function workDone() {
  const { processInfo } = await inspector.send('SystemInfo.getProcessInfo');
  return 1000 * processInfo.reduce((sum, { cpuTime }) => sum + cpuTime, 0);
}

async function openPage(operator, pages = {}) {
  const app = withApp(operator, web);
  const port = await freePort(24_400);
  const address = `http://localhost:${port}`;
  const server = serve({
    port,
    async fetch(request, env) {
      const { pathname } = new URL(request.url);
      if (pathname === '/work') return new Response(String(await workDone()));
      const page = pages[pathname];
      return page
        ? new Response(await page(address), { headers: { 'content-type': 'text/html' } })
        : app(request, env);
    },
  });
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    geolocation: { latitude, longitude },
    permissions: ['geolocation'],
  });
  const page = await context.newPage();
  const close = async () => {
    await context.close();
    server.close();
  };
  return { page, address, close };
}

/**
 * Measures in both pages the time from handing over the vehicles until the map rests, and the frames of a moving
 * map, each as milliseconds of the clock and of work.
 */
function measureMap(center) {
  const map = window.map ?? window.riderApp.map;
  const rest = () => new Promise((resolve) => map.once('idle', resolve));
  // The page waits for the answer, so that no work is missed.
  const workDone = () => {
    const request = new XMLHttpRequest();
    request.open('GET', '/work', false);
    request.send();
    return Number(request.responseText);
  };
  const startWatch = () => {
    const work = workDone();
    const began = performance.now();
    return () => ({ clock: performance.now() - began, work: workDone() - work });
  };
  window.untilDrawn = () =>
    new Promise((resolve) => {
      const begin = async ({ sourceId, dataType }) => {
        if (sourceId !== 'vehicles' || dataType !== 'source') return;
        map.off('dataloading', begin);
        const stop = startWatch();
        await new Promise(requestAnimationFrame);
        await rest();
        resolve(stop());
      };
      map.on('dataloading', begin);
    });
  window.pan = async (zoom) => {
    const reach = 0.01 / 2 ** (zoom - 12.4);
    map.jumpTo({ center, zoom });
    await rest();
    const FRAMES = 30;
    const stop = startWatch();
    for (let i = 0; i < FRAMES; i++) {
      map.jumpTo({
        center: [center[0] + reach * Math.sin(i / 9), center[1] + reach * Math.sin(i / 6)],
        zoom,
      });
      await new Promise(requestAnimationFrame);
    }
    const { clock, work } = stop();
    return { clock: clock / FRAMES, work: work / FRAMES };
  };
  /** Shows the whole town, with all its vehicles. */
  window.goToTown = async () => {
    map.jumpTo({ center, zoom: 11 });
    await rest();
  };
}

/** Hands over the vehicles, and measures until they are drawn. */
async function draw(page, handOver) {
  await page.evaluate(measureMap, cityCenter);
  await page.evaluate(() => window.goToTown());
  await page.waitForTimeout(1500);
  const drawn = page.evaluate(() => window.untilDrawn());
  await handOver();
  return drawn;
}

/** What the app's map draws, and how, so that the bare page draws the same. */
let drawing;

/** Runs in the app's page. */
function readDrawing() {
  const { map } = window.riderApp;
  const style = map.getStyle();
  const vehicles = style.sources.vehicles.data;
  style.sources.vehicles.data = { type: 'FeatureCollection', features: [] };
  const pictures = map.listImages().map((id) => {
    const { data, pixelRatio, sdf, stretchX, stretchY, content } = map.getImage(id);
    const bytes = btoa(Array.from(data.data, (byte) => String.fromCharCode(byte)).join(''));
    const look = { pixelRatio, sdf, stretchX, stretchY, content };
    return { id, width: data.width, height: data.height, bytes, look };
  });
  return { style, pictures, vehicles };
}

async function openApp() {
  const { page, address, close } = await openPage(createOperator({ vehicles: VEHICLES }));
  let letThrough;
  const quiet = new Promise((resolve) => {
    letThrough = resolve;
  });
  let isDrawn = false;
  // The map itself is complete before the vehicles come, and keeps them while it moves.
  await page.route(/\/vehicles\?/, async (route) => {
    if (isDrawn) return;
    await quiet;
    await route.continue().catch(() => {});
  });
  await page.goto(address);
  await page.waitForFunction(() => window.riderApp?.map, null, { timeout: 60_000 });
  await page.waitForTimeout(3000);
  const drawn = await draw(page, letThrough);
  isDrawn = true;
  drawing ??= { ...(await page.evaluate(readDrawing)), address };
  return { page, close, drawn };
}

async function openBare() {
  const { page, address, close } = await openPage(createOperator({ vehicles: 1 }), { '/bare': bareMap });
  await page.goto(`${address}/bare`);
  const { vehicles, pictures } = drawing;
  // The operator of the app's page may have had another address.
  const style = JSON.parse(JSON.stringify(drawing.style).replaceAll(drawing.address, address));
  await page.evaluate((drawn) => window.prepare(drawn), { style, pictures });
  const drawn = await draw(page, () => page.evaluate((all) => void window.show(all), vehicles));
  return { page, close, drawn };
}

const median = (numbers) => [...numbers].sort((a, b) => a - b)[Math.floor((numbers.length - 1) / 2)];

/** Milliseconds of work and of the clock for each part, of the app's page and of the bare one. */
const results = { draw: [], town: [], street: [] };
for (let run = 0; run < RUNS; run++) {
  const [app, bare] = [await openApp(), await openBare()];
  results.draw.push([app.drawn, bare.drawn]);
  // In turn, so that a machine that becomes slower meanwhile does so for both.
  for (let turn = 0; turn < TURNS; turn++) {
    for (const [part, zoom] of [
      ['town', 12.4],
      ['street', 15.3],
    ]) {
      const pan = ({ page }) => page.evaluate((zoom) => window.pan(zoom), zoom);
      results[part].push([await pan(app), await pan(bare)]);
    }
  }
  await app.close();
  await bare.close();
}
let isGood = true;
console.log(
  `Map with ${drawing.vehicles.features.length.toLocaleString('en')} vehicles, median of ${RUNS} runs, drawn without a graphics card`,
);
for (const [title, part] of [
  ['until drawn', 'draw'],
  ['a frame over the town', 'town'],
  ['a frame in the street', 'street'],
]) {
  const compare = (measure) => {
    const [app, bare] = [0, 1].map((page) => median(results[part].map((pair) => pair[page][measure])));
    const ratio = median(results[part].map(([app, bare]) => app[measure] / bare[measure]));
    const text = `${Math.round(app)} ms, bare ${Math.round(bare)} ms, ratio ${ratio.toFixed(2)}`;
    return { ratio, text };
  };
  const { ratio, text } = compare('work');
  console.log(`${title}: work ${text}; by the clock ${compare('clock').text}`);
  if (ratio > LIMIT) {
    console.log(`  The ratio must not exceed ${LIMIT}.`);
    isGood = false;
  }
}

/** Two minutes go by in a few seconds, and the operator answers every poll with what is known. */
async function countRedraws() {
  const operator = createOperator();
  const { page, address, close } = await openPage(operator);
  await page.addInitScript(countDrawings);
  await page.clock.install();
  await keepSignIn(page, operator, 'demo');
  await page.goto(address);
  const pass = async (seconds) => {
    for (let half = 0; half < 2 * seconds; half++) {
      await page.clock.runFor(500);
      await page.waitForTimeout(40);
    }
  };
  await pass(60);
  await page.evaluate(() => {
    window.drawn = {};
  });
  const before = operator.control.received().length;
  await pass(120);
  const drawn = await page.evaluate(() => window.drawn);
  const calls = operator.control.received().length - before;
  await close();
  return { drawn, calls };
}

const { drawn, calls } = await countRedraws();
const count = Object.values(drawn).reduce((sum, times) => sum + times, 0);
console.log(`Two minutes with ${calls} calls and no news: ${count} components drawn again`);
if (count || !calls) {
  console.log(`  ${JSON.stringify(drawn)}`);
  isGood = false;
}
await browser.close();
process.exit(isGood ? 0 : 1);
