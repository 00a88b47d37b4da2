import { type Answer, upload } from '../network';

export interface FileUpload {
  photoName: string;
  /** The file's media type, such as "image/jpeg". */
  type: string;
  /** Where the file lies on the device. */
  uri: string;
  /** Whether only the operator may see the file. Otherwise anyone who knows its address can. */
  private?: boolean;
}

/**
 * Uploads a file; resolves for every status. The body is the stored file's record as JSON text; without an
 * `id` in it the backend kept nothing.
 */
export async function uploadFileApi({ photoName, type, uri, ...file }: FileUpload): Promise<Answer<string>> {
  const { status, body } = await upload({
    path: `/files/?public=${!file.private}`,
    field: 'multipart',
    file: { uri, name: photoName, type },
  });
  return { status, data: body, headers: {} };
}
