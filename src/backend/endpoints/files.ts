import { type Answer, upload } from '../network';
import { describeFailure } from '../network/exchange';

export interface FileUpload {
  photoName: string;
  /** Such as "image/jpeg". */
  type: string;
  /** Where the file lies on the device. */
  uri: string;
  /** Anyone who knows the address can see a file that isn't private. */
  private?: boolean;
}

/**
 * Resolves for every status. The body is the stored file's record as JSON text; without an `id` in it the
 * backend kept nothing.
 */
export async function uploadFileApi({ photoName, type, uri, ...file }: FileUpload): Promise<Answer<string>> {
  const { status, body } = await upload({
    path: `/files/?public=${!file.private}`,
    field: 'multipart',
    file: { uri, name: photoName, type },
  });
  return { status, data: body, headers: {} };
}

/** The backend's record of a file that it keeps. */
export interface StoredFile {
  id: number | string;
  [member: string]: unknown;
}

/** Rejects when the backend kept nothing, with what it said. */
export async function storeFile(file: FileUpload): Promise<StoredFile> {
  const { status, data } = await uploadFileApi(file);
  const answer = readRecord(data);
  if (answer.id) return answer as StoredFile;
  throw describeFailure({ method: 'post', url: '/files/' }, 'The file was not kept', status, answer);
}

function readRecord(text: string): Partial<StoredFile> {
  try {
    return JSON.parse(text) ?? {};
  } catch {
    return {};
  }
}
