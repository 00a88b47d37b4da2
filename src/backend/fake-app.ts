import {
  combineReducers,
  configureStore,
  type Middleware,
  type Reducer,
  type UnknownAction,
} from '@reduxjs/toolkit';
import createSagaMiddleware from 'redux-saga';
import { call, put } from 'typed-redux-saga';
import { isSignedIn, loginUser } from '#/foundation/actions/auth';
import { loadUserCredentials } from '#/foundation/actions/credentials';
import { Env } from '#/foundation/env';
import { NavigationService } from '#/foundation/navigation';
import { connectReach } from '#/foundation/reach';
import { stateRestored } from '#/foundation/reset-to-initial';
import { netInfoReducer, setNetInfo } from '#/foundation/state/net-info';
import { type AppStore, connectStore, type RootState } from '#/foundation/store';
import { startRoots } from '#/foundation/workflow';
import { forgetAlerts } from '#/platform/alert';
import { secureStorage } from '#/platform/secure-storage';
import { storage } from '#/platform/storage';
import { getActiveRentalSuccess, getBranchSuccess } from '#/rental/actions';
import { authRoot$ } from '#/session/root-workflow';
import { globalErrorRoot$, networkRetryRoot$, tenantGuard$ } from '#/session/workflows';
import { createOperator } from '../../sandbox/operator';
import { secrets } from '../../sandbox/secrets';
import { authReducer } from './auth/reducer';
import { credentialsReducer, credentialsRoot$ } from './credentials';
import { getActiveRentalApi, getBranchApi } from './endpoints';
import { setTransport } from './network';
import { forgetTenantInfo } from './network/tenant';
import { resetOnboardingSelection, resetOnboardingSession } from './onboarding/session';
import { cachedQueryServices } from './queries';
import { tutorialsReducer } from './tutorials';

const HOST = 'http://operator.test';
const nothing = function* () {};

/**
 * For tests: this floor of the app, talking to the local operator in the same process. What stands above is
 * played by the least that the workflows need of it.
 */
export async function installApp() {
  secrets.apiSigning = Env.API_SIGNING_SECRET ?? '';
  const operator = createOperator({ vehicles: 20 });
  await storage.clear();
  await secureStorage.clear();
  resetOnboardingSession();
  resetOnboardingSelection();
  const open = (stored?: unknown) => openApp(operator, stored);
  return {
    operator,
    open,
    /** Signs a demo rider in, closes the app and opens it again. */
    async openSignedIn(name = 'demo') {
      const app = open();
      app.dispatch(loginUser({ email: `${name}@fernwick.example`, password: 'Fernwick-1' }));
      await pass();
      const stored = JSON.parse(JSON.stringify({ auth: app.state().auth }));
      const reopened = open(stored);
      await pass();
      reopened.sent();
      reopened.navigate.mockClear();
      return reopened;
    },
  };
}

const answersArrive = async () => {
  for (let turn = 0; turn < 60; turn++) await new Promise((resolve) => setImmediate(resolve));
};
/** With fake timers that leave `setImmediate` alone: lets answers arrive, and time go by. */
export async function pass(milliseconds = 0) {
  await answersArrive();
  await jest.advanceTimersByTimeAsync(milliseconds);
  await answersArrive();
}

let running: { cancel(): void } | null = null;

/** As after closing the app: only what is stored comes back. */
function openApp({ app, state: { requests } }: ReturnType<typeof createOperator>, stored?: unknown) {
  running?.cancel();
  forgetTenantInfo();
  forgetAlerts();
  const navigate = jest.spyOn(NavigationService, 'navigate').mockReset();
  setTransport(async (request) => {
    if (!isReachable) throw new TypeError('Network request failed');
    // Builds for tests name no directory, and it then has no host of its own.
    const url = request.url.replace(/^.*(?=\/v1\/tenants\/)/, `${HOST}/directory`);
    return app.fetch(new Request(url, request));
  });
  let isReachable = true;

  const actions: UnknownAction[] = [];
  const record: Middleware = () => (next) => (action) => {
    actions.push(action as UnknownAction);
    return next(action);
  };
  const workflows = createSagaMiddleware();
  const store = configureStore({
    reducer: combineReducers<Record<string, Reducer>>({
      auth: authReducer,
      credentials: credentialsReducer,
      netInfo: netInfoReducer,
      tutorials: tutorialsReducer,
      map: (map = { appMode: '', chooseEndStationOperation: {}, setPosition: { position: '' } }) => map,
      ...Object.fromEntries(cachedQueryServices.map(({ reducerPath, reducer }) => [reducerPath, reducer])),
    }),
    middleware: (chain) =>
      chain({ serializableCheck: false, immutableCheck: false }).concat(
        workflows,
        ...cachedQueryServices.map(({ middleware }) => middleware as Middleware),
        record,
      ),
  }) as unknown as AppStore;
  connectStore(store);

  const linkRoute = jest.fn(async () => {});
  connectReach({
    applyColors: () => {},
    LinkingService: { init: () => {}, linkRoute },
    flushPendingDeepLinkEvents: () => {},
    setPosition$: nothing,
    *getBranch$() {
      yield* put(getBranchSuccess((yield* call(getBranchApi)).data));
    },
    getAllVehicles$: nothing,
    getVehiclesCategories$: nothing,
    getActiveRadar$: nothing,
    *getActiveRental$() {
      yield* put(getActiveRentalSuccess((yield* call(getActiveRentalApi)).data));
    },
    getPromotionBranch$: nothing,
    getDockingStations$: nothing,
    getAllBusinesses: () => ({ type: 'businesses' }),
    isLicenseVerifiedSelector: ({ auth }) =>
      auth.getCustomer.customer.licenseVerificationState === 'VERIFIED',
    isManuallyVerifiedSelector: () => true,
    isIdVerificationDue: () => false,
    isExternalVerificationDue: () => false,
  });

  running = workflows.run(startRoots, {
    guard: tenantGuard$,
    credentials: credentialsRoot$,
    auth: authRoot$,
    errors: globalErrorRoot$,
    network: networkRetryRoot$,
  });
  store.dispatch(loadUserCredentials());
  store.dispatch(stateRestored(stored as never));

  const setReachable = (reachable: boolean) => {
    isReachable = reachable;
    store.dispatch(setNetInfo({ type: 'wifi', isConnected: reachable, isInternetReachable: reachable }));
  };
  setReachable(true);

  return {
    store,
    dispatch: store.dispatch,
    state: (): RootState => store.getState(),
    actions,
    navigate,
    linkRoute,
    setReachable,
    /** As the splash screen does. */
    start: () => store.dispatch(isSignedIn({ firstOpen: true })),
    /** What went out since the last time, without queries. */
    sent: () => requests.splice(0).map(({ method, path }) => `${method} ${path}`),
  };
}
