import { showAlert } from '../alert/index.web';
import { handles } from '../browser/handles';
import { saveFile } from '../browser/object-files';
import { hasPage } from '../browser/page';
import { shareText } from './text';
import type { Share } from './types';

export type * from './types';

export const share: Share = async (request) => {
  handles.shared.push(request);
  if (!hasPage) return true;
  if (request.url && !/^https?:/i.test(request.url)) {
    saveFile(request.url);
    return true;
  }
  const text = shareText(request);
  if (navigator.share) {
    try {
      await navigator.share({ title: request.title, text });
      return true;
    } catch (error) {
      if ((error as Error).name === 'AbortError') return false;
      throw error;
    }
  }
  await navigator.clipboard?.writeText(text).catch(() => {});
  showAlert({ title: request.title ?? 'Copied', message: text });
  return true;
};
