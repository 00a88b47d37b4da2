import { call, delay, race, type SagaGenerator } from 'typed-redux-saga';
import { toFailure } from '#/foundation/failure';

/** Milliseconds until the rider may try again. */
const LIMIT = 30_000;

/** For whoever waits for an answer. Who gets none in time fails like everybody without a connection. */
export function* askInTime$<Reply extends object>(
  ask: () => Promise<Reply>,
  limit = LIMIT,
): SagaGenerator<Reply> {
  const { reply } = yield* race({ reply: call(ask), late: delay(limit) });
  if (!reply) throw toFailure('No answer in time');
  return reply as Reply;
}
