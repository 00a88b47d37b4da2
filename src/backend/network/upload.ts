import { toFailure } from '#/foundation/failure';
import { type UploadFile, type UploadRequest, uploadFile } from '#/platform/files';
import { bindToSession, credentialsLoaded, endWithSession } from '../credentials';
import { coreBase } from './addresses';
import {
  describeFailure,
  type FetchLike,
  REQUEST_TIMEOUT,
  replacedTransport,
  untilAborted,
} from './exchange';
import { getTenantInfo } from './tenant';
import { getAccessToken, isTokenRunOut } from './tokens';

type Upload = Pick<UploadRequest, 'field' | 'file'> & { path: string };

/**
 * Sends a file from the device's storage. Resolves for every status, with the body as text, and shows no
 * alert: the caller looks for what it needs in the answer.
 */
export async function upload({ path, ...content }: Upload) {
  await credentialsLoaded();
  const isOver = bindToSession();
  try {
    const tenant = await getTenantInfo();
    if (!tenant) throw new Error('Tenant info missing, unable to upload');
    const attempt = async () => {
      const accessToken = await getAccessToken(tenant, isOver);
      const answer = await transfer({
        ...content,
        url: coreBase(tenant) + path,
        headers: accessToken ? { Authorization: `Bearer ${accessToken}` } : {},
      });
      return { answer, accessToken };
    };
    const { answer, accessToken } = await attempt();
    const isRunOut =
      accessToken && !isOver() && isTokenRunOut(answer.status, errorCodeOf(answer.body), accessToken);
    const kept = isRunOut ? (await attempt()).answer : answer;
    // The file would end up with the next rider.
    endWithSession(isOver);
    return kept;
  } catch (error) {
    throw describeFailure({ method: 'post', url: path }, toFailure(error).message);
  }
}

function errorCodeOf(body: string): string | undefined {
  try {
    return JSON.parse(body)?.errorCode;
  } catch {
    return undefined;
  }
}

/** Sends the file for as long as something moves: on a slow line, a photo may take its time. */
async function transfer(request: Omit<UploadRequest, 'signal' | 'onProgress'>) {
  const line = new AbortController();
  const start = Date.now();
  let timer: ReturnType<typeof setTimeout>;
  const onProgress = () => {
    clearTimeout(timer);
    // What counts as sent may still lie in the phone, and needs about as long again.
    timer = setTimeout(() => line.abort(), Math.max(REQUEST_TIMEOUT, Date.now() - start));
  };
  onProgress();
  const { signal } = line;
  const transport = replacedTransport();
  const send = transport ? uploadThrough(transport) : uploadFile;
  const sent = send({ ...request, signal, onProgress });
  return Promise.race([sent, untilAborted(signal)]).finally(() => clearTimeout(timer));
}

const uploadThrough =
  (transport: FetchLike): UploadFile =>
  async ({ url, headers, field, file }) => {
    const content = await (await fetch(file.uri)).blob();
    const form = new FormData();
    form.append(field, new Blob([content], { type: file.type }), file.name);
    const answer = await transport(new Request(url, { method: 'POST', headers, body: form }));
    return { status: answer.status, body: await answer.text() };
  };
