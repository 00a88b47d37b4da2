import type { UploadFile, UploadRequest } from './types';

type Sending = Pick<UploadRequest, 'url' | 'headers' | 'signal' | 'onProgress'>;

/**
 * Sends a form by the older road: `fetch` tells nothing of how far it has come, and on phones it takes no file by its
 * address.
 */
export const sendForm = (form: FormData, { url, headers, signal, onProgress }: Sending) =>
  new Promise<Awaited<ReturnType<UploadFile>>>((resolve, reject) => {
    const request = new XMLHttpRequest();
    request.open('POST', url);
    // The content type stays unset: it must name the boundary that only the system knows.
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
    request.upload.onprogress = onProgress;
    request.onload = () => resolve({ status: request.status, body: request.responseText });
    request.onerror = () => reject(new Error('Network Error'));
    request.onabort = request.onerror;
    signal.addEventListener('abort', () => request.abort());
    request.send(form);
  });
