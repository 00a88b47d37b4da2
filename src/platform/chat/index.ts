import { requireNativeModule } from 'expo';
import type { SupportChat } from './types';

export type * from './types';

/** The bridge to the chat service is our own, in modules/support-chat. */
const native = () => requireNativeModule<SupportChat>('SupportChat');

export const supportChat: SupportChat = {
  start: (key) => native().start(key),
  // The service takes the conversation's look from its own settings, and the rider's data only signed.
  open: () => native().open(),
  end: () => native().end(),
};
