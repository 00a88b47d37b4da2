export interface Downloaded {
  /** "file://…", or an object address in a browser. */
  uri: string;
  status: number;
}
/**
 * Downloads a file to where the system may remove it later. Resolves for every HTTP status; the caller looks
 * at it.
 */
export type DownloadFile = (
  url: string,
  fileName: string,
  headers?: Record<string, string>,
) => Promise<Downloaded>;
export type DeleteFile = (uri: string) => Promise<void>;
/**
 * Deletes photos and downloads that are left over, as when the app was ended in the middle of sending one.
 */
export type ForgetFiles = () => Promise<void>;

export interface UploadRequest {
  url: string;
  headers: Record<string, string>;
  /** Name of the form field. */
  field: string;
  file: { uri: string; name: string; type: string };
  /** Ends the upload. */
  signal: AbortSignal;
  /** Called whenever more of the file has left. */
  onProgress(): void;
}
/**
 * Sends a file as a form. Resolves for every HTTP status, with the answer's body as text. Rejects without an
 * answer.
 */
export type UploadFile = (request: UploadRequest) => Promise<{ status: number; body: string }>;
