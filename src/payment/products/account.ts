import { put, select, take } from 'typed-redux-saga';
import { selectBalances } from '#/backend/auth/selectors';
import { getCustomer, getCustomerFail, getCustomerSuccess } from '#/foundation/actions/auth';
import { getDefaultBalance } from '#/foundation/texts/payment-labels';
import { setSelectedBalance } from '../actions';

/** Pays the next ride from the rider's own balance, where all goes that they buy or redeem. */
export function* selectOwnBalance$() {
  const balance = getDefaultBalance(yield* select(selectBalances));
  if (balance) yield* put(setSelectedBalance(balance));
}

export function* reloadCustomer$() {
  yield* put(getCustomer());
  yield* take([getCustomerSuccess, getCustomerFail]);
}
