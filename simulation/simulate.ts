import { fork } from 'node:child_process';
import { createHash } from 'node:crypto';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import type { Failure, Outcome, Task } from './batch';
import { type Bundle, bundleApp } from './bundle';
import type { Story } from './steps';
import { storyOf } from './story';

/**
 * Plays stories from a number on: a number of them, or for a number of minutes. The shortest way to each kind of
 * problem is told at the end. `--replay` tells one again.
 */
const { values } = parseArgs({
  options: {
    minutes: { type: 'string' },
    stories: { type: 'string' },
    from: { type: 'string' },
    replay: { type: 'string' },
    cores: { type: 'string', default: '2' },
  },
});
// The stories are told of Fernwick's riders, whichever operator's app is built in this terminal.
delete process.env.TENANT_FOLDER;

const started = performance.now();
const minutesSince = () => (performance.now() - started) / 60_000;

/** Stories that one process plays. */
const BATCH = 15;

const perform = (task: Task) =>
  new Promise<Outcome>((resolve, reject) => {
    const child = fork(join(__dirname, 'batch.ts'));
    child.once('message', (outcome) => resolve(outcome as Outcome));
    child.once('exit', (code, signal) => {
      const what = task.do === 'play' ? `Stories ${task.numbers[0]} to ${task.numbers.at(-1)}` : 'A story';
      reject(new Error(`${what} ended the process (${signal ?? code})`));
    });
    child.send(task);
  });

/** The kind of a problem: those that differ only in their numbers are one. */
const kindOf = ({ problems }: Failure) => problems[0]?.replace(/\d+/g, '…') ?? '';

async function playAll(bundle: Bundle) {
  // This is the real date: in a story, it is the story's own and the same each time.
  const first = Number(values.from ?? Math.floor(performance.timeOrigin) % 1e9);
  const most = values.stories ? Number(values.stories) : Number.POSITIVE_INFINITY;
  const minutes = values.stories ? Number.POSITIVE_INFINITY : Number(values.minutes ?? 1);
  const outcomes: Outcome[] = [];
  let begun = 0;
  async function work() {
    while (begun < most && minutesSince() < minutes) {
      const from = begun;
      begun = Math.min(begun + BATCH, most);
      const numbers = Array.from({ length: begun - from }, (_, place) => first + from + place);
      const outcome = await perform({ do: 'play', bundle, numbers });
      for (const { number, problems } of outcome.failures) {
        console.log(`Story ${number} goes wrong:\n${problems.join('\n')}\n`);
      }
      outcomes[from / BATCH] = outcome;
    }
  }
  await Promise.all(Array.from({ length: Number(values.cores) }, work));
  return { first, outcomes };
}

async function tell(task: { do: 'shorten' | 'tell'; story: Story }, bundle: Bundle) {
  const { story, lines, failures } = await perform({ ...task, bundle });
  const problems = failures.flatMap((failure) => failure.problems);
  console.log(`${lines.join('\n')}\n\n${problems.join('\n') || 'All is well.'}`);
  if (problems.length) console.log(`\nAgain with: npm run simulate -- --replay '${JSON.stringify(story)}'\n`);
}

async function main() {
  const bundle = await bundleApp();
  if (values.replay) return tell({ do: 'tell', story: JSON.parse(values.replay) }, bundle);
  const { first, outcomes } = await playAll(bundle);

  const sum = (name: keyof Outcome['totals']) =>
    outcomes.reduce((total, { totals }) => total + totals[name], 0);
  const prints = createHash('sha1');
  for (const { print } of outcomes) prints.update(print);
  const days = (sum('milliseconds') / 86_400_000).toFixed(1);
  const failures = outcomes.flatMap((outcome) => outcome.failures);
  console.log(
    `${sum('stories')} stories from number ${first} on, ${days} days with ${sum('presses')} presses and ${sum('calls')} calls: ${failures.length ? `${failures.length} go wrong` : 'all is well'}. The same stories give ${prints.digest('hex').slice(0, 12)} again.\n`,
  );
  const kinds = new Map(failures.map((failure) => [kindOf(failure), failure]));
  for (const { number } of kinds.values()) {
    console.log(`The shortest way to the failure of story ${number}:\n`);
    await tell({ do: 'shorten', story: storyOf(number) }, bundle);
  }
  process.exitCode = failures.length ? 1 : 0;
}
void main();
