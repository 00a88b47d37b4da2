import { dropAllFiles, dropFile, keepFile } from '../browser/object-files';
import { sendForm } from './send-form';
import type { DeleteFile, DownloadFile, ForgetFiles, UploadFile } from './types';

export type * from './types';

export const downloadFile: DownloadFile = async (url, fileName, headers) => {
  const answer = await fetch(url, { headers });
  return { uri: keepFile(await answer.blob(), fileName), status: answer.status };
};

export const deleteFile: DeleteFile = async (uri) => dropFile(uri);

export const forgetFiles: ForgetFiles = async () => dropAllFiles();

export const uploadFile: UploadFile = async ({ field, file, ...sending }) => {
  const content = await (await fetch(file.uri)).blob();
  const form = new FormData();
  form.append(field, new Blob([content], { type: file.type }), file.name);
  return sendForm(form, sending);
};
