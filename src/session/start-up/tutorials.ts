/*
 * Fetches the tutorials and hands a filled list on with the success action; an empty list
 * dispatches nothing, and an answer that isn't a list is reported and marks the start as
 * incomplete, without throwing.
 */
import { call, put } from 'typed-redux-saga';
import { getTutorialsApi } from '#/backend/endpoints';
import { getTutorialsFail, getTutorialsSuccess } from '#/foundation/actions/auth';
import { captureException } from '#/foundation/crash-reports';
import { failingWith } from '#/foundation/workflow';
import { markIncomplete } from './completeness';

export const getTutorials$ = failingWith(getTutorialsFail, function* () {
  const { data } = yield* call(getTutorialsApi);
  if (!Array.isArray(data)) {
    captureException(new Error('getTutorials: non-array payload'), JSON.stringify(data), {
      title: 'TutorialsPayloadError',
      fingerprint: ['tutorials-payload'],
    });
    markIncomplete();
  } else if (data.length) {
    yield* put(getTutorialsSuccess(data));
  }
});
