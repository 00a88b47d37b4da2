import { cacheDirectory, deleteAsync, downloadAsync, makeDirectoryAsync } from 'expo-file-system/legacy';
import { sendForm } from './send-form';
import type { DeleteFile, DownloadFile, ForgetFiles, UploadFile } from './types';

export type * from './types';

const DOWNLOADS = `${cacheDirectory}Downloads/`;
/** Where expo-camera, expo-image-picker and expo-image-manipulator put their photos. */
const PHOTOS = ['Camera', 'ImagePicker', 'ImageManipulator'].map((folder) => `${cacheDirectory}${folder}/`);

export const forgetFiles: ForgetFiles = async () => {
  await Promise.all([DOWNLOADS, ...PHOTOS].map(deleteFile));
};

export const downloadFile: DownloadFile = async (url, fileName, headers) => {
  await makeDirectoryAsync(DOWNLOADS, { intermediates: true });
  // A name from outside must not lead out of the folder.
  const target = `${DOWNLOADS}${fileName.replace(/[/\\]/g, '_')}`;
  const { uri, status } = await downloadAsync(url, target, { headers });
  return { uri, status };
};

export const deleteFile: DeleteFile = (uri) => deleteAsync(uri, { idempotent: true });

export const uploadFile: UploadFile = ({ field, file, ...sending }) => {
  const form = new FormData();
  const uri = file.uri.startsWith('/') ? `file://${file.uri}` : file.uri;
  form.append(field, { ...file, uri } as unknown as Blob);
  return sendForm(form, sending);
};
