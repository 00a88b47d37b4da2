import { createStore } from '#/app/store';
import { buildApiCacheResetActions } from '#/backend/cache-reset';
import { type FetchLike, setTransport } from '#/backend/network';
import { cachedQueryServices } from '#/backend/queries';
import { isSignedIn, loginUser } from '#/foundation/actions/auth';
import { Env } from '#/foundation/device/env';
import { setNetInfo } from '#/foundation/state/net-info';
import { forgetAlerts } from '#/platform/alert';
import { secureStorage } from '#/platform/secure-storage';
import { storage } from '#/platform/storage';
import { createOperator, type Operator } from '../sandbox/operator';
import { secrets } from '../sandbox/secrets';

export type { Control } from '../sandbox/control/control';
export { createOperator, type Operator } from '../sandbox/operator';
export { center } from '../sandbox/town/ground';

declare global {
  /** Drops the modules of the app; see runtime.js. */
  var forgetApp: () => void;
}

const HOST = 'http://operator.test';
type Play = (request: Request) => Promise<Response | undefined>;

/** Lets answers arrive, and time go by. */
export async function pass(milliseconds = 0) {
  await settle();
  await jest.advanceTimersByTimeAsync(milliseconds);
  await settle();
}
/** Lets everything happen that waits for no timer. */
export const settle = async () => {
  for (let turn = 0; turn < 60; turn++) await new Promise((resolve) => setImmediate(resolve));
};

/** Names the places in the state that say that something is under way. */
export const marksIn = (state: object, place = ''): string[] =>
  Object.entries(state).flatMap(([name, value]) => {
    if (name.startsWith('inProgress') && value === true) return `${place}${name}`;
    return typeof value === 'object' && value ? marksIn(value, `${place}${name}.`) : [];
  });

let killRunning = () => {};

/** Ends the app as the system does: what it waited for is lost, and what it stored stays. */
export function killApp() {
  killRunning();
  killRunning = () => {};
  // Forgetting its timers would also set the time back.
  if ('clock' in setTimeout) {
    const now = Date.now();
    jest.clearAllTimers();
    jest.setSystemTime(now);
  }
  forgetAlerts();
  forgetApp();
}

/** Takes the app from the phone, with all that it kept there. */
export async function uninstallApp() {
  killApp();
  await storage.clear();
  await secureStorage.clear();
}

/** Starts the app on this phone. While it runs, its requests go through `send`. */
export function launchApp(send: FetchLike) {
  killApp();
  let isRunning = true;
  setTransport((request) => (isRunning ? send(request) : new Promise(() => {})));
  const { store, restore, close } = createStore();
  killRunning = () => {
    isRunning = false;
    close();
    // Cached queries keep timers that would hold up the end of the test run.
    for (const reset of buildApiCacheResetActions(cachedQueryServices)) store.dispatch(reset);
  };
  restore();
  return store;
}

/**
 * The whole app without its screens, against an operator in the same process. Opened again with the same
 * operator it is the app after a restart. Needs `jest.useFakeTimers({ doNotFake: ['setImmediate'] })`.
 */
export async function openApp(operator: Operator = createOperator({ vehicles: 20 })) {
  secrets.apiSigning = Env.API_SIGNING_SECRET ?? '';
  let isReachable = true;
  let play: Play | null = null;
  const store = launchApp(async (request) => {
    if (!isReachable) throw new TypeError('Network request failed');
    const played = await play?.(request);
    if (played) return played;
    // The build names a directory of its own; everything else follows from its answer.
    const url = request.url.replace(/^.*(?=\/v1\/tenants\/)/, `${HOST}/directory`);
    return operator.app.fetch(new Request(url, request));
  });
  const setReachable = (reachable: boolean) => {
    isReachable = reachable;
    store.dispatch(setNetInfo({ type: 'wifi', isConnected: reachable, isInternetReachable: reachable }));
  };
  setReachable(true);
  await pass();

  return {
    operator,
    store,
    dispatch: store.dispatch,
    state: store.getState,
    setReachable,
    /** What the operator received since the last look, without the queries in the addresses. */
    sent: () => operator.state.requests.splice(0).map(({ method, path }) => `${method} ${path}`),
    /** Stands between the app and its operator, who answers whatever this gives no answer to. */
    intercept(answer: Play | null) {
      play = answer;
    },
    /** Starts the app as the splash screen does, and waits until it is loaded. */
    async start() {
      store.dispatch(isSignedIn({ firstOpen: true }));
      await pass();
    },
    /** Signs in as one of the operator's demo riders. */
    async signIn(name = 'demo') {
      store.dispatch(loginUser({ email: `${name}@fernwick.example`, password: secrets.demoPassword }));
      await pass();
    },
  };
}

/** The app of a demo rider who signed in earlier, and now opens it again: it hasn't started yet. */
export async function openSignedIn(operator?: Operator, name?: string) {
  const first = await openApp(operator);
  await first.start();
  await first.signIn(name);
  await pass(5000);
  const app = await openApp(first.operator);
  app.sent();
  return app;
}
