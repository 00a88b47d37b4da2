import { call, select } from 'typed-redux-saga';
import { supportChat } from '#/platform/chat';
import {
  selectIsOneSignalActive,
  selectOneSignalAppId,
  selectSupportMethods,
  selectZendeskSetting,
} from '../auth/selectors';
import { subscribeOneSignalListeners } from '../push/listeners';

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
