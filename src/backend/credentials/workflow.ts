/*
 * Begins to follow the other tabs, then has the stored tokens loaded into the store whenever
 * loadUserCredentials is dispatched.
 */
import { call } from 'typed-redux-saga';
import { loadUserCredentials } from '#/foundation/actions/credentials';
import { watch } from '#/foundation/workflow';
import { followOtherTabs, loadCredentials } from './tokens';

export function* loadUserCredentials$() {
  yield* call(loadCredentials);
}

export function* credentialsRoot$() {
  yield* call(followOtherTabs);
  yield* watch('latest', loadUserCredentials, loadUserCredentials$);
}
