import { call, put } from 'typed-redux-saga';
import { requestDeletionApi } from '#/backend/endpoints';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { failingWith } from '#/foundation/workflow';
import { requestDeletionFail, requestDeletionSuccess } from './actions';

export const requestDeletion$ = failingWith(requestDeletionFail, function* () {
  yield* call(requestDeletionApi);
  analytics.track(AnalyticsEvent.AccountClosureRequested, { source: 'profile' });
  yield* put(requestDeletionSuccess());
});
