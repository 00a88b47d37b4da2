import { combineReducers, configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { logoutUser } from '#/foundation/actions/auth';
import type { Rental } from '#/foundation/records';
import type { RootState } from '#/foundation/store';
import { rentalOperation, rentalOperationSuccess } from '#/rental/actions';
import { mapReducer } from '#/rental/reducer';
import {
  type GroupActionRequest,
  groupReset,
  groupRideReducer,
  groupRideStarted,
  initialGroupRideState,
  isGroupRide,
  rentalEnded,
  rentalsListed,
  runGroupAction,
  selectIsGroupBusy,
  selectRunningGroupAction,
  vehicleQueued,
  vehicleRemoved,
  vehicleStarted,
} from './state';

const vehicle = (vehicleId: number) => ({ vehicleId, code: `V${vehicleId}`, categoryId: 1 });
const queue = (vehicleId: number) => vehicleQueued(vehicle(vehicleId));
const list = (...vehicleIds: number[]) =>
  rentalsListed(vehicleIds.map((vehicleId) => ({ vehicleId, rentalId: vehicleId * 100 })));
const start = (number: number, rentalId: number) => vehicleStarted({ number, rentalId });
const ride = (id: number) => ({ id }) as Rental;

/** The group in short: "1:V11" waits as number 1; "1=1100" is ride 1100 with that number. */
const show = (actions: UnknownAction[]) => {
  const { waiting, rentalNumbers, ended } = actions.reduce(groupRideReducer, initialGroupRideState);
  return [
    ...waiting.map(({ number, code, rentalId }) => `${number}:${code}${rentalId ? '*' : ''}`),
    ...Object.entries(rentalNumbers).map(([id, number]) => `${number}=${id}`),
    ...ended.map(({ rental }) => `-${rental.id}`),
  ].join(' ');
};

test.each([
  [
    'numbers are never given twice',
    [queue(11), queue(12), queue(13), vehicleRemoved(2), queue(14)],
    '1:V11 3:V13 4:V14',
  ],
  [
    'a vehicle joins once',
    [groupRideStarted({ seed: vehicle(11) }), groupRideStarted({ seed: vehicle(11) }), queue(11)],
    '1:V11',
  ],
  [
    'a started vehicle keeps its number and its place',
    [queue(11), queue(12), start(2, 1200)],
    '1:V11 2:V12* 2=1200',
  ],
  [
    'it leaves the queue once its ride is listed',
    [queue(11), queue(12), start(2, 1200), list(12)],
    '1:V11 2=1200',
  ],
  ['it can no longer be removed', [queue(11), start(1, 1100), vehicleRemoved(1)], '1:V11* 1=1100'],
  [
    'a vehicle started elsewhere is found by itself',
    [queue(11), list(11, 12), list(11, 12)],
    '1=1100 2=1200',
  ],
  [
    'a ride ends once',
    [list(11), rentalEnded({ rental: ride(1100) }), rentalEnded({ rental: ride(1100) })],
    '1=1100 -1100',
  ],
  ['an unknown number changes nothing', [queue(11), start(7, 700), vehicleRemoved(7)], '1:V11'],
  ['a new group starts from 1', [queue(11), groupReset(), queue(12)], '1:V12'],
])('%s', (_, actions, expected) => {
  expect(show(actions)).toBe(expected);
});

test.each([
  ['nothing', {}, [], false],
  ['an accepted set of rules', { isSetUp: true }, [], true],
  ['two rides', {}, [1, 2], true],
  ['a ride beside one that ended', { ended: [{ rental: ride(1) }] }, [2], true],
  ['a ride that is running after all', { ended: [{ rental: ride(1) }] }, [1], false],
  ['one that ended, and nothing else', { ended: [{ rental: ride(1) }] }, [], false],
])('%s makes a group: %#', (_, group, running, expected) => {
  expect(isGroupRide({ ...initialGroupRideState, ...group }, running.map(ride))).toBe(expected);
});

describe('one task at a time', () => {
  function open() {
    const store = configureStore({
      reducer: combineReducers({ map: mapReducer, groupRide: groupRideReducer }),
      middleware: (chain) => chain({ serializableCheck: false, immutableCheck: false }),
    });
    const state = () => store.getState() as RootState;
    const run = (request: Pick<GroupActionRequest, 'task'>, rentalId = 1) =>
      store.dispatch(
        runGroupAction({ kind: 'park', rentalId, ...request }) as never,
      ) as unknown as Promise<unknown>;
    return { store, state, run };
  }
  /** A task that ends when the test says so. */
  function task() {
    let end = () => {};
    const running = new Promise<void>((resolve) => {
      end = resolve;
    });
    return { task: jest.fn(() => running), end: () => end() };
  }

  test('what comes meanwhile is dropped, and a failure frees the way', async () => {
    const { state, run } = open();
    const [first, second] = [task(), task()];
    const running = run(first);
    await run(second, 2);
    expect(second.task).not.toHaveBeenCalled();
    expect(selectRunningGroupAction(state())).toMatchObject({ kind: 'park', rentalId: 1 });
    first.end();
    await running;
    await run({ task: () => Promise.reject(new Error('No')) });
    expect(selectIsGroupBusy(state())).toBe(false);
  });

  test('the row stays busy until the operation that its task began has ended', async () => {
    const { state, run, store } = open();
    await run({ task: async () => store.dispatch(rentalOperation({ rentalId: 1, state: 'PARK' })) });
    expect(selectRunningGroupAction(state())).toMatchObject({ rentalId: 1, isTaskRunning: false });
    store.dispatch(rentalOperationSuccess(ride(1)));
    expect(selectRunningGroupAction(state())).toBeNull();
  });

  test('a task that outlives its group doesn’t free the next one’s', async () => {
    const { state, run, store } = open();
    const [old, current] = [task(), task()];
    const ending = run(old);
    store.dispatch(logoutUser());
    expect(state().groupRide).toEqual(initialGroupRideState);
    run(current, 2);
    old.end();
    await ending;
    expect(selectIsGroupBusy(state())).toBe(true);
  });
});
