import { getBookings } from '#/bookings/actions';
import { BookingService } from '#/bookings/service';
import { logoutUser } from '#/foundation/actions/auth';
import { toFailure } from '#/foundation/failure';
import { loadCustomer } from '#/onboarding/steps/provider-page';
import { openAlert } from '#/platform/alert';
import { openApp, pass, uninstallApp } from '#tests/app';
import { sendChange } from './changes';
import { getCustomerApi, uploadFileApi } from './endpoints';
import { RentalService } from './queries';

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

async function start(rider: string) {
  const app = await openApp();
  await app.start();
  await app.signIn(rider);
  app.dispatch(getBookings());
  await pass(5000);
  return { ...app, control: app.operator.control };
}
type App = Awaited<ReturnType<typeof start>>;

/** Two changes that a rider pays for, each by a hook of its screen. */
const changes = {
  'a booking that is extended'({ dispatch, state }: App) {
    const [booking] = state().bookings.getBookings.bookings;
    const endTime = new Date(Date.parse(`${booking?.endTime}`) + 30 * 60_000).toISOString();
    const { editBooking } = BookingService.endpoints;
    return dispatch(editBooking.initiate({ bookingId: Number(booking?.id), params: { endTime } }));
  },
  'the protection of a vehicle on hold'({ dispatch, state }: App) {
    const id = Number(state().map.allRentals[0]?.id);
    return dispatch(
      RentalService.endpoints.updateRental.initiate({ id, data: { additions: ['INSURANCE'] } }),
    );
  },
};

describe.each([
  ['a booking that is extended', 'booked', '/bookings/*'],
  ['the protection of a vehicle on hold', 'holding', '/rentals/*'],
] as const)('%s', (name, rider, path) => {
  test.each([
    ['after it has worked is known to have worked', 'after', undefined],
    ['before it arrived is told', 'before', 'Slow internet connection'],
  ] as const)('and whose answer gets lost %s', async (_, lost, title) => {
    const app = await start(rider);
    app.control.fail({ method: 'PATCH', path, lost });
    const sent = changes[name](app);
    for (let second = 0; second < 30; second++) await pass(1000);
    expect([Boolean((await sent).error), openAlert()?.title]).toEqual([Boolean(title), title]);
    expect(app.control.received(`PATCH ${path}`)).toHaveLength(1);
  });
});

test('a change that first looks what became of the last one isn’t made for the rider who signs in meanwhile', async () => {
  const app = await start('booked');
  app.control.fail({ method: 'PATCH', path: '/bookings/*', lost: 'before' });
  const extend = changes['a booking that is extended'];
  void extend(app);
  await pass(30_000);
  let arrive = () => {};
  app.intercept(() => new Promise((resolve) => (arrive = () => resolve(undefined))));
  void extend(app);
  await pass(1000);
  app.intercept(null);
  app.dispatch(logoutUser());
  await pass(1000);
  await app.signIn('demo');
  arrive();
  await pass(5000);
  expect(app.control.received('PATCH /bookings/*')).toHaveLength(1);
  expect(app.state().openChanges).toEqual({});
});

test.each([
  [
    'a photo',
    () => uploadFileApi({ photoName: 'CARD', type: 'image/png', uri: 'data:image/png;base64,AAAA' }),
  ],
  ['the record', () => loadCustomer()],
  [
    'the outcome of a change',
    () =>
      sendChange({
        subject: 'phone',
        send: async () => {
          throw toFailure('No answer');
        },
        find: async () => (await getCustomerApi()).data,
      }),
  ],
])('%s of a rider who has signed out meanwhile is nobody else’s', async (_, ask) => {
  const { dispatch, intercept, signIn, state } = await start('demo');
  let arrive = () => {};
  intercept(async ({ url }) => {
    if (/files|customers$/.test(url)) await new Promise<void>((resolve) => (arrive = resolve));
    return undefined;
  });
  const outcome = ask().then(
    () => 'arrived',
    (error) => toFailure(error).message,
  );
  await pass(100);
  intercept(null);
  dispatch(logoutUser());
  await pass(100);
  await signIn('business');
  arrive();
  await pass(5000);
  expect(await outcome).toBe('The rider has signed out');
  expect(state().auth.getCustomer.customer.email).toBe('business@fernwick.example');
});
