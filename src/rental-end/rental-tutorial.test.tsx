/*
 * Presses through a two-slide tutorial as a rider would and notes in one list when the component
 * closes and when it lets the interrupted step go on. The order of that list is what the tests
 * compare. What was remembered is read back through getDismissedTutorials, so dismissing runs
 * against the storage module, which is emptied before each case.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { getDismissedTutorials } from '#/backend/tutorials';
import { storage } from '#/platform/storage';
import { RentalTutorialContent, RentalTutorialTestID } from './rental-tutorial';

/**
 * The second title names a translation key that doesn't exist, so the slide has to fall back to
 * its plain title, Brakes.
 */
const slides = [{ title: 'Helmet' }, { title: 'Brakes', translationKeys: { title: 'No.such.key' } }];

/**
 * Returns the live list, which goes on filling after the call. The given fields are spread last
 * and so override the defaults.
 */
function open(tutorial: object) {
  const events: string[] = [];
  const state = { auth: { settings: { 'support.methods': { phone: '' } } } };
  const store = configureStore({ reducer: () => state });
  render(
    <Provider store={store}>
      <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
        <RentalTutorialContent
          onClose={() => events.push('closed')}
          rentalTutorialData={{
            tutorial: { id: 12, trigger: [], slides, ...tutorial },
            callbackFunction: () => events.push('goes on'),
          }}
        />
      </SafeAreaInsetsContext>
    </Provider>,
  );
  return events;
}
const next = () => fireEvent.press(screen.getByTestId(RentalTutorialTestID.nextButton));
const back = () => fireEvent.press(screen.getByLabelText('Back'));
const settled = () => act(async () => {});

beforeEach(() => storage.clear());

test('the interrupted step goes on once, after the last slide; leaving the first one ends it', async () => {
  const events = open({});
  next();
  screen.getByText('Brakes');
  back();
  screen.getByText('Helmet');
  expect(events).toEqual([]);
  // From Helmet, the first press shows Brakes, the second ends the tutorial, and the third must
  // change nothing.
  next();
  next();
  next();
  await settled();
  expect(events).toEqual(['closed', 'goes on']);
  expect(await getDismissedTutorials()).toEqual([]);

  screen.unmount();
  const others = open({});
  back();
  await settled();
  expect(others).toEqual(['closed']);
});

test.each([
  ['ticked', { doNotShowAgain: true }, true, ['12']],
  ['unticked', { doNotShowAgain: true }, false, []],
  ['for one view', { singleView: true }, false, ['12']],
])('%s, the tutorial is remembered only when the rider is through', async (_, kind, isTicked, remembered) => {
  const events = open(kind);
  next();
  // Going back and forth draws the last slide anew; the tick has to survive that.
  if (isTicked) {
    fireEvent.press(screen.getByRole('checkbox'));
    back();
    next();
  }
  // The tick alone stores nothing; the press on the last slide does.
  expect(await getDismissedTutorials()).toEqual([]);
  next();
  await settled();
  await settled();
  expect(await getDismissedTutorials()).toEqual(remembered);
  expect(events).toEqual(['closed', 'goes on']);
});
