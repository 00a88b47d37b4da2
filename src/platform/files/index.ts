import { cacheDirectory, deleteAsync, downloadAsync } from 'expo-file-system/legacy';
import type { DeleteFile, DownloadFile, UploadFile } from './types';

export type * from './types';

export const downloadFile: DownloadFile = async (url, fileName, headers) => {
  // A name from outside must not lead out of the folder.
  const target = `${cacheDirectory}${fileName.replace(/[/\\]/g, '_')}`;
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
