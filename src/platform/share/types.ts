export interface ShareRequest {
  title?: string;
  message?: string;
  /** A file's address or a web address. A web address that the message already holds is not added again. */
  url?: string;
  mimeType?: string;
  /** Of a mail; without it the title. */
  subject?: string;
}
/** False when the rider closed the sheet without choosing. */
export type Share = (request: ShareRequest) => Promise<boolean>;
