export interface ShareRequest {
  title?: string;
  message?: string;
  /** A file's address or a web address. A web address that the message already holds is not added again. */
  url?: string;
  mimeType?: string;
  /** The subject of a mail; without it the title. */
  subject?: string;
}
/** Opens the system's sheet for sharing. False when the rider closed it without choosing. */
export type Share = (request: ShareRequest) => Promise<boolean>;
