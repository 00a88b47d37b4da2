import { type FileUpload, uploadFileApi } from './endpoints';
import { describeFailure } from './network/exchange';

/** The backend's record of a file that it keeps. */
export interface StoredFile {
  id: number | string;
  [member: string]: unknown;
}

/** Uploads a file. When the backend kept nothing, it rejects with what the backend said. */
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
