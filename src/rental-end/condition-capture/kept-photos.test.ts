/*
 * Checks how the photos of a ride's end are delivered, kept and dropped, with the app running
 * against a simulated operator. Every test starts from open(), which gives a rider with a running
 * ride, and then moves a faked clock to let uploads arrive, hang or fail. What counts in the end
 * is which calls the operator has received.
 */
import { logoutUser } from '#/foundation/actions/auth';
import type { Rental } from '#/foundation/records';
import { getActiveRentalSuccess } from '#/rental/actions';
import { openSignedIn, pass, uninstallApp } from '#tests/app';
import { deliverPhotos, keptPhotosOf } from './kept-photos';

beforeEach(async () => {
  // setImmediate stays real, so that work waiting on it can go on while the other timers stand
  // still.
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

/**
 * The contents have to differ: arrived photos are remembered by their uri, and equal ones would
 * share one entry.
 */
const uris = ['AAAA', 'AAAB', 'AAAC', 'AAAD'].map((content) => `data:image/jpeg;base64,${content}`);

/** A rider who ends a ride and has photographed all corners. */
async function open() {
  const app = await openSignedIn(undefined, 'riding');
  await app.start();
  await pass(5000);
  const ride = () => app.state().map.allRentals[0] as Rental;
  const outcome = { of: 'nothing yet' as unknown };
  const { id } = ride();
  // Starts a delivery without awaiting it, moves the clock, and gives the count, the error's
  // message or 'nothing yet'. Awaiting it directly would hang, as only pass() moves the time. An
  // earlier delivery that settles late writes to the same outcome.
  const deliver = async (seconds: number) => {
    outcome.of = 'nothing yet';
    deliverPhotos(id, uris).then(
      (count) => Object.assign(outcome, { of: count }),
      (error) => Object.assign(outcome, { of: error.message }),
    );
    await pass(seconds * 1000);
    return outcome.of;
  };
  return { app, id, ride, deliver, received: app.operator.control.received };
}

test('photos on a dead line are given up after half a minute, and only those that are missing are sent again', async () => {
  const { app, id, deliver, received } = await open();
  let uploads = 0;
  app.intercept(async ({ url }) => {
    // The counter lets calls 1 and 2 through; from the third on they never settle.
    if (url.includes('/files') && ++uploads > 2) await new Promise(() => {});
    return undefined;
  });
  expect(await deliver(25)).toBe('nothing yet');
  expect(await deliver(32)).toMatch(/abort/);
  expect(keptPhotosOf(id)).toEqual(uris);

  app.intercept(null);
  expect(await deliver(5)).toBe(4);
  // Two from the first try and two from now: the hanging calls never reached the operator.
  expect(received('POST /files')).toHaveLength(4);
  expect(new Set(received('POST /rentals/*/files')[0]?.body as number[]).size).toBe(4);
});

test('a lost call after the photos is sent again, and the ride gets them once', async () => {
  const { app, deliver, received } = await open();
  app.operator.control.fail({ path: '/rentals/*/files', lost: 'after', times: 2 });
  expect(await deliver(60)).not.toBe(4);
  expect(await deliver(5)).toBe(4);
  const calls = received('POST /rentals/*/files');
  // Each repeat names the same files, so one set of bodies remains.
  expect(new Set(calls.map(({ body }) => JSON.stringify(body))).size).toBe(1);
  expect(received('POST /files')).toHaveLength(4);
  // The photos have arrived: the ride's next end doesn't ask for them.
  expect(await deliver(5)).toBe(4);
  // A delivered set returns its count at once, without another call.
  expect(received('POST /rentals/*/files')).toHaveLength(calls.length);
});

test('a photo whose rider signs out on the way isn’t sent for the next one', async () => {
  const { app, deliver, received } = await open();
  let arrive = () => {};
  // Holds every upload until arrive() is called, which happens only after the next rider has
  // signed in.
  const line = new Promise<undefined>((resolve) => (arrive = () => resolve(undefined)));
  app.intercept(async ({ url }) => (url.includes('/files') ? line : undefined));
  await deliver(5);
  app.dispatch(logoutUser());
  await pass(1000);
  await app.signIn('demo');
  arrive();
  await pass(60_000);
  // The uploads already under way still arrive, but the call that would add them to the ride isn't
  // made.
  expect(received('POST /files')).toHaveLength(4);
  expect(received('POST /rentals/*/files')).toHaveLength(0);
});

test('photos count only where they were taken', async () => {
  const { app, id, ride, deliver } = await open();
  await deliver(5);
  expect(keptPhotosOf(id)).toEqual(uris);
  const [longitude = 0, latitude = 0] = ride().vehicle!.position.coordinates;
  // A shift of 0.001 degrees of latitude is about 111 metres.
  const position = { type: 'Point', coordinates: [longitude, latitude + 0.001] };
  await pass(15_000);
  app.dispatch(getActiveRentalSuccess([{ ...ride(), vehicle: { ...ride().vehicle, position } } as Rental]));
  expect(keptPhotosOf(id)).toBeUndefined();
});
