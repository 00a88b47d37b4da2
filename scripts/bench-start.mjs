import { serve } from '@hono/node-server';
import { browser, cityCenter, createOperator, keepSignIn, web, withApp } from './tools/bench-stage.mjs';
import { freePort } from './tools/ports.mjs';

/**
 * Measures how long the app takes from its first request to the map when each answer takes a tenth of a second,
 * beside the time that the answers alone take which have to be waited for one after the other.
 */
const RUNS = Number(process.env.BENCH_RUNS ?? 5);
const ANSWER_TIME = 100;
const LIMIT = 1.3;

/**
 * The calls of which each can only go out when the one before is answered. What goes out beside one of them costs
 * no time.
 */
const forEverybody = {
  'GET /directory/v1/tenants/user-api/tenants': 'names the services of the operator',
  'GET /auth': 'both must be there, or the ones of the last start serve',
  'GET /core': 'the second of them',
  'GET /settings': 'decides whether this version may go on, and what else is needed',
  'GET /branches': 'with texts, categories and tutorials; the texts come before any screen',
  'GET /physical-stations': 'only where the settings ask for them',
  'GET /branches/resolve': 'names the branch that is nearest',
  'GET /termsandconditions?branchId': 'of that branch',
  'GET /vehicles/categories?branchId': 'of that branch, once it is known with its terms',
};
const forRiders = {
  ...forEverybody,
  'GET /customers': 'with rides, promotions and the settings of this rider',
  'GET /balances?branchId': 'belongs to the rider who has just come',
};
/** Calls that are sent again because the answer can have changed: for the nearest branch, and for this rider. */
const sentTwice = ['GET /vehicles/categories', 'GET /settings'];

/** A call in short, such as "GET /vehicles/categories?branchId". */
const nameOf = ({ method, url }) => {
  const { pathname, searchParams } = new URL(url);
  const path = pathname.replace(/^\/core\/[^/]+\/front/, '').replace(/^\/core\/.*/, '/core');
  return `${method} ${path}${searchParams.has('branchId') ? '?branchId' : ''}`;
};
const now = () => performance.timeOrigin + performance.now();

/** Milliseconds that each answer takes on the second start, whose map must not wait for any. */
const SLOW_ANSWER_TIME = 1000;

async function measure(rider, isSecond = false) {
  const operator = createOperator();
  const answer = withApp(operator, web);
  const calls = [];
  let answerTime = ANSWER_TIME;
  const port = await freePort(24_500);
  const server = serve({
    port,
    async fetch(request, env) {
      if (!/^\/(directory|auth|core)/.test(new URL(request.url).pathname)) return answer(request, env);
      const call = { name: nameOf(request), at: now() };
      calls.push(call);
      const [result] = await Promise.all([
        answer(request, env),
        new Promise((resolve) => setTimeout(resolve, answerTime)),
      ]);
      call.time = now() - call.at;
      return result;
    },
  });
  const [longitude, latitude] = cityCenter;
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    geolocation: { latitude, longitude },
    permissions: ['geolocation'],
  });
  try {
    const page = await context.newPage();
    page.on('pageerror', (error) => console.log(error.stack));
    if (rider) await keepSignIn(page, operator, rider);
    await page.addInitScript(() => {
      new MutationObserver((_, observer) => {
        if (!document.querySelector('[data-testid="city-map"]')) return;
        window.mapShown = performance.timeOrigin + performance.now();
        observer.disconnect();
      }).observe(document, { subtree: true, childList: true });
    });
    await page.goto(`http://localhost:${port}`);
    const untilShown = async () => (await page.waitForFunction(() => window.mapShown)).jsonValue();
    const shown = await untilShown();
    if (isSecond) {
      // The phone must hold the rider before the app may open without asking.
      await page.waitForFunction(() => {
        const stored = localStorage.getItem('rider:persist:root') ?? '';
        return /isDefaultSettings\W+false/.test(stored) && /isAuthorized\W+true/.test(stored);
      });
      // What the first start still waits for would count as an answer of the second.
      await page.waitForTimeout(2000);
      answerTime = SLOW_ANSWER_TIME;
      calls.length = 0;
      await page.reload();
      const secondShown = await untilShown();
      const time = secondShown - (await page.evaluate(() => performance.timeOrigin));
      const answered = calls.filter(
        ({ name, at, time }) => name.startsWith('GET') && at + time < secondShown,
      ).length;
      return { time, answered };
    }
    // Some answers may still be under way.
    await page.waitForTimeout(1000);
    // The calls are copied: when its page closes, the app tells the operator that the rider has left.
    return { time: shown - calls[0].at, calls: [...calls], shown };
  } finally {
    await context.close();
    server.close();
  }
}

const ms = (value) => `${Math.round(value)} ms`;
let isGood = true;
const complain = (text) => {
  console.log(`  ${text}`);
  isGood = false;
};

console.log(`Start, the fastest of ${RUNS} runs, every call answered after ${ANSWER_TIME} ms`);
for (const [title, chain, rider] of [
  ['A visitor', forEverybody],
  ['A rider who signed in earlier', forRiders, 'demo'],
]) {
  const runs = [];
  for (let count = 0; count < RUNS; count++) runs.push(await measure(rider));
  const { time, calls, shown } = runs.sort((one, other) => one.time - other.time)[0];
  const names = calls.map(({ name }) => name);
  const inChain = Object.keys(chain).map((name) => calls.find((call) => call.name === name));
  const answers = inChain.reduce((sum, call) => sum + (call?.time ?? 0), 0);
  const ratio = time / answers;
  console.log(
    `${title}: ${ms(time)} until the map shows, ${ms(answers)} for ${inChain.length} answers in a row, ratio ${ratio.toFixed(2)}`,
  );
  if (ratio > LIMIT) complain(`The ratio must not exceed ${LIMIT}.`);
  const missing = Object.keys(chain).filter((name) => !names.includes(name));
  if (missing.length) complain(`No longer sent: ${missing.join(', ')}`);
  // Calls after the first map don't count: from then on it keeps itself up to date, and begins with a look at
  // everything.
  const before = calls.filter(({ at }) => at < shown).map(({ name }) => name);
  const doubled = before.filter((name, at) => before.indexOf(name) !== at && !sentTwice.includes(name));
  if (doubled.length) complain(`Sent twice: ${doubled.join(', ')}`);
}
const seconds = [];
for (let count = 0; count < RUNS; count++) seconds.push(await measure('riding', true));
const fastest = Math.min(...seconds.map(({ time }) => time));
console.log(
  `Second start of a rider with a ride: ${ms(fastest)} from the empty page to the map, every call answered after ${SLOW_ANSWER_TIME} ms`,
);
if (seconds.some(({ answered }) => answered)) complain('The map waited for answers.');
await browser.close();
process.exit(isGood ? 0 : 1);
