export interface Downloaded {
  /** "file://…", or an object address in a browser. */
  uri: string;
  status: number;
}
/** Resolves for every HTTP status; the caller looks at it. The file lies where the system may remove it. */
export type DownloadFile = (
  url: string,
  fileName: string,
  headers?: Record<string, string>,
) => Promise<Downloaded>;
export type DeleteFile = (uri: string) => Promise<void>;
/** Photos and downloads that nobody has deleted, as when the app was ended in the middle of sending one. */
export type ForgetFiles = () => Promise<void>;

export interface UploadRequest {
  url: string;
  headers: Record<string, string>;
  /** Name of the form field. */
  field: string;
  file: { uri: string; name: string; type: string };
  /** Milliseconds until it is given up. */
  timeout: number;
}
/** Resolves for every HTTP status, with the answer's body as text. Rejects without an answer. */
export type UploadFile = (request: UploadRequest) => Promise<{ status: number; body: string }>;
