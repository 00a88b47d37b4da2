import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Text } from 'react-native';
import { resetClock, setClock } from '#/foundation/dates/clock';
import { forgetAlerts, openAlert, pressAlertButton } from '#/platform/alert';
import { startFakeBackend } from '#tests/backend';
import { showCancelBookingDialog } from './cancel-booking-dialog';
import { CancelBookingTouchable } from './cancel-booking-touchable';
import { PickUpReturnInfoCard } from './pick-up-return-info-card';

const NOON = '2024-07-01T10:00:00Z';
const soon = '2024-07-01T10:01:00Z';
const question = 'Would you like to cancel the selected booking?';

beforeEach(forgetAlerts);
afterEach(resetClock);

test.each([
  [{ freeUntil: soon }, /^\n\nFree cancellation until: .*12:01/],
  [{ freeUntil: '2024-07-01T09:59:00Z', estimatedFee: 5 }, /^\n\nEstimated cancellation fee: .*5\.00/],
  [{ freeUntil: 'soon', estimatedFee: 0 }, /^\n\nEstimated cancellation fee: .*0\.00/],
  [{}, /^\n\nEstimated cancellation fee: $/],
  [null, /^$/],
])('before cancelling, the rider reads what it costs: %j', async (information, expected) => {
  await startFakeBackend(() => undefined);
  setClock(() => Date.parse(NOON));
  showCancelBookingDialog(() => {}, information, 'EUR', 'Europe/Vienna');
  expect(openAlert()?.message?.replace(question, '')).toMatch(expected);
});

test('two presses ask once, and only a yes cancels', async () => {
  const branch = { id: 3, name: '', timeZoneId: 'Europe/Vienna', currency: 'CHF' };
  const booking = { id: 7, branch, cancellationInformation: { estimatedFee: 5 } };
  const { requests } = await startFakeBackend(() => ({ body: booking }));
  const onCancel = jest.fn();
  const draw = (bookingId?: number) =>
    render(
      <CancelBookingTouchable bookingId={bookingId} onCancel={onCancel}>
        <Text>Cancel</Text>
      </CancelBookingTouchable>,
    );
  draw(7);
  const press = () => fireEvent.press(screen.getByText('Cancel'));
  press();
  press();
  await waitFor(() => expect(openAlert()).not.toBeNull());
  expect(requests().map(({ path }) => path)).toEqual(['/bookings/7']);
  expect(openAlert()?.message).toContain('CHF');
  expect(onCancel).not.toHaveBeenCalled();
  pressAlertButton('YES');
  expect(onCancel).toHaveBeenCalledTimes(1);

  screen.unmount();
  draw();
  press();
  expect([onCancel.mock.calls.length, openAlert()]).toEqual([2, null]);
});

test.each([
  ['return', NOON, 'RETURN (01.07 - 12:00)'],
  ['pickUp', undefined, 'PICK-UP'],
] as const)('the station’s part of a booking: %s', (type, date, label) => {
  const branch = { timeZoneId: 'Europe/Vienna', contactInfo: { address: { street: '' } } };
  render(<PickUpReturnInfoCard branch={branch} date={date} type={type} enableGetDirection />);
  screen.getByText(label);
  screen.getByText('Invalid address');
  expect(screen.getByRole('button')).toBeDisabled();
});
