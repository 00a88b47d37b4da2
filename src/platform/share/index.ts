import * as Sharing from 'expo-sharing';
import { Platform, Share } from 'react-native';
import { shareText } from './text';
import type { Share as ShareFunction } from './types';

export type * from './types';

export const share: ShareFunction = async ({ title, message, url, mimeType, subject = title }) => {
  if (url && !/^https?:/i.test(url)) {
    await Sharing.shareAsync(url, { mimeType, dialogTitle: title });
    return true;
  }
  const content =
    url && Platform.OS === 'ios' ? { title, message, url } : { title, message: shareText({ message, url }) };
  const { action } = await Share.share(content, { subject, dialogTitle: title });
  return action !== Share.dismissedAction;
};
