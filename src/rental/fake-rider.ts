import type { UnknownAction } from '@reduxjs/toolkit';
import { runSaga, stdChannel } from 'redux-saga';
import { slices } from '#/app/slices';
import { type Sent, signIn, startFakeBackend } from '#/backend/network/fake-backend';
import { baseApi } from '#/backend/queries/base';
import { dockingReducer } from '#/bookings/docking-stations';
import { dockingRoot$ } from '#/bookings/docking-workflows';
import { bookingsReducer } from '#/bookings/state';
import { isSignedInSuccess, logoutUser } from '#/foundation/actions/auth';
import type { AppStore } from '#/foundation/store';
import { startRoots } from '#/foundation/workflow';
import { businessReducer } from '#/profile/business/state';
import { damageReducer } from '#/rental-end/damage';
import { globalErrorRoot$ } from '#/session/failures';
import { mapReducer } from './reducer';
import { mapRoot$ } from './root-workflow';

const reducers = {
  map: mapReducer,
  docking: dockingReducer,
  damage: damageReducer,
  verification: slices.verification,
  bookings: bookingsReducer,
  business: businessReducer,
  [baseApi.reducerPath]: baseApi.reducer,
};

/** Runs the workflows of the map and the rides on a store that was made without any. */
function runRideWorkflows(store: AppStore) {
  const channel = stdChannel();
  const { dispatch } = store;
  store.dispatch = ((action: UnknownAction) => {
    const result = dispatch(action);
    channel.put(action);
    return result;
  }) as AppStore['dispatch'];
  const io = { channel, dispatch: store.dispatch as (action: unknown) => void, getState: store.getState };
  runSaga(io, startRoots, { map: mapRoot$, docking: dockingRoot$, errors: globalErrorRoot$ });
}

type Answers = NonNullable<Parameters<typeof startFakeBackend>[0]>;
export type Reply = Awaited<ReturnType<Answers>>;

/** The calls that find the operator are answered as ever. */
const isOfRider = ({ service, path }: Sent) =>
  service !== 'directory' && path.length > 1 && !/auth/.test(path);

/** For tests: a rider with the real state and workflows, and a backend that answers what the test says. */
export async function startRider(answers: Answers = () => undefined) {
  const backend = await startFakeBackend(
    (request) => (isOfRider(request) ? answers(request) : undefined),
    reducers,
  );
  const { store } = backend;
  runRideWorkflows(store);
  signIn(store, 3600, 7200);
  store.dispatch(isSignedInSuccess());
  return {
    ...backend,
    dispatch: store.dispatch,
    map: () => store.getState().map,
    /** Without the query. */
    called: () => backend.requests().map(({ method, path }) => `${method} ${path.replace(/\?.*/, '')}`),
    /** Ends everything that still runs or waits. */
    leave: () => store.dispatch(logoutUser()),
  };
}

/** Lets everything happen that waits for no timer. */
export async function settle() {
  for (let turn = 0; turn < 50; turn++) await new Promise((resolve) => setImmediate(resolve));
}
