import { dropAllFiles, dropFile, keepFile } from '../browser/object-files';
import type { DeleteFile, DownloadFile, ForgetFiles, UploadFile } from './types';

export type * from './types';

export const downloadFile: DownloadFile = async (url, fileName, headers) => {
  const answer = await fetch(url, { headers });
  return { uri: keepFile(await answer.blob(), fileName), status: answer.status };
};

export const deleteFile: DeleteFile = async (uri) => dropFile(uri);

export const forgetFiles: ForgetFiles = async () => dropAllFiles();

export const uploadFile: UploadFile = async ({ url, headers, field, file, timeout }) => {
  const content = await (await fetch(file.uri)).blob();
  const form = new FormData();
  form.append(field, new Blob([content], { type: file.type }), file.name);
  // The content type stays unset: it must name the boundary that only the browser knows.
  const signal = AbortSignal.timeout(timeout);
  const answer = await fetch(url, { method: 'POST', headers, body: form, signal });
  return { status: answer.status, body: await answer.text() };
};
