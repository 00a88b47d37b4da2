/** An answer of the backend with a status that means success. */
export interface Answer<Body = unknown> {
  status: number;
  data: Body;
  headers: Record<string, string>;
}

export interface RequestOptions {
  /** No alert is shown for a failure: the caller tells the rider itself, or nobody waits. */
  silentErrors?: boolean;
  /** The app asks by itself. The rider did nothing that could have failed, and hears only what they can settle. */
  unasked?: boolean;
  /** The same for everything that the operator should do only once; each call has its own otherwise. */
  key?: string;
  /** The app asks again and again by itself: what fails is told once, until it works again. */
  repeated?: boolean;
  /** Milliseconds after which it no longer goes out, however long a renewal of the sign-in has held it up. */
  sentWithin?: number;
}

export const unasked: RequestOptions = { unasked: true };
export const repeated: RequestOptions = { repeated: true };
/**
 * For what costs money or happens only once: whether it worked is looked up before the rider hears of a failure. By
 * then it must not still be on its way out.
 */
export const silently: RequestOptions = { silentErrors: true, sentWithin: 20_000 };

/** Every method rejects with a `Failure`. Paths are relative; the client knows where they lead. */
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
  put<Body = unknown>(path: string, body?: unknown): Promise<Answer<Body>>;
  patch<Body = unknown>(path: string, body?: unknown): Promise<Answer<Body>>;
  delete<Body = unknown>(path: string, body?: unknown, options?: RequestOptions): Promise<Answer<Body>>;
  /** To an outside service at a full address: nothing of the rider or the operator goes along. */
  customRequest<Body = unknown>(
    method: string,
    address: string,
    data?: unknown,
    options?: { headers?: Record<string, string>; params?: Record<string, unknown> },
  ): Promise<Answer<Body>>;
}
