import type { ShareRequest } from './types';

/** Message and address in one text, for sheets that take only text. */
export const shareText = ({ message = '', url }: ShareRequest) =>
  !url || message.includes(url) ? message : [message, url].filter(Boolean).join('\n');
