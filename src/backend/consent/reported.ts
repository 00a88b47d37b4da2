import { call } from 'typed-redux-saga';
import { captureException } from '#/foundation/crash-reports';

/**
 * Wraps a workflow of analytics or consent: its failure is reported and ends it alone, and never holds up the
 * rider.
 */
export const reported = (
  name: string,
  { title, group }: { title: string; group: string },
  workflow$: () => Generator,
) =>
  function* () {
    try {
      yield* call(workflow$);
    } catch (error) {
      captureException(error, `[${name}]`, { title, fingerprint: [group, '{{ default }}'] });
    }
  };
