import { toFailure } from '#/foundation/failure';
import { type UploadRequest, uploadFile } from '#/platform/files';
import { coreBase } from './addresses';
import { describeFailure, REQUEST_TIMEOUT, replacedTransport } from './exchange';
import { getTenantInfo } from './tenant';
import { getAccessToken } from './tokens';

type Upload = Pick<UploadRequest, 'field' | 'file'> & { path: string };

/**
 * Sends a file from the device's storage. Resolves for every status, with the body as text, and shows no
 * alert: the caller looks for what it needs in the answer.
 */
export async function upload({ path, ...content }: Upload) {
  try {
    const tenant = await getTenantInfo();
    if (!tenant) throw new Error('Tenant info missing, unable to upload');
    const accessToken = await getAccessToken(tenant);
    return await transfer({
      ...content,
      url: coreBase(tenant) + path,
      timeout: REQUEST_TIMEOUT,
      headers: accessToken ? { Authorization: `Bearer ${accessToken}` } : {},
    });
  } catch (error) {
    throw describeFailure({ method: 'post', url: path }, toFailure(error).message);
  }
}

async function transfer(request: UploadRequest) {
  const transport = replacedTransport();
  if (!transport) return uploadFile(request);
  const { url, headers, field, file } = request;
  const content = await (await fetch(file.uri)).blob();
  const form = new FormData();
  form.append(field, new Blob([content], { type: file.type }), file.name);
  const answer = await transport(new Request(url, { method: 'POST', headers, body: form }));
  return { status: answer.status, body: await answer.text() };
}
