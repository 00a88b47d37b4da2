import { openDialog } from '../browser/dialog';
import type { SupportChat } from './types';

export type * from './types';

/** A dialog stands in for the chat and shows what an agent would see of the rider. */
export const supportChat: SupportChat = {
  start: async () => {},
  end: async () => {},
  open: async ({ visitor, botName = 'Support', dismissTitle = 'Close' } = { visitor: {} }) => {
    openDialog({
      role: 'dialog',
      title: botName,
      message: ['A stand-in for the chat.', visitor.name, visitor.email, visitor.phone]
        .filter((line) => line?.trim())
        .join('\n'),
      buttons: [{ text: dismissTitle, press: () => {} }],
    });
  },
};
