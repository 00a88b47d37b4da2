import { cacheDirectory, deleteAsync, downloadAsync, makeDirectoryAsync } from 'expo-file-system/legacy';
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

/** The phone's `fetch` takes no file by its address; this older road streams it from storage. */
export const uploadFile: UploadFile = ({ url, headers, field, file, timeout }) =>
  new Promise((resolve, reject) => {
    const form = new FormData();
    const uri = file.uri.startsWith('/') ? `file://${file.uri}` : file.uri;
    form.append(field, { ...file, uri } as unknown as Blob);
    const request = new XMLHttpRequest();
    request.open('POST', url);
    request.timeout = timeout;
    // The content type stays unset: it must name the boundary that only the system knows.
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
    request.onload = () => resolve({ status: request.status, body: request.responseText });
    request.onerror = () => reject(new Error('Network Error'));
    request.ontimeout = request.onerror;
    request.send(form);
  });
