import { put, select, take } from 'typed-redux-saga';
import { selectBalances } from '#/backend/auth/selectors';
import { getCustomer, getCustomerFail, getCustomerSuccess } from '#/foundation/actions/auth';
import { getDefaultBalance } from '#/foundation/texts/payment-labels';
import { setSelectedBalance } from '../actions';

/** What the rider buys or redeems goes to their own balance, and the next ride is paid from there. */
export function* selectOwnBalance$() {
  const balance = getDefaultBalance(yield* select(selectBalances));
  if (balance) yield* put(setSelectedBalance(balance));
}

export function* reloadCustomer$() {
  yield* put(getCustomer());
  yield* take([getCustomerSuccess, getCustomerFail]);
}
