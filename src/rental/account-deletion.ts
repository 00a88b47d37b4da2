import { put } from 'typed-redux-saga';
import { requestDeletionApi } from '#/backend/endpoints';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { askInTime$, guided } from '#/foundation/workflow/guide';
import { requestDeletionFail, requestDeletionSuccess, setDeleteAccountDialog } from './actions';

/** Riders are thanked only once the operator has their request: they may rely on it. */
export const requestDeletion$ = guided(requestDeletionFail, function* (_: unknown, guide) {
  yield* askInTime$(() => requestDeletionApi());
  analytics.track(AnalyticsEvent.AccountClosureRequested, { source: 'profile' });
  yield* put(requestDeletionSuccess());
  yield* put(setDeleteAccountDialog(true));
  guide.leadTo('Map');
});
