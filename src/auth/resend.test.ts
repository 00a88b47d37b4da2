/*
 * Drives the resend hook on a fake clock and reads the stored counts back. Each openScreen is a
 * fresh hook with its own state, so whatever carries over between screens must have come through
 * storage.
 */
import { act, renderHook } from '@testing-library/react-native';
import { now } from '#/foundation/dates/clock';
import { storage } from '#/platform/storage';
import { countResends, useResend } from './resend';

jest.useFakeTimers();
// All tests use the same address, so counts left behind would use up the next test's resends.
beforeEach(() => storage.clear());

const second = 1000;
const minute = 60 * second;

// Whole minutes decide: 60 minutes and 59 seconds round down to 60, which isn't more than 60, so
// the three still count. At 61 they drop to 0.
test.each([
  [{ count: 0, lastAt: null }, 0],
  [{ count: 3, lastAt: -59 * minute }, 3],
  [{ count: 3, lastAt: -(60 * minute + 59 * second) }, 3],
  [{ count: 3, lastAt: -61 * minute }, 0],
])('of %j, %i still count', (resends, count) => {
  expect(countResends(resends, 0)).toBe(count);
});

const address = '+436641234567';

function openScreen() {
  const send = jest.fn(async () => true);
  const { result, unmount } = renderHook(() => useResend(address, send));
  // Returns before the reading and sending are done, which lets a second touch fall in between;
  // press waits for them.
  const touch = () => act(() => void result.current.resend());
  const press = () => act(async () => void result.current.resend());
  const wait = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
  return {
    send,
    touch,
    press,
    wait,
    unmount,
    seen: () => [result.current.state, result.current.secondsLeft],
  };
}

test('two quick presses send one code, and the next has to wait for two minutes', async () => {
  const { send, touch, press, wait, seen } = openScreen();
  touch();
  touch();
  await wait(0);
  expect(send).toHaveBeenCalledTimes(1);
  expect(seen()).toEqual(['waiting', 120]);
  await wait(119 * second);
  expect(seen()).toEqual(['waiting', 1]);
  await wait(second);
  expect(seen()).toEqual(['free', 0]);
  await press();
  expect(send).toHaveBeenCalledTimes(2);
});

// Being refused starts no countdown, so the seconds stay at 0 and this screen remains overdone.
test('the fourth within the hour is refused, also on a screen opened anew', async () => {
  for (const count of ['1', '2', '3']) {
    const { press, unmount } = openScreen();
    await press();
    expect(await storage.getItem(`resend${address}`)).toBe(count);
    unmount();
  }
  expect(await storage.getItem(`lastResend${address}`)).toBe(new Date(now()).toISOString());

  const { send, press, wait, seen } = openScreen();
  await press();
  expect(seen()).toEqual(['overdone', 0]);
  await wait(10 * minute);
  expect(seen()).toEqual(['overdone', 0]);
  expect(send).not.toHaveBeenCalled();

  // Together with the ten minutes above this makes 61 since the last resend, so counting starts
  // again at 1.
  await wait(51 * minute);
  const later = openScreen();
  await later.press();
  expect(later.send).toHaveBeenCalled();
  expect(await storage.getItem(`resend${address}`)).toBe('1');
});
