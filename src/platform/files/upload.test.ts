/*
 * Replaces `fetch` so that `photo` yields content at once while a request to another address stays
 * pending until its signal aborts, then expects `uploadFile` to reject.
 */
import { uploadFile } from '.';

test('a photo that the network swallows is given up', async () => {
  const swallow = (signal?: AbortSignal | null) =>
    new Promise<Response>((_, reject) => {
      signal?.addEventListener('abort', () => reject(signal.reason));
    });
  jest
    .spyOn(globalThis, 'fetch')
    .mockImplementation(async (url, options) =>
      url === 'photo' ? new Response('pixels') : swallow(options?.signal),
    );
  const file = { uri: 'photo', name: 'parking.jpg', type: 'image/jpeg' };
  const request = { url: 'https://core.example/files/', headers: {}, field: 'multipart', file };
  await expect(uploadFile({ ...request, timeout: 20 })).rejects.toThrow();
});
