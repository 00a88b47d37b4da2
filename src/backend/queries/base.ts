import type { BaseQueryFn, CombinedState } from '@reduxjs/toolkit/query';
import { createApi } from '@reduxjs/toolkit/query/react';
import { type Failure, listOf, recordOf, recordsOf, toFailure } from '#/foundation/failure';
import { type Answer, Network, type RequestOptions, unasked } from '../network';

declare module '#/foundation/store' {
  interface RootState {
    // biome-ignore lint/suspicious/noExplicitAny: endpoints and tags are added by services that stand above this
    api: CombinedState<any, any, 'api'>;
  }
}

/** How an endpoint describes its request. */
export interface QueryRequest {
  url?: string;
  requestParams?: RequestOptions & {
    method?: string;
    params?: Record<string, unknown>;
    body?: unknown;
  };
  config?: { onRequestSuccess?(answer: Answer): void };
  /**
   * Whether the answer is a list, which every query for one must say: anything else then counts as a failure,
   * and screens that go through it don't break. Forgetting it shows at once, since a list then fails. Of records
   * "with ids", one without an id is left out.
   */
  isList?: boolean | 'with ids';
}

export type QueryResult = { data: unknown } | { error: Failure };

/**
 * Sends a query or a change through the network client. The rider is alerted when a change fails. A query's failure
 * stands where its answer would; a screen without a place for it calls `useExplained`.
 */
export async function RestClientWrapper(
  request: QueryRequest,
  { type }: { type?: 'query' | 'mutation' } = {},
): Promise<QueryResult> {
  const { url, requestParams, config, isList } = request;
  if (!url) throw new Error('url is required for Rest client!');
  const { method = 'get', params, body, ...options } = requestParams ?? {};
  try {
    const answer = await Network.restClient(url, method, params, body, {
      ...(type === 'query' && unasked),
      ...options,
    });
    config?.onRequestSuccess?.(answer);
    // A change may be answered with nothing; a query for data may not.
    if (method !== 'get' && !answer.data) return { data: isList ? [] : answer.data };
    if (isList === 'with ids') return { data: recordsOf(answer as Answer<{ id: unknown }[]>) };
    if (isList) return { data: listOf(answer as Answer<unknown[]>) };
    return { data: method === 'get' ? recordOf(answer) : answer.data };
  } catch (error) {
    return { error: toFailure(error) };
  }
}

/** What a mutation makes of a change that it sends itself. */
export const resultOf = <Data>(change: Promise<Data>): Promise<{ data: Data } | { error: Failure }> =>
  change.then(
    (data) => ({ data }),
    (error) => ({ error: toFailure(error) }),
  );

/** The failure of a query. `onQueryStarted` gets it wrapped. */
export const failureOf = (rejection: unknown) => (rejection as { error?: unknown }).error ?? rejection;

export interface EndpointOptions {
  /** The path under which a group of endpoints lives; their own paths follow it. */
  base?: string;
}
/** Says what is missing from the answer of an endpoint that sends several requests. */
export interface AnswerNotes {
  isPricingMissing?: boolean;
}

const joinBase = (base = '', url = '') => {
  const isPathOfItsOwn = base && url && !url.startsWith('?') && !url.startsWith('/');
  return isPathOfItsOwn ? `${base}/${url}` : base + url;
};

const sendWithBase: BaseQueryFn<QueryRequest, unknown, Failure, EndpointOptions, AnswerNotes> = (
  request,
  api,
  options,
) => RestClientWrapper({ ...request, url: joinBase(options?.base, request.url) }, api);

interface Shown {
  data?: unknown;
  currentData?: unknown;
  isError: boolean;
  error?: unknown;
}

/**
 * What most screens draw of a query. With this as their `selectFromResult` they aren't drawn anew when a question
 * goes out, but when its answer changes something. As long as there is neither data nor an error, it is loading.
 */
export const shownOf = <Result extends Shown>(result: Result): Pick<Result, keyof Shown> => {
  const { data, currentData, isError, error } = result;
  return { data, currentData, isError, error };
};

/** The same for what belongs to one vehicle: as long as there is no answer for it, there is none. */
export const ownOf = <Result extends Shown>(result: Result) => ({
  ...shownOf(result),
  data: result.currentData as Result['currentData'],
});

/**
 * For whoever asks once and draws nothing. Such a question is still answered when the time of an earlier answer runs out
 * meanwhile; without `retainFor`, that would break it off.
 */
export const askingOnce = { subscribe: false, retainFor: 1 };

/** The shared query service: each subject adds its endpoints. */
export const baseApi = createApi({ reducerPath: 'api', baseQuery: sendWithBase, endpoints: () => ({}) });

/** Puts endpoints under one path, except those that name another. */
export const withBasePath = <Endpoints extends Record<string, { extraOptions?: EndpointOptions }>>(
  base: string,
  endpoints: Endpoints,
) =>
  Object.fromEntries(
    Object.entries(endpoints).map(([name, endpoint]) => [
      name,
      { ...endpoint, extraOptions: { base, ...endpoint.extraOptions } },
    ]),
  ) as Endpoints;
