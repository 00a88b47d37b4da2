import { createRequire } from 'node:module';
import { serve } from '@hono/node-server';
import { chromium } from 'playwright-core';
import { register } from 'tsx/cjs/api';
import './tools/end-with-parent.mjs';
import { findBrowser } from './tools/browser.mjs';
import { mapPages } from './tools/map-pages.mjs';
import { freePort } from './tools/ports.mjs';

/**
 * How long the map takes to draw many vehicles, and how evenly it moves with them: in the app's map layer,
 * and on a page that holds nothing but the map engine. Both in turn, in the same browser.
 */
const RUNS = Number(process.env.BENCH_RUNS ?? 5);
const FLEETS = [5000, 20_000];

register();
const city = createRequire(import.meta.url)('../sandbox/city');

const browserPath = await findBrowser();
if (!browserPath) {
  console.log('No browser found for the map measurement. Name one in the variable CHROMIUM.');
  process.exit(1);
}

const port = await freePort(24_400);
const address = `http://localhost:${port}`;
const pages = await mapPages({ style: `${address}/map/styles/v1/fernwick/light`, center: city.cityCenter });
const routes = city.cityRoutes();
Object.keys(pages).forEach((name, i) => {
  routes.get(`/page/${i}`, (c) => c.html(pages[name]));
});
const server = serve({ fetch: routes.fetch, port });

const fleet = (count) => ({
  type: 'FeatureCollection',
  features: city.parkVehicles(count).map(({ position }, id) => ({
    type: 'Feature',
    properties: { id, color: id % 3 ? '#2FB573' : '#D64545' },
    geometry: position,
  })),
});

const browser = await chromium.launch({
  executablePath: browserPath,
  args: ['--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--ignore-gpu-blocklist'],
});

async function measure(path, vehicles) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  try {
    await page.goto(address + path);
    // The map itself is complete before the vehicles come.
    await page.waitForFunction(() => window.show);
    await page.evaluate(
      () =>
        new Promise((resolve) => {
          const quiet = () => setTimeout(resolve, 700);
          let timer = quiet();
          window.onIdle = () => {
            clearTimeout(timer);
            timer = quiet();
          };
          setTimeout(resolve, 8000);
        }),
    );
    const draw = await page.evaluate((data) => window.show(data), vehicles);
    const town = await page.evaluate(() => window.panTown());
    const street = await page.evaluate(() => window.panStreet());
    return { draw, town, street };
  } finally {
    await page.close();
  }
}

const share = (numbers, part) => [...numbers].sort((a, b) => a - b)[Math.floor((numbers.length - 1) * part)];
const column = (text) => text.padStart(16);
const ms = (value) => `${Math.round(value)} ms`;
const frames = (times) => column(`${ms(share(times, 0.5))} / ${ms(share(times, 0.95))}`);

console.log(`Map, ${RUNS} runs at 390 x 844, drawn without a graphics card. Frames: median / slowest in 20`);
console.log(' '.repeat(33) + column('until drawn') + column('panning: town') + column('street'));
for (const count of FLEETS) {
  const vehicles = fleet(count);
  const results = Object.keys(pages).map(() => []);
  for (let run = 0; run < RUNS; run++)
    for (let i = 0; i < results.length; i++) results[i].push(await measure(`/page/${i}`, vehicles));
  Object.keys(pages).forEach((name, i) => {
    const label = `${count.toLocaleString('en')} vehicles, ${name}`;
    const draws = results[i].map(({ draw }) => draw);
    const [town, street] = ['town', 'street'].map((view) => frames(results[i].flatMap((one) => one[view])));
    console.log(label.padEnd(33) + column(ms(share(draws, 0.5))) + town + street);
  });
}
await browser.close();
server.close();
process.exit(0);
