import './clock';
import './luck';
import { createHash } from 'node:crypto';
import { parseArgs } from 'node:util';
import { bundleApp } from './bundle';
import { play, totals } from './play';
import { type Story, shorten, storyOf } from './story';

/**
 * Plays stories from a number on: so many of them, or for so many minutes. The first that fails is made short,
 * told and ends the run. `--replay` tells one again.
 */
const { values } = parseArgs({
  options: {
    minutes: { type: 'string' },
    stories: { type: 'string' },
    from: { type: 'string' },
    replay: { type: 'string' },
  },
});
const started = performance.now();
const minutesSince = () => (performance.now() - started) / 60_000;

async function main() {
  Object.assign(console, { warn: () => {}, debug: () => {} });
  const startApp = await bundleApp();
  const tell = async (story: Story) => {
    const { problems } = await play(story, startApp, console.log);
    console.log(`\n${problems.join('\n') || 'All is well.'}`);
  };
  if (values.replay) return tell(JSON.parse(values.replay));

  const first = Number(values.from ?? Date.now() % 1e9);
  const most = values.stories ? Number(values.stories) : Number.POSITIVE_INFINITY;
  const minutes = values.stories ? Number.POSITIVE_INFINITY : Number(values.minutes ?? 1);
  const calls = createHash('sha1');
  for (let number = first; number < first + most && minutesSince() < minutes; number++) {
    const story = storyOf(number);
    const { problems, trace } = await play(story, startApp);
    calls.update(trace.join('\n'));
    if (!problems.length) continue;
    console.log(`Story ${number} goes wrong:\n${problems.join('\n')}\n\nThe shortest way there:\n`);
    const short = await shorten(story, async (next) => (await play(next, startApp)).problems.length > 0);
    await tell(short);
    console.log(`\nAgain with: npm run simulate -- --replay '${JSON.stringify(short)}'`);
    process.exitCode = 1;
    return;
  }
  const days = (totals.milliseconds / 86_400_000).toFixed(1);
  console.log(
    `${totals.stories} stories from number ${first} on, ${days} days with ${totals.presses} presses and ${totals.calls} calls: all is well. The same stories give ${calls.digest('hex').slice(0, 12)} again.`,
  );
}
void main();
