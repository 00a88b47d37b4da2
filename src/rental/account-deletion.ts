import { call, put } from 'typed-redux-saga';
import { sendChange } from '#/backend/changes';
import { requestDeletionApi } from '#/backend/endpoints';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { guided } from '#/foundation/workflow/guide';
import { requestDeletionFail, requestDeletionSuccess, setDeleteAccountDialog } from './actions';

/** Riders are thanked only once the operator has their request: they may rely on it. */
export const requestDeletion$ = guided(requestDeletionFail, function* (_: unknown, guide) {
  yield* call(sendChange, { subject: 'account', send: requestDeletionApi });
  analytics.track(AnalyticsEvent.AccountClosureRequested, { source: 'profile' });
  yield* put(requestDeletionSuccess());
  yield* put(setDeleteAccountDialog(true));
  guide.leadTo('Map');
});
