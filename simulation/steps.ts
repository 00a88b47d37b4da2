import type { LockTrouble } from '../src/platform/browser/handles';
import type { Wish } from './buttons';
import type { operators, otherPhone } from './elsewhere';
import type { Fate, Weather } from './network';
import type { losses } from './phone';

/** One step of a story. Its seconds pass during the step, or until the next one. */
export type Step =
  /**
   * `fate` is that of the call that changes something. Impatient riders tap twice. `again`: who isn't sure that it has
   * worked presses the same once more after so many seconds.
   */
  | { do: 'press'; wish: Wish; pick: number; taps: number; fate: Fate; seconds: number; again?: number }
  | { do: 'wait'; seconds: number }
  /** The weather begins now and goes on during the next steps. */
  | ({ do: 'weather' } & Weather)
  | { do: 'look elsewhere'; seconds: number }
  | { do: 'app ends'; seconds: number; loses?: keyof typeof losses }
  /** The phone sleeps in the middle of whatever it was doing. */
  | { do: 'phone sleeps'; seconds: number }
  /** While the phone is full, nothing new can be written. */
  | { do: 'phone is full'; isOn: boolean }
  | { do: 'fly'; to: string }
  | { do: 'phone changes hands'; pick: number }
  | { do: 'other phone'; does: keyof typeof otherPhone; pick: number }
  | { do: 'operator'; does: keyof typeof operators; pick: number }
  | { do: 'banks refuse'; isOn: boolean }
  /** Banks confirm payments that were made on their own pages. */
  | { do: 'banks confirm'; isOn: boolean; seconds: number }
  /** The trouble holds for all locks that the phone speaks to. */
  | { do: 'locks'; trouble: LockTrouble | null }
  | { do: 'tokens last'; seconds: number }
  /** The phone's clock is ahead, or behind. */
  | { do: 'phone clock is off'; seconds: number };

/** A story is its steps and a number, which decides over all chance in it. */
export interface Story {
  number: number;
  steps: Step[];
}
