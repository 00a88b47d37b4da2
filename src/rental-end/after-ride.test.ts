/*
 * Runs the whole app against a simulated operator and checks what happens around the end of a
 * ride: that the parking photo can't hold the ride up, that a photo outlives a closed camera, and
 * that a dead connection is reported once. Each test signs in a rider who is already riding,
 * dispatches an action, moves the faked clock on and looks at the requests, the state or the
 * alert.
 */
import { NavigationService } from '#/foundation/navigation';
import { openAlert, pressAlertButton } from '#/platform/alert';
import { locateVehicle, submitFeedback } from '#/rental/actions';
import { endDrive } from '#/rental/end';
import { takePhoto } from '#/rental-end/after-ride';
import { createOperator, openApp, pass, uninstallApp } from '#tests/app';

const photo = { photoName: 'parking.jpg', type: 'image/jpg', uri: 'data:image/jpeg;base64,AAAA' };
/**
 * The workflow asks this after the upload to learn whether the rider still wants to end the ride,
 * so the tests open and close the camera through it.
 */
const isCameraOpen = jest.spyOn(NavigationService, 'isOpen');

beforeEach(async () => {
  // Long waits pass on the faked clock; `setImmediate` alone stays real.
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  isCameraOpen.mockReturnValue(true);
  await uninstallApp();
});

async function start() {
  const operator = createOperator({ vehicles: 20 });
  const app = await openApp(operator);
  await app.start();
  await app.signIn('riding');
  return { ...app, control: operator.control };
}

test.each([
  ['arrives', {}, true],
  ['is refused', { status: 500 }, false],
  ['takes too long', { delay: 15_000 }, false],
])('a ride ends when its photo %s', async (_, fault, hasPhoto) => {
  const { dispatch, control, state } = await start();
  const ride = state().map.allRentals[0]!;
  // The fault has to be in place before the photo is dispatched, as the upload starts at once.
  if (!hasPhoto) control.fail({ path: '/files', ...fault });
  // No `rentalId` is given, so the workflow falls back on the current ride.
  dispatch(takePhoto({ ...photo }));
  // Exactly as long as the workflow waits. The answer that takes 15 seconds loses against that
  // limit, and the ride ends without a file.
  await pass(10_000);
  const [end] = control.received(`POST /rentals/${ride.id}/operation`);
  expect(end?.body).toMatchObject({ operationType: 'END', ...(hasPhoto && { fileId: expect.anything() }) });
  // `toMatchObject` would overlook an unwanted `fileId`, so its absence is checked separately.
  expect(Object.hasOwn(end?.body as object, 'fileId')).toBe(hasPhoto);
  expect(state().map.allRentals).toEqual([]);
  expect(state().verification.takePhoto).toMatchObject({ inProgress: false, file: {} });
});

test('who closes the camera rides on, and the photo that arrives meanwhile serves the next end', async () => {
  const { dispatch, control, state } = await start();
  const ride = state().map.allRentals[0]!;
  const ends = () => control.received(`POST /rentals/${ride.id}/operation`);
  control.fail({ path: '/files', delay: 3000 });
  dispatch(takePhoto({ ...photo, rentalId: ride.id }));
  // Closed while the upload is still under way. The workflow looks at the camera after the photo
  // has arrived, at 3 seconds, and then stops short of ending the ride.
  isCameraOpen.mockReturnValue(false);
  await pass(5000);
  expect(ends()).toEqual([]);
  // No new photo is taken: the file comes from what the upload left in `givenForEnd` for this
  // ride.
  endDrive(ride.id, true);
  await pass();
  expect(ends()[0]?.body).toMatchObject({ operationType: 'END', fileId: expect.anything() });
});

test.each([
  ['honk', locateVehicle({ vehicleId: 1 })],
  ['be rated', submitFeedback({ rentalId: 1, rating: 5, ratingDescription: '' })],
])('a vehicle that can not %s on a dead line says so, once', async (_, wish) => {
  const { dispatch, intercept } = await start();
  // Gives the start of the app time to settle before the line goes dead.
  await pass(5000);
  intercept(() => Promise.reject(new TypeError('Network request failed')));
  dispatch(wish);
  await pass(1000);
  expect(openAlert()?.title).toBe('Slow internet connection');
  pressAlertButton('OK');
  // A minute later no second alert may have come up, for instance from a repeated attempt.
  await pass(60_000);
  expect(openAlert()).toBeNull();
});
