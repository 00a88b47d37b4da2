/*
 * Checks the length of the station results in the booking search, with the real store and
 * navigation around it. A list that the rider has unfolded must survive a change of position,
 * which recalculates the distances, while a new search text must fold it again.
 */
import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { setPositionSuccess } from '#/rental/actions';
import { openApp, pass, uninstallApp } from '#tests/app';
import { BookingSearch } from './booking-search';
import { BookingFiltersTestID } from './test-ids';

const rows = () => screen.queryAllByTestId(BookingFiltersTestID.stationRow).length;
/**
 * Typing does not bring results at once, so a second of fake time is let pass inside act, which
 * also applies the updates to the screen.
 */
const find = async (text: string) => {
  await fireEvent.changeText(screen.getByTestId(BookingFiltersTestID.searchInput), text);
  await act(() => pass(1000));
};

test('what was unfolded stays so while the rider walks, and what is found next begins short', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
  const { store } = await openApp();
  await render(
    <Provider store={store}>
      <NavigationContainer>
        <BookingSearch place={{}} updateData={() => {}} draft={{ calendar: {}, additionalFilters: [] }} />
      </NavigationContainer>
    </Provider>,
  );
  await find('fernwick');
  expect(rows()).toBe(3);
  await fireEvent.press(screen.getByText(/See all \d stations/));
  // The full length is kept to compare with, since the test knows only that it is above the 3 rows
  // of the short list.
  const all = rows();
  expect(all).toBeGreaterThan(3);
  // The new position gives the rows new distances and thus a new array, although the search has
  // found nothing new.
  await act(async () => store.dispatch(setPositionSuccess('48.2004;16.3701')));
  expect(rows()).toBe(all);
  // One letter less is another search, so its results begin with 3 rows again.
  await find('fernwic');
  expect(rows()).toBe(3);
});
