import { configureStore, type Middleware, type Reducer, type UnknownAction } from '@reduxjs/toolkit';
import { setUserCredentials } from '#/foundation/actions/credentials';
import { now } from '#/foundation/clock';
import { profileConfig } from '#/foundation/env';
import { netInfoReducer } from '#/foundation/state/net-info';
import { termsRefusalReducer } from '#/foundation/state/terms-refusal';
import { type AppStore, connectStore } from '#/foundation/store';
import { toBase64 } from '#/platform/crypto';
import { storage } from '#/platform/storage';
import { authReducer } from '../auth/reducer';
import { buildApiCacheResetActions } from '../cache-reset';
import { credentialsReducer } from '../credentials';
import { cachedQueryServices } from '../queries';
import { setTransport } from './exchange';
import { forgetTenantInfo } from './tenant';

/** For tests: a store with what requests read, and a backend that answers what the test says. */

export interface Sent {
  method: string;
  /** Without the address of the service behind which it lies. */
  path: string;
  service: 'directory' | 'staging directory' | 'auth' | 'core' | 'core without front' | 'outside';
  headers: Record<string, string>;
  /** As it went out; empty without one. */
  body: string;
}
type Reply = { status?: number; body?: unknown; headers?: Record<string, string> } | 'no answer';
type Answers = (request: Sent) => Reply | undefined | Promise<Reply | undefined>;

export const tenant = {
  uuid: profileConfig.tenant,
  authUrl: 'https://auth.example',
  coreUrl: 'https://core.example',
  features: [{ key: 'radar' }],
};
const services: [address: string, Sent['service']][] = [
  ['https://directory.example', 'directory'],
  ['https://staging-directory.example', 'staging directory'],
  [`https://auth.example/api/${tenant.uuid}`, 'auth'],
  ['https://core.example/front', 'core'],
  ['https://core.example', 'core without front'],
];

async function read(request: Request): Promise<Sent> {
  const [address, service] = services.find(([start]) => request.url.startsWith(start)) ?? ['', 'outside'];
  return {
    method: request.method,
    path: request.url.slice(address.length),
    service,
    headers: Object.fromEntries(request.headers),
    body: await request.text(),
  };
}

const isDirectory = ({ service }: Sent) => service.endsWith('directory');
const isBootstrap = (request: Sent) =>
  isDirectory(request) || /^\/$|^https:\/\/auth.example\/$/.test(request.path);

let running: AppStore | null = null;

// What a query keeps would hold up the end of the test run.
afterEach(() => {
  for (const action of buildApiCacheResetActions(cachedQueryServices)) running?.dispatch(action);
});

/** The map's slice belongs to a higher room; this is what the lower ones read of it. */
export const mapWith = (state: object) => () => ({
  setPosition: { position: '48.2;16.4' },
  rental: {},
  ...state,
});

/**
 * What `answers` leaves undefined is an empty success. The start, in which the app finds the operator, goes
 * well unless `atStart` says otherwise.
 */
export async function startFakeBackend(
  answers: Answers = () => undefined,
  reducers: Record<string, Reducer> = {},
  atStart: Answers = () => undefined,
) {
  const sent: Sent[] = [];
  const actions: UnknownAction[] = [];
  setTransport(async (request) => {
    const seen = await read(request);
    sent.push(seen);
    const reply = isBootstrap(seen)
      ? ((await atStart(seen)) ?? (isDirectory(seen) ? { body: tenant } : {}))
      : ((await answers(seen)) ?? {});
    if (reply === 'no answer') throw new TypeError('fetch failed');
    const { status = 200, body = '', headers } = reply;
    return new Response(typeof body === 'string' ? body : JSON.stringify(body), { status, headers });
  });
  forgetTenantInfo();
  await storage.clear();

  const record: Middleware = () => (next) => (action) => {
    actions.push(action as UnknownAction);
    return next(action);
  };
  const store = configureStore({
    reducer: {
      auth: authReducer,
      credentials: credentialsReducer,
      netInfo: netInfoReducer,
      termsRefusal: termsRefusalReducer,
      ...Object.fromEntries(cachedQueryServices.map(({ reducerPath, reducer }) => [reducerPath, reducer])),
      map: mapWith({}),
      ...reducers,
    } as Record<string, Reducer>,
    middleware: (chain) =>
      chain({ serializableCheck: false, immutableCheck: false })
        .concat(cachedQueryServices.map(({ middleware }) => middleware))
        .concat(record) as never,
    // Every change is told at once, none after the test.
    enhancers: (chain) => chain({ autoBatch: false }),
  }) as unknown as AppStore;
  connectStore(store);
  running = store;

  return {
    store,
    actions,
    /** Every request except those that find the operator. */
    requests: () => sent.filter((request) => !isBootstrap(request)),
    bootstrap: () => sent.filter(isBootstrap),
  };
}

const base64Url = (value: unknown) =>
  toBase64(new TextEncoder().encode(JSON.stringify(value)))
    .replace(/\+/g, '-')
    .replace(/\//g, '_');

/** A token that ends so many seconds from now; the name tells two of them apart. */
export const tokenFor = (seconds: number, name = 'token') =>
  `${base64Url({ alg: 'none' })}.${base64Url({ exp: Math.floor(now() / 1000) + seconds, name })}.${name}`;

/** Signs in with tokens that have so many seconds left; null for none. */
export function signIn(store: AppStore, access: number | null, refresh: number | null) {
  const until = (seconds: number | null) =>
    seconds === null ? null : String(Math.floor(now() / 1000) + seconds);
  store.dispatch(
    setUserCredentials({
      accessToken: access === null ? null : tokenFor(access, 'access'),
      refreshToken: refresh === null ? null : tokenFor(refresh, 'refresh'),
      expires: until(access),
      expiresRefresh: until(refresh),
    }),
  );
}
