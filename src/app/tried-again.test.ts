import { SubscriptionsService } from '#/backend/queries';
import { getBookings } from '#/bookings/actions';
import { getCustomer } from '#/foundation/actions/auth';
import { NavigationService } from '#/foundation/navigation';
import { delay } from '#/foundation/values';
import { addCreditCard, getCreditCards, payUnpaidInvoices, requestUnpaidInvoices } from '#/payment/actions';
import { buyPackage } from '#/payment/products/packages';
import { getConstraintVouchers, redeemVoucher } from '#/payment/products/vouchers';
import { openAlert, pressAlertButton } from '#/platform/alert';
import {
  bookingVehicle,
  createReservation,
  extendReservationTime,
  getActiveRental,
  getRentalFor6sec,
} from '#/rental/actions';
import { openApp, pass, uninstallApp } from '#tests/app';
import { vehiclesOf } from '../../sandbox/fleet/vehicles';
import { owe } from '../../sandbox/money/invoices';
import { currentRides } from '../../sandbox/rides/rides';

jest.spyOn(NavigationService, 'navigate').mockImplementation();

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

async function start(name: string) {
  const app = await openApp();
  await app.start();
  await app.signIn(name);
  await pass(5000);
  const { control } = app.operator;
  const rider = control.rider(`${name}@fernwick.example`)!;
  if (name === 'owing') owe(rider, 'Second ride', 9);
  /** All that the screens ask for by themselves while the rider looks at them. */
  const refresh = () => {
    const { invalidateTags } = SubscriptionsService.util;
    const lists = [getActiveRental(), getBookings(), requestUnpaidInvoices(), getConstraintVouchers()];
    for (const list of lists) app.dispatch(list);
    app.dispatch(getCustomer());
    app.dispatch(getCreditCards());
    app.dispatch(invalidateTags(['UserSubscription']));
  };
  void app.dispatch(SubscriptionsService.endpoints.getUserSubscriptions.initiate());
  refresh();
  app.dispatch(getRentalFor6sec());
  await pass(1000);
  return { ...app, control, rider, refresh };
}
type App = Awaited<ReturnType<typeof start>>;

const buy = (packageCode: string, more = {}) => buyPackage({ packageToBuy: { packageCode, ...more } });
/** Each time that the rider says yes, there is another token. */
const apple = () => ({ token: `${Math.random()}`, paymentType: 'APPLEPAY' });
const charges = ({ control, rider }: App) => control.charges(rider).map(({ title }) => title);
const inDays = (days: number) =>
  new Date(Math.ceil(Date.now() / 3.6e6) * 3.6e6 + days * 86.4e6).toISOString();

/** What riders pay for: who they are, the call that costs, their press, and what they have in the end. */
const purchases: Record<string, [string, RegExp, (app: App) => unknown, (app: App) => unknown, unknown]> = {
  'more time for a hold': [
    'holding',
    /buy-reservation/,
    ({ dispatch, state }) =>
      dispatch(extendReservationTime({ rentalId: Number(state().map.allRentals[0]?.id), time: 15 })),
    ({ rider }) => currentRides(rider)[0]?.reservationCost,
    50,
  ],
  'a paid hold': [
    'demo',
    /\/rentals$/,
    ({ control, dispatch }) => {
      const vehicle = vehiclesOf(control.tenant()).findLast(({ categoryId }) => categoryId === 1);
      dispatch(createReservation({ startRentalState: 'RESERVATION', vehicleId: vehicle?.id }));
    },
    ({ rider }) => currentRides(rider).length,
    1,
  ],
  'open invoices': [
    'owing',
    /invoices\/retry/,
    ({ dispatch }) => dispatch(payUnpaidInvoices()),
    charges,
    ['Ride to the harbour', 'Second ride'],
  ],
  'a package': [
    'demo',
    /packages\/buy/,
    ({ dispatch }) => dispatch(buy('MINUTES100')),
    charges,
    ['100 minutes'],
  ],
  'a package by Apple Pay': [
    'demo',
    /packages\/buy/,
    ({ dispatch }) => dispatch(buy('MINUTES100', apple())),
    charges,
    ['100 minutes'],
  ],
  'a package, first by card and then by Apple Pay,': [
    'demo',
    /packages\/buy/,
    ({ dispatch, state }) => dispatch(buy('MINUTES100', state().openPurchases.MINUTES100 && apple())),
    charges,
    ['100 minutes'],
  ],
  'a ride pass': [
    'demo',
    /packages\/buy/,
    ({ dispatch }) => dispatch(buy('DAYPASS', { timePass: true })),
    charges,
    ['Day pass'],
  ],
  'the sign-up fee': [
    'fee',
    /packages\/buy/,
    ({ dispatch }) => dispatch(buy('SIGNUP')),
    charges,
    ['Sign-up fee'],
  ],
  'a membership': [
    'demo',
    /subscriptions\/buy/,
    ({ dispatch }) => dispatch(SubscriptionsService.endpoints.buySubscription.initiate('EVERYDAY')),
    charges,
    ['Everyday'],
  ],
  'another membership': [
    'member',
    /switch$/,
    ({ dispatch, state }) => {
      const held = SubscriptionsService.endpoints.getUserSubscriptions.select()(state()).data?.[0];
      const change = {
        id: Number(held?.id ?? 1),
        targetSubscriptionCode: 'EVERYDAY',
        switchImmediately: true,
      };
      return dispatch(SubscriptionsService.endpoints.switchSubscription.initiate(change));
    },
    charges,
    ['Everyday'],
  ],
  'a card': [
    'demo',
    /payment\/cc$/,
    ({ dispatch }) => dispatch(addCreditCard({ token: `${Math.random()}-1881`, card: '1881' })),
    ({ state }) => state().payment.creditCards.cards.filter(({ last4 }) => last4 === '1881').length,
    1,
  ],
  'a voucher': [
    'demo',
    /vouchers\/redeem/,
    ({ dispatch }) => dispatch(redeemVoucher({ voucherCode: 'WELCOME' })),
    ({ state }) =>
      state().voucher.getConstraintVouchers.vouchers?.filter(({ name }) => name === 'Welcome credit').length,
    1,
  ],
  'a booking': [
    'demo',
    /\/bookings$/,
    ({ dispatch }) =>
      dispatch(
        bookingVehicle({
          branchId: 12,
          vehicleCategoryId: 5,
          startTime: inDays(3),
          endTime: inDays(4),
          navigation: { navigate() {} },
        }),
      ),
    ({ state }) => state().bookings.getBookings.bookings.length,
    4,
  ],
};

/** What comes between a press and its answer, and the seconds until the rider tries again. */
const troubles = {
  /** The operator does it, knows no call by its key, and the line is dead for a while. */
  'in a tunnel': [
    30,
    async (app: App, request: Request) => {
      app.setReachable(false);
      setTimeout(() => app.setReachable(true), 12_000);
      await app.operator.app.fetch(request);
      throw new TypeError('Network request failed');
    },
  ],
  /** The operator is still at it when the rider tries again. */
  'at a slow operator': [
    5,
    async () => {
      await delay(40_000);
      return undefined;
    },
  ],
} as const;

const cases = Object.keys(purchases).flatMap((name) =>
  Object.keys(troubles).map((trouble) => [name, trouble as keyof typeof troubles] as const),
);

test.each(cases)('%s %s is paid once, though the rider was told to try again', async (name, trouble) => {
  const [rider, call, press, count, paid] = purchases[name]!;
  const [pause, answer] = troubles[trouble];
  const app = await start(rider);
  let isFirst = true;
  app.intercept(async (request) => {
    if (trouble === 'in a tunnel') request.headers.delete('Idempotency-Key');
    if (request.method !== 'POST' || !call.test(new URL(request.url).pathname) || !isFirst) return undefined;
    isFirst = false;
    return answer(app, request);
  });
  const told: string[] = [];
  const wait = async (seconds: number) => {
    for (let second = 1; second <= seconds; second++) {
      await pass(1000);
      if (second % 5 === 0) app.refresh();
      for (let alert = openAlert(); alert; alert = openAlert()) {
        told.push(alert.title);
        pressAlertButton(alert.buttons.at(-1)?.text ?? '');
      }
    }
  };
  press(app);
  for (let second = 0; second < 30 && !told.length; second++) await wait(1);
  expect(told).toEqual([expect.stringMatching(/^(Slow internet connection|Payment processing)$/)]);
  await wait(pause);
  // Nobody presses again who has read that it was paid after all.
  if (told.length === 1) press(app);
  await wait(62);
  expect(count(app)).toEqual(paid);
});
