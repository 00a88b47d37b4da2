import * as Zendesk from 'react-native-zendesk-messaging';
import type { SupportChat } from './types';

export type * from './types';

export const supportChat: SupportChat = {
  start: (key) => Zendesk.initialize({ channelKey: key }),
  // The service takes the conversation's look from its own settings, and the rider's data only signed.
  open: () => Zendesk.openMessagingView(),
};
