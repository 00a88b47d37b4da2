import { configureStore, type Middleware } from '@reduxjs/toolkit';
import { setAutoFreeze } from 'immer';
import createSagaMiddleware from 'redux-saga';
import { setupListeners } from '#/backend/credentials';
import { cachedQueryServices } from '#/backend/queries';
import { loginUser, setInitialIsSignedInProgress, signUpCustomer } from '#/foundation/actions/auth';
import { loadUserCredentials } from '#/foundation/actions/credentials';
import { captureException } from '#/foundation/crash-reports';
import { type AppStore, connectStore } from '#/foundation/store';
import { listenerMiddleware } from '#/foundation/workflow/listeners';
import * as payment from '#/payment/actions';
import { offlineGuard } from './offline-guard';
import { createRootReducer, startPersistence } from './persistence';
import { connectRooms } from './reach';
import { rootWorkflow } from './root-workflow';

// Freezing finds code that changes the state by mistake. With a town full of vehicles it takes a phone too
// long.
setAutoFreeze(__DEV__);

/**
 * Actions that carry passwords, cards or their tokens. Developer tools, which would keep them, don't get to
 * see these.
 */
const secret: string[] = [
  loginUser.type,
  signUpCustomer.type,
  payment.getAdyenToken.type,
  payment.getCheckoutToken.type,
  payment.addCreditCard.type,
  payment.addBusinessCreditCard.type,
  payment.addApplePay.type,
];

/**
 * A query service says by an action also that it needn't ask, since the answer is there or on its way. A sheet that
 * opens has dozens of these, and they are news for nobody else.
 */
const isNews = (action: unknown) => !(action as { meta?: { condition?: boolean } }).meta?.condition;

const onlyNews =
  (part: Middleware): Middleware =>
  (api) =>
  (next) => {
    const handle = part(api)(next);
    return (action) => (isNews(action) ? handle(action) : next(action));
  };

const reduceNews: Middleware = () => (next) => (action) => (isNews(action) ? next(action) : action);

/**
 * Makes the app's state and starts all that runs on it. An action passes the guard and the reducers first,
 * then the listeners hear of it, and last the workflows.
 */
export function createStore() {
  const workflows = createSagaMiddleware({
    onError: (error, { sagaStack }) =>
      captureException(error, sagaStack, { title: 'WorkflowError', fingerprint: ['workflow-runner'] }),
  });
  const store = configureStore({
    reducer: createRootReducer(),
    devTools: __DEV__ && { predicate: (_, { type }) => !secret.includes(type) },
    middleware: (chain) =>
      chain({ serializableCheck: false, immutableCheck: false }).concat(
        onlyNews(workflows),
        onlyNews(listenerMiddleware.middleware),
        ...cachedQueryServices.map(({ middleware }) => middleware),
        offlineGuard,
        reduceNews,
      ),
  });
  connectStore(store as AppStore);
  connectRooms();

  const stopRefetching = setupListeners(store.dispatch);
  store.dispatch(setInitialIsSignedInProgress());
  const running = workflows.run(rootWorkflow);
  store.dispatch(loadUserCredentials());

  return {
    store,
    /** Reads the stored state, from which the app goes on. */
    restore: () => startPersistence(store),
    /** Ends all that runs on the state; for tests, before they start the next app. */
    close() {
      running.cancel();
      stopRefetching();
    },
  };
}
