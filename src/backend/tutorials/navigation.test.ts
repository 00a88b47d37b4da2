import { combineReducers, configureStore } from '@reduxjs/toolkit';
import { getCustomerSuccess } from '#/foundation/actions/auth';
import type { CustomTutorial } from '#/foundation/records';
import { type AppStore, connectStore } from '#/foundation/store';
import { storage } from '#/platform/storage';
import { authReducer } from '../auth/reducer';
import { dismissTutorial, persistTutorialSeenForUser } from './memory';
import { findPreRentalTutorial, navigateToCustomTutorial, type TutorialTrigger } from './navigation';
import { tutorialsReducer } from './state';

const start = () => {
  const reducer = combineReducers({ auth: authReducer, tutorials: tutorialsReducer });
  const store = configureStore({ reducer });
  connectStore(store as unknown as AppStore);
  return store;
};

let riders = 0;
beforeEach(async () => {
  await storage.clear();
  start().dispatch(getCustomerSuccess({ id: ++riders }));
});

const slides = [{ title: 'Hello' }];
const open = async (trigger: TutorialTrigger, tutorial: Partial<CustomTutorial>, force = false) => {
  const navigate = jest.fn();
  const list = [{ id: 1, trigger: [trigger], slides, ...tutorial }];
  const opened = await navigateToCustomTutorial(list, trigger, false, { navigate }, force);
  expect(navigate).toHaveBeenCalledTimes(opened ? 1 : 0);
  return opened;
};

/** Whether the tutorial shows again in the same run, and again after a restart. */
test.each<[TutorialTrigger, Partial<CustomTutorial>, boolean, boolean]>([
  ['VEHICLE_SELECTION', { singleView: true }, false, false],
  ['VEHICLE_SELECTION', {}, true, true],
  ['FIRST_RENTAL', { singleView: false }, false, false],
  ['APP_START', { singleView: true }, false, false],
  ['APP_START', { singleView: false }, false, true],
])('%s with %j opens again: %s, %s', async (trigger, kind, sameRun, nextRun) => {
  expect(await open(trigger, kind)).toBe(true);
  expect(await open(trigger, kind)).toBe(sameRun);
  start();
  expect(await open(trigger, kind)).toBe(nextRun);
});

test.each([
  ['once for each rider', {}],
  ['once a run where the operator wants it again', { singleView: false }],
])('the menu tutorial opens %s', async (_, kind) => {
  expect([await open('MENU', kind), await open('MENU', kind)]).toEqual([true, false]);
  start().dispatch(getCustomerSuccess({ id: ++riders }));
  expect(await open('MENU', kind)).toBe(true);
  await persistTutorialSeenForUser(1);
  expect(await open('MENU', kind)).toBe(false);
});

test('a tutorial without slides opens nothing and leaves the rider where they are', async () => {
  expect(await open('FIRST_RENTAL', { slides: [] })).toBe(false);
});

test('dismissing tutorial 12 hides neither 1 nor 2', async () => {
  const tutorials = [12, 1, 2].map((id) => ({
    id,
    trigger: ['START_RENTAL'],
    slides,
    vehicleCategoryIds: [5],
  }));
  await dismissTutorial(12);
  expect(await findPreRentalTutorial(tutorials, 'START_RENTAL', 5)).toMatchObject({ id: 1 });
  await dismissTutorial(1);
  expect(await findPreRentalTutorial(tutorials, 'START_RENTAL', 5)).toMatchObject({ id: 2 });
  expect(await findPreRentalTutorial(tutorials, 'START_RENTAL', 6)).toBeUndefined();
});
