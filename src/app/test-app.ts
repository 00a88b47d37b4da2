import { pass } from '#/backend/fake-app';
import { setTransport } from '#/backend/network';
import { forgetTenantInfo } from '#/backend/network/tenant';
import { isSignedIn, loginUser } from '#/foundation/actions/auth';
import { Env } from '#/foundation/env';
import { setNetInfo } from '#/foundation/state/net-info';
import { forgetAlerts } from '#/platform/alert';
import { secureStorage } from '#/platform/secure-storage';
import { storage } from '#/platform/storage';
import { createOperator, type Operator } from '../../sandbox/operator';
import { secrets } from '../../sandbox/secrets';
import { createStore } from './store';

export { pass } from '#/backend/fake-app';

const HOST = 'http://operator.test';
let last: ReturnType<typeof createStore> | null = null;
type Play = (request: Request) => Promise<Response | undefined>;

/** Where the state says that something is under way. */
export const marksIn = (state: object, place = ''): string[] =>
  Object.entries(state).flatMap(([name, value]) => {
    if (name.startsWith('inProgress') && value === true) return `${place}${name}`;
    return typeof value === 'object' && value ? marksIn(value, `${place}${name}.`) : [];
  });

/** Takes the app from the phone, with all that it kept there. */
export async function uninstallApp() {
  last?.close();
  await storage.clear();
  await secureStorage.clear();
}

/**
 * For tests: the whole app without its screens, against an operator in the same process. Opened again with
 * the same operator it is the app after a restart. Needs `jest.useFakeTimers({ doNotFake: ['setImmediate'] })`.
 */
export async function openApp(operator: Operator = createOperator({ vehicles: 20 })) {
  last?.close();
  forgetTenantInfo();
  forgetAlerts();
  secrets.apiSigning = Env.API_SIGNING_SECRET ?? '';
  let isReachable = true;
  let play: Play | null = null;
  setTransport(async (request) => {
    if (!isReachable) throw new TypeError('Network request failed');
    const played = await play?.(request);
    if (played) return played;
    // The build names a directory of its own; everything else follows from its answer.
    const url = request.url.replace(/^.*(?=\/v1\/tenants\/)/, `${HOST}/directory`);
    return operator.app.fetch(new Request(url, request));
  });

  last = createStore();
  const { store, restore } = last;
  restore();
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
    /** Stands between the app and its operator, who answers whatever this gives no answer to. */
    intercept(answer: Play | null) {
      play = answer;
    },
    /** As the splash screen does, until the app is loaded. */
    async start() {
      store.dispatch(isSignedIn({ firstOpen: true }));
      await pass();
    },
    /** One of the operator's demo riders. */
    async signIn(name = 'demo') {
      store.dispatch(loginUser({ email: `${name}@fernwick.example`, password: secrets.demoPassword }));
      await pass();
    },
  };
}
