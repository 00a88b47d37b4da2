import { requireNativeModule } from 'expo';
import type { SupportChat } from './types';

export type * from './types';

/** The bridge to the chat service is our own, in modules/support-chat. */
const native = () => requireNativeModule<SupportChat>('SupportChat');

let latest: Promise<void> = Promise.resolve();

/** A chat that is still starting can't be ended, so each of these calls waits for the one before. */
function inTurn(call: () => Promise<void>) {
  latest = latest.then(call, call);
  return latest;
}

export const supportChat: SupportChat = {
  start: (key) => inTurn(() => native().start(key)),
  // The service takes the conversation's look from its own settings, and the rider's data only signed.
  open: () => native().open(),
  end: () => inTurn(() => native().end()),
};
