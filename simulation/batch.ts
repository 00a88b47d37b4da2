import { PhoneDate } from './clock';
import './luck';
import { createHash } from 'node:crypto';
import { type Bundle, loadApp } from './bundle';
import { play, totals } from './play';
import type { Story } from './steps';
import { shorten, storyOf } from './story';

/** The work of one process, which ends with it. */
export type Task = { bundle: Bundle } & (
  | { do: 'play'; numbers: number[] }
  /** Plays a story again. "shorten" also looks for the shortest way to its problem. */
  | { do: 'shorten' | 'tell'; story: Story }
);
export interface Failure {
  number: number;
  problems: string[];
}
export interface Outcome {
  failures: Failure[];
  /** The story, told line by line. */
  lines: string[];
  story: Story | null;
  totals: typeof totals;
  /** A hash of all calls. */
  print: string;
}

async function perform(task: Task): Promise<Outcome> {
  const newPhone = loadApp(task.bundle, PhoneDate);
  const outcome: Outcome = { failures: [], lines: [], story: null, totals, print: '' };
  if (task.do === 'play') {
    const calls = createHash('sha1');
    for (const number of task.numbers) {
      const { problems, trace } = await play(storyOf(number), newPhone);
      calls.update(trace.join('\n'));
      if (problems.length) outcome.failures.push({ number, problems });
    }
    return { ...outcome, print: calls.digest('hex') };
  }
  // The problems without their numbers, to compare: on its way to the shortest story, one failure easily turns
  // into another.
  const kinds = async (next: Story) =>
    (await play(next, newPhone)).problems.map((problem) => problem.replace(/\d+/g, '…'));
  const [kind = ''] = task.do === 'shorten' ? await kinds(task.story) : [];
  const fails = async (next: Story) => (await kinds(next)).includes(kind);
  const story = task.do === 'shorten' ? await shorten(task.story, fails) : task.story;
  const { problems } = await play(story, newPhone, (line) => outcome.lines.push(line));
  return { ...outcome, story, failures: problems.length ? [{ number: story.number, problems }] : [] };
}

Object.assign(console, { warn: () => {}, debug: () => {} });
process.once('disconnect', () => process.exit());
process.once('message', async (task: Task) => {
  const outcome = await perform(task);
  process.send?.(outcome, () => process.disconnect());
});
