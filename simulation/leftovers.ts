import { workflows } from './census';
import { countTimers, pass } from './clock';
import type { Network } from './network';
import type { Phone } from './phone';

/**
 * Counts timers and workflows. The least of a few moments counts: what is asked for again and again comes and
 * goes.
 */
async function census() {
  const moments: { timers: number; running: string[] }[] = [];
  for (let turn = 0; turn < 5; turn++) {
    moments.push({ timers: countTimers(), running: workflows() });
    await pass(1700);
  }
  const count = (name: string) =>
    Math.min(...moments.map(({ running }) => running.filter((one) => one === name).length));
  const names = new Set(moments.flatMap(({ running }) => running));
  return { timers: Math.min(...moments.map(({ timers }) => timers)), names, count };
}

/** Milliseconds that answers of cached queries are kept after their last use. */
const KEPT = 60_000;

/** Seconds for which nobody touches the phone. */
const REST = 300;

/** Calls by name while nobody touches the phone: the battery pays for them. */
export async function countAtRest({ calls }: Network, wait: (seconds: number) => Promise<void>) {
  const before = calls.length;
  await wait(REST);
  const counts = new Map<string, number>();
  for (const { method, path } of calls.slice(before)) {
    const name = `${method} ${path.replace(/\d+/g, '…')}`;
    counts.set(name, (counts.get(name) ?? 0) + 1);
  }
  return counts;
}

/** Once it is calm: what runs is what runs in an app that has just been opened. */
export async function findLeftovers(
  phone: Phone,
  startAnew: () => Promise<void>,
  calm: () => Promise<void>,
  rest: () => Promise<Map<string, number>>,
) {
  await calm();
  await pass(KEPT);
  const before = await census();
  const calls = await rest();
  const rider = phone.rider();
  await startAnew();
  if (phone.rider() !== rider) return phone.wasFull() ? [] : [`a restart signs rider ${rider} out`];
  await calm();
  const after = await census();
  const usual = await rest();
  const busier = [...calls].filter(([name, count]) => count > 2 * (usual.get(name) ?? 0) + 2);
  const more = [...before.names].filter((name) => before.count(name) > after.count(name));
  const less = [...after.names].filter((name) => before.count(name) < after.count(name));
  return [
    ...more.map((name) => `a workflow is left over: ${name}`),
    ...less.map((name) => `a workflow has gone: ${name}`),
    ...busier.map(
      ([name, count]) => `in ${REST} seconds of rest ${count} calls, not ${usual.get(name) ?? 0}: ${name}`,
    ),
    ...(before.timers > after.timers ? [`timers are left over: ${before.timers}, not ${after.timers}`] : []),
  ];
}
