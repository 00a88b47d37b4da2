/** An answer of the backend with a status that means success. */
export interface Answer<Body = unknown> {
  status: number;
  data: Body;
  headers: Record<string, string>;
}

export interface RequestOptions {
  /** Shows no alert for a failure: the caller tells the rider itself, or nobody waits. */
  silentErrors?: boolean;
  /**
   * For requests that the app sends by itself. The rider did nothing that could have failed, and hears only
   * what they can settle.
   */
  unasked?: boolean;
  /**
   * By this key the operator knows a call that comes again, and does it only once. Unless given, each call
   * has its own.
   */
  key?: string;
  /**
   * For requests that the app sends by itself again and again: a failure is told once, until the request
   * works again.
   */
  repeated?: boolean;
  /**
   * Milliseconds within which the request must go out, however long a renewal of the sign-in holds it up;
   * later it fails unsent.
   */
  sentWithin?: number;
  /** Whoever asks has its own rule for null; in all other answers it stands for what isn't there. */
  keepsNulls?: boolean;
}

export const unasked: RequestOptions = { unasked: true };
export const repeated: RequestOptions = { repeated: true };
/**
 * For changes whose caller tells the rider of a failure, after a look at whether they have worked all the same.
 * By then the request must not still be on its way out.
 */
export const silently: RequestOptions = { silentErrors: true, sentWithin: 20_000 };

/**
 * Sends requests to the operator's backend. Every method rejects with a `Failure`. Paths are relative; the
 * client knows where they lead.
 */
export interface NetworkClient {
  restClient<Body = unknown>(
    path: string,
    method: string,
    params?: Record<string, unknown>,
    data?: unknown,
    options?: RequestOptions,
  ): Promise<Answer<Body>>;
  get<Body = unknown>(
    path: string,
    params?: Record<string, unknown>,
    options?: RequestOptions,
  ): Promise<Answer<Body>>;
  post<Body = unknown>(path: string, body?: unknown, options?: RequestOptions): Promise<Answer<Body>>;
  put<Body = unknown>(path: string, body?: unknown, options?: RequestOptions): Promise<Answer<Body>>;
  patch<Body = unknown>(path: string, body?: unknown, options?: RequestOptions): Promise<Answer<Body>>;
  delete<Body = unknown>(path: string, body?: unknown, options?: RequestOptions): Promise<Answer<Body>>;
  /**
   * Sends a request to an outside service at a full address: nothing of the rider or the operator goes along.
   */
  customRequest<Body = unknown>(
    method: string,
    address: string,
    data?: unknown,
    options?: { headers?: Record<string, string>; params?: Record<string, unknown> },
  ): Promise<Answer<Body>>;
}
