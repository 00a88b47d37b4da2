/*
 * Plays touches and scroll events on a WheelPicker under fake timers, and reads the chosen hour
 * from the wheel's aria-valuetext.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { ScrollView } from 'react-native';
import { WheelPicker } from './wheel-picker';

const hours = [10, 11, 12, 13].map((value) => ({ value, label: `${value}` }));

function Hours() {
  const [hour, setHour] = useState(10);
  return (
    <WheelPicker<number> items={hours} selected={hour} onSelect={setHour} itemHeight={40} testID="hours" />
  );
}

/**
 * The 1000 ms outlast the wheel's 120 ms of rest, yet stay within the 3000 ms in which a touch
 * still counts as turning.
 */
const turnTo = async (y: number) => {
  await fireEvent.scroll(screen.UNSAFE_getByType(ScrollView), { nativeEvent: { contentOffset: { y } } });
  await act(() => jest.advanceTimersByTime(1000));
};
const chosen = () => screen.getByTestId('hours').props['aria-valuetext'];

test('a tapped hour stays chosen when another touch stops the wheel on its way there', async () => {
  jest.useFakeTimers();
  await render(<Hours />);
  const wheel = screen.getByTestId('hours');
  await fireEvent(wheel, 'touchStart');
  await fireEvent(wheel, 'touchMove');
  await turnTo(40);
  expect(chosen()).toBe('11');

  await fireEvent(wheel, 'touchStart');
  await fireEvent(wheel, 'touchEnd');
  await fireEvent.press(screen.getByText('13'));
  // 70 / 40 rounds to row 2, the hour 12. The tap on 13 must win over that position.
  await turnTo(70);
  expect(chosen()).toBe('13');
});
