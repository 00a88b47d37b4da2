import { call, select } from 'typed-redux-saga';
import {
  selectIsOneSignalActive,
  selectOneSignalAppId,
  selectSupportMethods,
  selectZendeskSetting,
} from '#/backend/auth/selectors';
import { subscribeOneSignalListeners } from '#/backend/push/listeners';
import { supportChat } from '#/platform/chat';

export function* setupOneSignal$() {
  const appId = yield* select(selectOneSignalAppId);
  const isActive = yield* select(selectIsOneSignalActive);
  if (appId && isActive) yield* call(subscribeOneSignalListeners, appId);
}

export function* setupZendesk$() {
  const { key, appId } = (yield* select(selectZendeskSetting)) ?? {};
  const { zendesk: isOffered } = yield* select(selectSupportMethods);
  if (key && isOffered) yield* call(supportChat.start, key, appId || undefined);
}
