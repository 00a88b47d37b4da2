import { fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { openApp } from '#tests/app';
import { Calendar } from './calendar';

beforeEach(() => void jest.useFakeTimers({ doNotFake: ['setImmediate'] }));

test('the months are turned by buttons that say so', async () => {
  const { store } = await openApp();
  const turnTo = jest.fn();
  render(
    <Provider store={store}>
      <Calendar
        markedDates={{}}
        minDate="2026-05-07"
        maxDate="2026-08-07"
        initialDay="2026-05-07"
        isCompact={false}
        onDayPress={() => {}}
        onMonthChange={({ dateString }) => turnTo(dateString.slice(0, 7))}
      />
    </Provider>,
  );
  screen.getByText('May 2026');
  fireEvent.press(screen.getByRole('button', { name: 'Next' }));
  screen.getByText('June 2026');
  fireEvent.press(screen.getByRole('button', { name: 'Back' }));
  screen.getByText('May 2026');
  expect(turnTo.mock.calls).toEqual([['2026-06'], ['2026-05']]);
});
