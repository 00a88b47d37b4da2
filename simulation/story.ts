import * as fc from 'fast-check';
import type { LockTrouble } from '../src/platform/browser/handles';
import { subjects, type Wish, wishes } from './buttons';
import { operators, otherPhone } from './elsewhere';
import { type Fate, fates } from './network';
import { losses } from './phone';
import { remembered } from './remembered';
import type { Step, Story } from './steps';

const zones = ['Europe/Vienna', 'Pacific/Auckland', 'America/Los_Angeles', 'Asia/Kolkata'];
const lockTroubles: LockTrouble[] = ['away', 'slow', 'jammed', 'silent', 'breaks off'];
const { boolean, constant, constantFrom, nat, record, integer } = fc;
/** One of the things in a table, by its name. */
const oneOf = <Table extends object>(table: Table) =>
  constantFrom(...(Object.keys(table) as (keyof Table)[]));
const names = Object.keys(fates) as Fate[];
const troubles = names.filter((name) => name !== 'fine');
const upTo = (most: number) => integer({ min: 1, max: most });
/** What works when the app has given up does most harm, so there is much of it. */
const fate = fc.oneof(
  { weight: 2, arbitrary: constant<Fate>('fine') },
  constant<Fate>('late'),
  constantFrom(...troubles),
);

const step = (weight: number, arbitrary: fc.Arbitrary<Step>) => ({ weight, arbitrary });
/** The wishes of a story, most of them about one or two subjects: who wants many things at once gets nowhere. */
const stepsAbout = (wanted: Wish[]) =>
  fc.array(
    fc.oneof(
      step(
        24,
        record({
          do: constant('press'),
          wish: fc.oneof({ weight: 4, arbitrary: constantFrom(...wanted) }, constantFrom(...wishes)),
          pick: nat(20),
          taps: constantFrom(1, 1, 1, 1, 2),
          fate,
          seconds: constantFrom(1, 0, 5, 40),
          again: constantFrom(0, 5, 30, 60, 90),
        }),
      ),
      step(
        3,
        record({
          do: constant('weather'),
          // "run out" isn't among them: nobody's sign-in runs out at each call.
          fate: constantFrom(...troubles.filter((name) => name !== 'run out')),
          share: constantFrom(1, 0.3),
          seconds: upTo(120),
        }),
      ),
      step(2, record({ do: constant('phone changes hands'), pick: nat(20) })),
      step(1, record({ do: constant('wait'), seconds: upTo(120) })),
      step(1, record({ do: constant('look elsewhere'), seconds: upTo(3600) })),
      step(1, record({ do: constant('app ends'), seconds: upTo(3600) })),
      step(1, record({ do: constant('app ends'), seconds: upTo(60), loses: oneOf(losses) })),
      step(2, record({ do: constant('phone sleeps'), seconds: constantFrom(60, 3600, 2 * 86_400) })),
      step(1, record({ do: constant('phone is full'), isOn: boolean() })),
      step(1, record({ do: constant('fly'), to: constantFrom(...zones) })),
      step(4, record({ do: constant('other phone'), does: oneOf(otherPhone), pick: nat(20) })),
      step(5, record({ do: constant('operator'), does: oneOf(operators), pick: nat(20) })),
      step(1, record({ do: constant('banks refuse'), isOn: boolean() })),
      step(2, record({ do: constant('banks confirm'), isOn: boolean(), seconds: constantFrom(5, 90, 900) })),
      step(1, record({ do: constant('locks'), trouble: constantFrom(null, ...lockTroubles) })),
      step(1, record({ do: constant('tokens last'), seconds: constantFrom(60, 300) })),
      step(
        1,
        record({ do: constant('phone clock is off'), seconds: constantFrom(0, -600, 600, -86_400, 86_400) }),
      ),
    ),
    { minLength: 20, maxLength: 50, size: 'max' },
  );
const steps = fc
  .subarray(subjects, { minLength: 1, maxLength: 2 })
  .chain((wanted) => fc.array(constantFrom(...wanted.flat()), { minLength: 3, maxLength: 6 }))
  .chain(stepsAbout);

export const storyOf = (number: number): Story => ({
  number,
  steps: remembered[number - 1] ?? [
    { do: 'phone changes hands', pick: number },
    ...(fc.sample(fc.noBias(steps), { numRuns: 1, seed: number })[0] ?? []),
  ],
});

/**
 * Shortens a story to what its failure needs. It leaves out first halves, in the end single steps, and then bad
 * luck.
 */
export async function shorten(story: Story, fails: (story: Story) => Promise<boolean>): Promise<Story> {
  let { steps: short } = story;
  const attempt = async (next: Step[]) => {
    if (!(await fails({ ...story, steps: next }))) return false;
    short = next;
    return true;
  };
  for (let size = Math.ceil(short.length / 2); size >= 1; size = size === 1 ? 0 : Math.ceil(size / 2)) {
    for (let at = short.length - size; at > -size; at -= size) {
      await attempt(short.filter((_, place) => place < at || place >= at + size));
    }
  }
  for (const [at, one] of short.entries()) {
    if (one.do !== 'press') continue;
    const simpler = { ...one, fate: 'fine' as const, taps: 1 };
    for (const next of [simpler, { ...one, fate: simpler.fate }, { ...one, taps: 1 }]) {
      if (JSON.stringify(next) === JSON.stringify(one)) continue;
      if (await attempt(short.map((step, place) => (place === at ? next : step)))) break;
    }
  }
  return { ...story, steps: short };
}
