import { all, call, delay, join, race, spawn, take } from 'typed-redux-saga';
import { logoutUser } from '#/foundation/actions/auth';
import { captureException } from '#/foundation/crash-reports';
import { now } from '#/foundation/dates/clock';
import { markIncomplete } from './completeness';

type Step = () => Generator;

/**
 * Runs steps of the start within a time that all calls of the returned function share. Somebody in the rain
 * waits behind the splash screen, so nothing may hold it for ever: when all steps are done or the time is
 * used up, the start goes on. A late step still brings its answer, unless the rider has signed out by then;
 * one that fails is reported and holds up nobody.
 */
export function waitAtMost(milliseconds: number) {
  const end = now() + milliseconds;
  return function* (steps: Record<string, Step>) {
    const tasks = yield* all(Object.entries(steps).map(([name, step$]) => spawn(isolated$, name, step$)));
    const { late } = yield* race({ done: join(tasks), late: delay(Math.max(0, end - now())) });
    if (late) markIncomplete();
  };
}

function* isolated$(name: string, step$: Step) {
  try {
    yield* race({ done: call(step$), logout: take(logoutUser) });
  } catch (error) {
    captureException(error, `start-up: ${name}`, {
      title: 'StartUpStepError',
      fingerprint: ['start-up', name],
    });
  }
}
