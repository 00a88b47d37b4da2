import { call } from 'typed-redux-saga';
import { captureException } from '#/foundation/crash-reports';

/** What is measured must never hold up the rider: a failure of such a workflow is reported and ends it alone. */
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
