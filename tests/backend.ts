import type { UnknownAction } from '@reduxjs/toolkit';
import { isSignedInSuccess, logoutUser } from '#/foundation/actions/auth';
import { setUserCredentials } from '#/foundation/actions/credentials';
import { now } from '#/foundation/dates/clock';
import { profileConfig } from '#/foundation/device/env';
import type { AppStore } from '#/foundation/store';
import { addAppListener } from '#/foundation/workflow/listeners';
import { toBase64 } from '#/platform/crypto';
import { setPositionSuccess } from '#/rental/actions';
import { killApp, launchApp, settle, uninstallApp } from './app';

/** The whole app against a backend that answers what the test says, for what the local operator never does. */

export interface Sent {
  method: string;
  /** The path, without the address of the service behind which it lies. */
  path: string;
  service: 'directory' | 'staging directory' | 'auth' | 'core' | 'core without front' | 'outside';
  headers: Record<string, string>;
  /** The body as it went out; empty without one. */
  body: string;
}
export type Reply =
  { status?: number; body?: unknown; headers?: Record<string, string> } | 'no answer' | undefined;
type Answers = (request: Sent) => Reply | Promise<Reply>;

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

afterAll(killApp);

/**
 * Starts the app against these answers. What `answers` leaves undefined is an empty success. The start, in which
 * the app finds the operator, goes well unless `atStart` says otherwise.
 */
export async function startFakeBackend(
  answers: Answers = () => undefined,
  atStart: Answers = () => undefined,
) {
  const sent: Sent[] = [];
  const actions: UnknownAction[] = [];
  await uninstallApp();
  const store = launchApp(async (request) => {
    const seen = await read(request);
    sent.push(seen);
    const reply = isBootstrap(seen)
      ? ((await atStart(seen)) ?? (isDirectory(seen) ? { body: tenant } : {}))
      : ((await answers(seen)) ?? {});
    if (reply === 'no answer') throw new TypeError('fetch failed');
    const { status = 200, body = '', headers } = reply;
    return new Response(typeof body === 'string' ? body : JSON.stringify(body), { status, headers });
  });
  await settle();
  store.dispatch(setPositionSuccess('48.2;16.4'));
  store.dispatch(addAppListener({ predicate: () => true, effect: (action) => void actions.push(action) }));

  return {
    store: store as AppStore,
    actions,
    /** Every request except those that find the operator. */
    requests: () => sent.filter((request) => !isBootstrap(request)),
    bootstrap: () => sent.filter(isBootstrap),
  };
}

/** Whether a call is one of the rider's. Those that find the operator and renew tokens are always answered well. */
const isOfRider = ({ service }: Sent) => service !== 'directory' && service !== 'auth';

/** Starts the app in the same way, with a rider who is signed in. */
export async function startRider(answers: Answers = () => undefined) {
  const backend = await startFakeBackend((request) => (isOfRider(request) ? answers(request) : undefined));
  const { store } = backend;
  signIn(store, 3600, 7200);
  store.dispatch(isSignedInSuccess());
  return {
    ...backend,
    dispatch: store.dispatch,
    map: () => store.getState().map,
    /** The calls since the start, without their queries. */
    called: () => backend.requests().map(({ method, path }) => `${method} ${path.replace(/\?.*/, '')}`),
    /** Ends everything that still runs or waits. */
    leave: () => store.dispatch(logoutUser()),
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
