import { END_ASYNC_PAYMENT } from '#/backend/customer/sign-up-fee';
import { now } from '#/foundation/clock';
import { NavigationService } from '#/foundation/navigation';
import { readStoredTime } from '#/foundation/stored-time';
import { getCreditCards, processPaypalCard } from '#/payment/actions';
import { getAllBusinesses } from '#/profile/business/state';
import { openApp, pass, uninstallApp } from './test-app';

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

async function start() {
  const app = await openApp();
  await app.start();
  await app.signIn('business');
  return app;
}

test('the rider’s own cards don’t pay for their company', async () => {
  const { dispatch, state } = await start();
  dispatch(getCreditCards());
  dispatch(getAllBusinesses());
  await pass();
  const { creditCards, businessCreditCards } = state().payment;
  expect([creditCards.cards.length, creditCards.inProgress]).toEqual([3, false]);
  expect(businessCreditCards).toMatchObject({ businessCards: [], inProgress: false, errors: {} });
});

test('who comes back from PayPal waits for the operator to hear of it', async () => {
  const navigate = jest.spyOn(NavigationService, 'navigate').mockImplementation();
  const { dispatch } = await start();
  dispatch(processPaypalCard());
  await pass();
  expect(await readStoredTime(END_ASYNC_PAYMENT)).toBe(now() + 600_000);
  expect(navigate).toHaveBeenLastCalledWith('SignUpProcessed');
});
