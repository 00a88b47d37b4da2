/*
 * Runs the damage workflows through the whole app against a simulated operator, and checks the
 * store, the requests received and the screens closed. `start` signs in a rider who has a ride and
 * returns the handles for all this. Navigation is replaced by mocks: `shown` says which screen is
 * in front, and the calls of `back` and `go` tell what the app wanted to do. Nothing moves `shown`
 * by itself, so a test sets it before it dispatches.
 */
import { act, renderHook } from '@testing-library/react-native';
import { navigationRef } from '#/foundation/navigation';
import { openAlert } from '#/platform/alert';
import { preRentalDamageReportCancelled, preRentalDamageReportOpened } from '#/rental/actions';
import {
  addSavedPart,
  getDamages,
  removeSavedPart,
  reportDamage,
  resetImagesAndFiles,
  setImagesUri,
  takePhotoDamage,
} from '#/rental-end/damage';
import { usePreRentalDamageReportReopen } from '#/rental-end/reopen-damage-report';
import { createOperator, openApp, pass, uninstallApp } from '#tests/app';

const photo = { photoName: 'damage.jpg', type: 'image/jpg', uri: 'data:image/jpeg;base64,AAAA' };
/** The screen in front. */
let shown = 'Map';
/**
 * Only records the call. The screen in front stays the same afterwards, and `shown` even keeps its
 * value into the next test, so tests that count these calls set it themselves.
 */
const back = jest.spyOn(navigationRef, 'goBack').mockImplementation();
jest.spyOn(navigationRef, 'isReady').mockReturnValue(true);
jest.spyOn(navigationRef, 'canGoBack').mockReturnValue(true);
jest.spyOn(navigationRef, 'getCurrentRoute').mockImplementation(() => ({ key: shown, name: shown }));
const go = jest.spyOn(navigationRef, 'dispatch').mockImplementation();

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

async function start() {
  const operator = createOperator({ vehicles: 20 });
  const app = await openApp(operator);
  await app.start();
  await app.signIn('riding');
  // Forgets what happened during start and sign-in, so that the counts below belong to the test
  // alone.
  back.mockClear();
  const vehicle = app.state().map.allRentals[0]?.vehicle;
  if (!vehicle) throw new Error('The rider has no ride');
  return { ...app, control: operator.control, vehicleId: vehicle.id };
}

test('riders see the damages of their own ride, and those of any other vehicle', async () => {
  const { dispatch, state, control, vehicleId } = await start();
  const other = state().map.getAllVehicles.vehicles.find(({ id }) => id !== vehicleId)?.id ?? 0;
  for (const id of [vehicleId, other]) {
    dispatch(getDamages({ vehicleId: id }));
    await pass();
  }
  // `flatMap` filters and maps at once: a path that doesn't match becomes an empty list and
  // vanishes. The comparison is exact, so a second request for either vehicle would fail the test
  // too.
  const asked = control.received().flatMap(({ path }) => (path.endsWith('/damages') ? path : []));
  expect(asked).toEqual([`/rentals/${state().map.allRentals[0]?.id}/damages`, `/vehicles/${other}/damages`]);
});

test('a photo that is still on its way when the rider gives up stays out of the next report', async () => {
  const { dispatch, state, control } = await start();
  shown = 'DamageTakePhoto';
  dispatch(takePhotoDamage(photo));
  await pass();
  expect(state().damage.takePhotoDamage.file).toHaveLength(1);
  expect(back).toHaveBeenCalledTimes(1);

  // The upload now takes 3000 ms. The rider gives up after 1000, and the 5000 that follow go well
  // past the moment at which the answer would have come.
  control.fail({ path: '/files', delay: 3000 });
  dispatch(takePhotoDamage(photo));
  await pass(1000);
  dispatch(resetImagesAndFiles());
  await pass(5000);
  expect(state().damage.takePhotoDamage).toMatchObject({ file: [], inProgress: false });
  // Still the one call from the first photo: the abandoned one must not close a screen that the
  // rider has opened since.
  expect(back).toHaveBeenCalledTimes(1);
});

test('a photo that didn’t arrive leaves the report, and those before it stay', async () => {
  const { dispatch, state, control } = await start();
  const send = async (uri: string) => {
    dispatch(setImagesUri(uri));
    dispatch(takePhotoDamage({ ...photo, uri }));
    await pass();
  };
  await send(photo.uri);
  control.fail({ path: '/files', status: 500 });
  await send('data:image/jpeg;base64,BBBB');
  // The second picture was added before its upload and has to go again when that fails. The first
  // keeps both its picture and its stored file.
  expect(state().damage.imagesUri).toEqual([photo.uri]);
  expect(state().damage.takePhotoDamage).toMatchObject({ inProgress: false, file: [expect.anything()] });
});

test.each([
  ['closes the description', 'DamageDescription', 1],
  ['leaves any other screen open', 'DamageReport', 0],
])('a report that has arrived %s', async (_, screen, closed) => {
  const { dispatch, state, vehicleId } = await start();
  const report = { vehicleId, part: 'bell', description: 'Silent', files: [], savedImages: [photo.uri] };
  // The same report runs with two different screens in front. Only the description may be closed;
  // the thanks and the saved part come either way.
  shown = screen;
  dispatch(reportDamage(report));
  await pass();
  expect(back).toHaveBeenCalledTimes(closed);
  expect(openAlert()?.title).toBe('Thank you for reporting');
  expect(state().damage.savedParts[vehicleId]).toEqual({ bell: [report] });
});

test('a part that was taken back can be reported anew', async () => {
  const { dispatch, state, vehicleId } = await start();
  const report = { vehicleId, part: 'bell', description: 'Silent', files: [], savedImages: [photo.uri] };
  const saved = () => state().damage.savedParts[vehicleId];
  // Taking back a part that was never saved comes first, to show that it does no harm to what is
  // added afterwards.
  dispatch(removeSavedPart(report));
  dispatch(addSavedPart(report));
  dispatch(addSavedPart(report));
  dispatch(removeSavedPart(report));
  // One removal is enough after adding the same report twice. The part's key stays with null,
  // which is why readers of `savedParts` have to reckon with null as well as with lists.
  expect(saved()).toEqual({ bell: null });
  dispatch(addSavedPart(report));
  expect(saved()).toEqual({ bell: [report] });
});

test.each(['after', 'gateway'] as const)(
  'a report that has arrived, though its answer got lost (%s), is neither told as failed nor sent again',
  async (lost) => {
    const { dispatch, state, control, vehicleId } = await start();
    dispatch(takePhotoDamage(photo));
    await pass();
    // The photo's id is needed here: it is by this id that the workflow finds the report among the
    // vehicle's damages when the answer is lost.
    const files = state().damage.takePhotoDamage.file.map(({ id }) => ({ id }));
    control.fail({ method: 'POST', path: '/vehicles/*/damages', lost });
    dispatch(reportDamage({ vehicleId, part: 'bell', description: 'Silent', files, savedImages: [] }));
    await pass(5000);
    expect(openAlert()?.title).toBe('Thank you for reporting');
    // A single request shows that the report was recognised as arrived and not simply sent a
    // second time.
    expect(control.received('POST /vehicles/*/damages')).toHaveLength(1);
  },
);

test('a look at the damages goes on after a restart, unless it is open already', async () => {
  const { dispatch, state } = await start();
  const ride = state().map.allRentals[0];
  // Mounts the hook afresh, as happens when the signed-in app appears, and returns the payloads of
  // the navigation it asked for. Clearing `go` first keeps the two rounds below apart.
  const showSignedInApp = async () => {
    go.mockClear();
    renderHook(usePreRentalDamageReportReopen);
    await act(pass);
    return go.mock.calls.map(([action]) => (action as { payload?: object }).payload);
  };
  dispatch(preRentalDamageReportOpened(ride?.id));
  // The look is marked as open, so the hook must not open it again on top.
  expect(await showSignedInApp()).toEqual([]);
  dispatch(preRentalDamageReportCancelled());
  const { id: vehicleId, categoryId } = ride?.vehicle ?? {};
  // The hook has to rebuild these from the ride, as nobody passes them in: the mode that makes the
  // ride wait, and the ids of the rental, vehicle and category.
  const params = { mode: 'preRental', rentalId: ride?.id, vehicleId, categoryId };
  expect(await showSignedInApp()).toEqual([expect.objectContaining({ name: 'DamageReport', params })]);
});
