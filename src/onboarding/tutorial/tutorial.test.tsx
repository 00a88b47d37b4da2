/*
 * Mounts the tutorial in a real navigator, above a map screen, and works it by presses. `open`
 * sets up the storage, the store, the signed-in rider and the navigation anew for each test. The
 * tests then look at the routes that remain, at what is stored for rider 5 and tutorial 12, and at
 * whether the checkbox is offered.
 */
import { NavigationContainer } from '@react-navigation/native';
import { combineReducers, configureStore } from '@reduxjs/toolkit';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { authReducer } from '#/backend/auth/reducer';
import {
  getMenuTutorialState,
  getMenuTutorialStorageKey,
  type TutorialParams,
  tutorialsReducer,
} from '#/backend/tutorials';
import { getCustomerSuccess } from '#/foundation/actions/auth';
import { AppsFlyerService } from '#/foundation/analytics/attribution';
import { AppStack, NavigationService, navigationRef } from '#/foundation/navigation';
import { type AppStore, connectStore } from '#/foundation/store';
import { storage } from '#/platform/storage';
import { Tutorial, TutorialTestID, tutorialNavigationOptions } from '.';

const Nothing = () => null;
/**
 * Lists the stack from the bottom up, so the last name is the screen in view.
 */
const openRoutes = () => navigationRef.getRootState()?.routes.map(({ name }) => name);

async function open(params?: TutorialParams) {
  // A wish kept by an earlier test would otherwise still be there for the next one.
  await storage.clear();
  const reducer = combineReducers({ auth: authReducer, tutorials: tutorialsReducer });
  const store = configureStore({ reducer });
  // The cast is needed because this store has just two of the app's reducers.
  connectStore(store as unknown as AppStore);
  // The id 5 is the first half of the storage key that the tests read; the 12 in `repeated` is the
  // other.
  store.dispatch(getCustomerSuccess({ id: 5 }));
  await render(
    <Provider store={store}>
      <NavigationContainer ref={navigationRef}>
        <AppStack.Navigator>
          <AppStack.Screen name="Map" component={Nothing} />
          <AppStack.Screen name="Tutorial" component={Tutorial} options={tutorialNavigationOptions} />
          <AppStack.Screen name="Promotions" component={Nothing} />
        </AppStack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  // The map was opened first and stays below, so closing the tutorial uncovers it.
  await act(async () => NavigationService.navigate('Tutorial', params));
}

/**
 * With a single slide the first page is also the last, so the checkbox can show and the button
 * finishes without any swiping.
 */
const slide = { key: '', title: 'Parking', text: 'Only here.', image: '', translationKeys: {} } as const;
/**
 * Meets every condition for the checkbox. The table at the end takes them away one at a time.
 */
const repeated: TutorialParams = {
  customTutorialSlides: [slide],
  customTutorialId: 12,
  customTutorialSingleView: false,
  customTutorialDoNotShowAgain: true,
};

test('the end is reported, the wish never to see it again kept, and then the ride goes on, once', async () => {
  // Event names and the stored value go into one list, so that their order is tested along with
  // their content.
  const steps: unknown[] = [];
  jest.spyOn(AppsFlyerService, 'logEvent').mockImplementation((name) => void steps.push(name));
  const customFunction = () => {
    // The reading starts before the tutorial is left, so it shows what was stored by then.
    // `Promise.all` below waits for its result.
    steps.push(storage.getItem(getMenuTutorialStorageKey(5, 12)));
    NavigationService.navigate('Promotions');
  };
  await open({ ...repeated, customFunction });
  await fireEvent.press(screen.getByRole('checkbox'));
  // Both presses come within one `act`, as with a quick double tap. If the second one counted too,
  // `steps` would hold more than two entries.
  await act(async () => {
    const done = screen.getByTestId(TutorialTestID.doneButton);
    fireEvent.press(done);
    fireEvent.press(done);
  });
  const kept = JSON.stringify({ seen: false, skippedForever: true });
  expect(await Promise.all(steps)).toEqual(['af_tutorial_completion', kept]);
  // The tutorial itself is gone from the stack, so going back from the promotions leads to the
  // map.
  expect(openRoutes()).toEqual(['Map', 'Promotions']);
});

test('the cross leads to the map and does nothing else', async () => {
  const customFunction = jest.fn();
  // A spy left by the test above would be handed back together with its calls, so these are
  // cleared first.
  const logEvent = jest.spyOn(AppsFlyerService, 'logEvent').mockClear();
  await open({ ...repeated, customFunction });
  // The box is ticked on purpose: the tick alone must not be stored when the rider leaves by the
  // cross.
  await fireEvent.press(screen.getByRole('checkbox'));
  await fireEvent.press(screen.getByTestId(TutorialTestID.closeButton));
  expect(openRoutes()).toEqual(['Map']);
  expect(customFunction).not.toHaveBeenCalled();
  expect(logEvent).not.toHaveBeenCalled();
  expect((await getMenuTutorialState(getMenuTutorialStorageKey(5, 12))).skippedForever).toBe(false);
});

// Each row after the first changes one thing in `repeated`, and that is enough to hide the
// checkbox.
test.each<[string, TutorialParams, boolean]>([
  ['an operator that repeats it and allows that', repeated, true],
  ['one that says nothing about repeating it', { ...repeated, customTutorialSingleView: undefined }, false],
  ['one that insists', { ...repeated, customTutorialDoNotShowAgain: undefined }, false],
  ['a tutorial without an id', { ...repeated, customTutorialId: undefined }, false],
  ['a page that others follow', { ...repeated, customTutorialSlides: [slide, slide] }, false],
])('never again can be chosen with %s: %#', async (_, params, isOffered) => {
  await open(params);
  // `queryAllByRole` gives an empty list where nothing is found, so one line covers both outcomes.
  expect(screen.queryAllByRole('checkbox')).toHaveLength(isOffered ? 1 : 0);
});
