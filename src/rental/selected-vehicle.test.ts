/*
 * Runs the selection of a vehicle through the app's store against a fake backend, and checks what
 * the map state holds afterwards and which requests went out. `tap` covers the plain cases: it
 * stores the rides, selects a vehicle, waits for the areas and returns snapshots. The later tests
 * start the rider themselves, because they need several selections in a row or answers that are
 * held back. Timers are faked, so waiting means moving the clock on.
 */
import { loadKnownVehicle } from '#/backend/queries';
import type { Rental, Vehicle } from '#/foundation/records';
import { pass, settle } from '#tests/app';
import { startRider } from '#tests/backend';
import { getActiveRentalSuccess, selectSharingVehicle } from './actions';

/**
 * `details` is the backend's record and `tapped` is what the map knows. The benefits are in
 * `tapped` alone and the charge and reward stations in `details` alone, so a merged result shows
 * that both sources were used.
 */
const details = { id: 10, categoryId: 3, branchId: 2, stateOfCharge: 80, rewardStationIds: [1] };
const tapped = { id: 10, branchId: 2, benefit: 'REWARDED', benefits: ['REWARDED'] };
const usual = { priceSettingId: 5, defaultForCategoryAndBranch: true };
/**
 * The backend's list offers 4 and 5, never 6. A 6 in the result must therefore come from the
 * rental or from the tapped record.
 */
const chosen = { priceSettingId: 6 };

beforeEach(() => {
  // These three stay real so that asynchronous work which relies on them can finish while the
  // faked clock stands still.
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
});
afterEach(() => {
  jest.useRealTimers();
});

/** Areas follow once the vehicle's sheet has come up. */
const waitForAreas = () => pass(600);

/**
 * The rides go in before the selection, because the workflow reads the current rental as its first
 * step. `atOnce` is read before anything is awaited, so it shows the state before an answer can
 * arrive.
 */
async function tap(rides: object[] = [], vehicle: object = tapped) {
  const { dispatch, map, called, leave } = await startRider(({ path }) => {
    if (path.startsWith('/on-demand')) return { body: [{ priceSettingId: 4 }, usual] };
    if (path.startsWith('/rentals/1')) return { body: { id: 1, vehicle: details } };
    // Areas and reward stations share this fallback of two records. The reward test expects just
    // station 1, the one that `details` names.
    return { body: path === '/vehicles/10' ? details : [{ id: 1 }, { id: 2 }] };
  });
  dispatch(getActiveRentalSuccess(rides as Rental[]));
  dispatch(selectSharingVehicle(vehicle));
  const atOnce = map().selectedSharingVehicle;
  await waitForAreas();
  const state = map();
  leave();
  return { atOnce, state, selected: state.selectedSharingVehicle, calls: called() };
}

// The default flag decides the price, not the order: option 4 comes first in the list, yet `usual`
// with 5 is expected.
test('a tapped vehicle shows at once, then with its price, its rewards and its area', async () => {
  const { atOnce, selected, state } = await tap();
  expect(atOnce).toEqual(tapped);
  expect(selected).toEqual({ ...details, benefit: 'REWARDED', benefits: ['REWARDED'], pricingOption: usual });
  expect(state.getRewardStations).toMatchObject({ stations: [{ id: 1 }], vehicleId: 10 });
  expect(state.selectedVehicleBranchId).toBe(2);
});

// Both dispatches happen before any answer is there. One request of each kind in the log shows
// that the second asker joined the first one's question.
test('the map and the sheet ask for a tapped vehicle and its rates once', async () => {
  const { dispatch, called, leave } = await startRider(({ path }) => ({
    body: path === '/vehicles/10' ? details : [],
  }));
  dispatch(selectSharingVehicle(tapped));
  dispatch(loadKnownVehicle(tapped as unknown as Vehicle));
  await settle();
  const questions = called().filter((call) => /on-demand|vehicles\/10$/.test(call));
  expect(questions).toEqual(['GET /vehicles/10', expect.stringContaining('GET /on-demand-pricing-options')]);
  leave();
});

test('a vehicle on hold comes with its rental and keeps its rate', async () => {
  const hold = { id: 1, state: 'RESERVATION', vehicle: { id: 10 }, pricingOption: chosen };
  const { selected, calls, state } = await tap([hold]);
  expect(selected).toMatchObject({ stateOfCharge: 80, pricingOption: chosen });
  expect(calls).not.toContain('GET /vehicles/10');
  // The rewards on the map are those of the vehicle that the rider has.
  expect(state.getRewardStations.stations).toEqual([]);
});

// The chosen rate enters the store with the tapped record and has to outlast the default that is
// loaded after it.
test('a rate that the rider chose before stays', async () => {
  const { selected } = await tap([], { ...tapped, pricingOption: chosen });
  expect(selected.pricingOption).toEqual(chosen);
});

test('selecting none shows every area again', async () => {
  const { selected, state, calls } = await tap([], {});
  expect([selected, state.intersectableBranches, calls]).toEqual([{}, [], []]);
});

// The vehicle's id is ten times its branch's: 20, 30 and 20 lead to branches 2, 3 and 2. Branch 3
// fails and empties the areas, so the third step has to write them again although they were shown
// before.
test('areas that a failure has taken off the map are back with their vehicle', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const areas = [{ id: 2 }, { id: 7 }];
  const { dispatch, map, leave } = await startRider(({ path }) => {
    if (path.startsWith('/branches/3')) return { status: 500 };
    const [, id] = path.match(/^\/vehicles\/(\d+)/) ?? [];
    if (id) return { body: { ...details, id: Number(id), branchId: Number(id) / 10 } };
    return { body: path.endsWith('intersectable') ? areas : [] };
  });
  const shown: unknown[] = [];
  for (const branchId of [2, 3, 2]) {
    dispatch(selectSharingVehicle({ id: branchId * 10, branchId }));
    await waitForAreas();
    shown.push(map().intersectableBranches);
  }
  expect(shown).toEqual([areas, [], areas]);
  leave();
});

test.each([
  ['before its details are there', /^\/vehicles/],
  ['before its areas are there', /intersectable$/],
])('who turns away from a vehicle %s sees every area', async (_, slow) => {
  // Does nothing until the slow request arrives and puts its own `resolve` here.
  let answer = () => {};
  const { dispatch, map, called, leave } = await startRider(async ({ path }) => {
    if (slow.test(path)) await new Promise<void>((resolve) => (answer = resolve));
    return { body: path === '/vehicles/10' ? details : [{ id: 2 }] };
  });
  dispatch(selectSharingVehicle(tapped));
  await waitForAreas();
  // Without this check the test could pass for the wrong reason: if the slow request had never
  // been sent, `answer` would release nothing.
  expect(called().some((call) => slow.test(call.split(' ')[1] ?? ''))).toBe(true);
  dispatch(selectSharingVehicle({}));
  answer();
  await waitForAreas();
  expect(map().intersectableBranches).toEqual([]);
  leave();
});

// Both vehicles are in branch 2. The second tap comes while the first one's areas are pending, and
// must not leave the map without them. `answer` keeps the resolver of the last such request.
test('a neighbour that is tapped while the areas are on their way has them, too', async () => {
  let answer = () => {};
  const { dispatch, map, leave } = await startRider(async ({ path }) => {
    const [, id] = path.match(/^\/vehicles\/(\d+)/) ?? [];
    if (id) return { body: { ...details, id: Number(id) } };
    if (path.endsWith('intersectable')) await new Promise<void>((resolve) => (answer = resolve));
    return { body: [{ id: 2 }] };
  });
  for (const id of [10, 20]) {
    dispatch(selectSharingVehicle({ ...tapped, id }));
    await waitForAreas();
  }
  answer();
  await settle();
  expect(map().intersectableBranches).toEqual([{ id: 2 }]);
  leave();
});
