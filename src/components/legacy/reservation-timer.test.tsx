/*
 * Checks the countdown text and the timer button with a small Redux store and fake time. `hire`
 * supplies the store, the callbacks and a `draw` function, whose result goes to `render` first and
 * to `rerender` later, so the same mounted timer receives new props. `pass` moves the clock inside
 * `act`, which lets the ticks be drawn before the next check.
 */
import { configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ComponentProps } from 'react';
import { Provider } from 'react-redux';
import { closeReservationExtensionModal } from '#/foundation/actions/map';
import type { RootState } from '#/foundation/store';
import { ReservationTestID } from './reservation-test-ids';
import { ButtonTimerReservation, formatCountdown } from './reservation-timer';

const HOUR = 3_600_000;

// Part seconds are dropped, so 59,999 ms read 59 seconds. Hours appear from exactly one hour on
// and don't roll over into days: 30 hours stay 30, and 100 take three digits.
test.each([
  [400, '00:00'],
  [59_999, '00:59'],
  [HOUR - 1, '59:59'],
  [HOUR, '01:00:00'],
  [30 * HOUR, '30:00:00'],
  [100 * HOUR + 61_000, '100:01:01'],
])('%d ms read %s', (left, text) => {
  expect(formatCountdown(left)).toBe(text);
});

/**
 * An empty object is enough, as the timer asks only whether the price details exist.
 */
const extendable = { pricingDetails: { onDemandExtendedReservationPricingDetails: {} } };
const hold = { state: 'RESERVATION', pricingOption: extendable };

function hire() {
  const seen: UnknownAction[] = [];
  const store = configureStore({
    // The state is the bare rental, which a 'rental' action replaces whole. The actions Redux
    // sends at the start are recorded too, so a test should look for one action and not compare
    // the full list.
    reducer: (rental: object = hold, action: UnknownAction) => {
      seen.push(action);
      return action.type === 'rental' ? (action.payload as object) : rental;
    },
  });
  const wrapped = {
    ...store,
    // Puts the rental where `readStore` looks for it. The outer objects are new on each call, but
    // the values picked from them stay the same until the rental changes, so `connect` sees no
    // difference.
    getState: () =>
      ({
        map: { rental: store.getState(), rentalOperation: {}, cancelReservation: {} },
        auth: { settings: { 'reservation.extension': { active: true } } },
      }) as unknown as RootState,
  };
  const whenTimePass = jest.fn();
  const onCancel = jest.fn();
  const draw = (props: Partial<ComponentProps<typeof ButtonTimerReservation>> = {}) => (
    <Provider store={wrapped}>
      <ButtonTimerReservation display whenTimePass={whenTimePass} onCancel={onCancel} {...props} />
    </Provider>
  );
  const setRental = (payload: object) => act(() => void store.dispatch({ type: 'rental', payload }));
  return { draw, setRental, whenTimePass, onCancel, seen };
}

const pass = (milliseconds: number) => act(() => jest.advanceTimersByTime(milliseconds));
const inSeconds = (seconds: number) => new Date(Date.now() + seconds * 1000).toISOString();

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a hold counts down, is prolonged, ends once, and ends again only with news from its owner', () => {
  const { draw, whenTimePass, onCancel } = hire();
  const { rerender } = render(draw({ reservationEndTime: inSeconds(3) }));
  // The first tick comes after a full second; until then there is no time to show.
  expect(screen.toJSON()).toBeNull();
  pass(1000);
  screen.getByText('00:02');
  fireEvent.press(screen.getByTestId(ReservationTestID.cancelButton));
  expect(onCancel).toHaveBeenCalledTimes(1);

  // The running interval picks up the new end: one second later 599 seconds are left, which read
  // 09:59. After 598 more, one is left.
  const reservationEndTime = inSeconds(600);
  rerender(draw({ reservationEndTime }));
  pass(1000);
  screen.getByText('09:59');
  pass(598_000);
  screen.getByText('00:01');
  expect(whenTimePass).not.toHaveBeenCalled();
  // The end falls one second into this minute. The remaining 59 seconds prove that the interval
  // has stopped and doesn't report again.
  pass(60_000);
  expect(screen.toJSON()).toBeNull();
  expect(whenTimePass).toHaveBeenCalledTimes(1);

  // Changed props start the interval anew. Its first tick finds the same end already past, reports
  // it once more and stops, which makes two calls in all.
  rerender(draw({ reservationEndTime, addTimeEnabled: false }));
  pass(60_000);
  expect(whenTimePass).toHaveBeenCalledTimes(2);
});

test('time can be added where the operator sells it', () => {
  const { draw, setRental } = hire();
  const reservationEndTime = inSeconds(600);
  const { rerender } = render(draw({ reservationEndTime }));
  pass(1000);
  const addTime = () => screen.queryByTestId(ReservationTestID.addTimeButton);
  expect(addTime()).toBeTruthy();
  rerender(draw({ reservationEndTime, addTimeEnabled: false }));
  expect(addTime()).toBeNull();
  // Brings the button back first, so that its absence below can only come from the missing pricing
  // option.
  rerender(draw({ reservationEndTime }));
  setRental({ ...hold, pricingOption: null });
  expect(addTime()).toBeNull();
});

test('the offer to add time goes with a hold that was cancelled', () => {
  const { draw, setRental, seen } = hire();
  render(draw({ display: false }));
  // The hold began as 'RESERVATION', so this is a change of state, and that change is what sends
  // the closing action.
  setRental({ ...hold, state: 'CANCELLED' });
  expect(seen).toContainEqual(closeReservationExtensionModal());
});
