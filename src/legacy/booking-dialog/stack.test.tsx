import { NavigationContainer } from '@react-navigation/native';
import { act, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { closeBookingDialog, openBookingDialog, setBookingData } from '#/foundation/actions/map';
import { AppStack, NavigationService, navigationRef } from '#/foundation/navigation';
import { openApp, pass, uninstallApp } from '#tests/app';
import { BookingStack } from './stack';

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(console, 'log').mockImplementation();
  await uninstallApp();
});

const Nothing = () => null;

async function openDialog(
  data: object,
  fault?: { path: string; status: number; times?: number },
  aToBBookingEnabled = true,
) {
  const app = await openApp();
  app.operator.control.setSetting('booking', { properties: { aToBBookingEnabled } });
  await app.start();
  await app.signIn();
  if (fault) app.operator.control.fail(fault);
  app.dispatch(setBookingData(data));
  app.dispatch(openBookingDialog({ id: 12, name: 'Central Station', timeZoneId: 'Europe/Vienna' }));
  await render(
    <Provider store={app.store}>
      <NavigationContainer ref={navigationRef}>
        <AppStack.Navigator>
          <AppStack.Screen name="Map" component={Nothing} />
          <AppStack.Screen name="BookingStack" component={BookingStack} />
        </AppStack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  await act(async () => NavigationService.navigate('BookingStack'));
  await act(() => pass(1000));
  return app;
}

const change = {
  editedBooking: { id: 7, startingDay: '2026-06-01', endingDay: '2026-06-01' },
  endBranchId: 11,
};

test.each([
  ['is kept while nobody knows where vehicles can go', change, 500, 11],
  ['is kept where it is possible', change, undefined, 11],
  ['is the pick-up station of a new booking', {}, undefined, 12],
])('the return station %s', async (_, data, status, expected) => {
  const fault = status && { path: '/branches/*/intersectable', status };
  const { state } = await openDialog(data, fault || undefined);
  expect(state().map.bookingData.endBranchId).toBe(expected);
});

test.each([true, false])(
  'the return station that was chosen on the map stays, also where the calendar offers a choice: %s',
  async (isOffered) => {
    const { state } = await openDialog({ endBranchId: 11 }, undefined, isOffered);
    expect(state().map.bookingData.endBranchId).toBe(11);
    expect(screen.getByText('Old Harbour')).toBeTruthy();
    expect(screen.getByText('Pick-up location:')).toBeTruthy();
  },
);

test('whoever closes the dialog, no step of it stays open with an emptied booking', async () => {
  const { dispatch } = await openDialog(change);
  expect(NavigationService.isOpen('BookingStack')).toBe(true);
  await act(async () => dispatch(closeBookingDialog()));
  expect(NavigationService.isOpen('BookingStack')).toBe(false);
});

test('the calendar keeps to the clock of the station that has the vehicle, also when the rider comes back to it', async () => {
  const { operator, dispatch } = await openDialog({});
  const quay = { id: 16, name: 'Easthaven Quay', timeZoneId: 'America/New_York' };
  await act(async () => dispatch(openBookingDialog(quay)));
  await act(() => pass(1000));
  const [asked] = operator.control.received('GET /bookings/availability').slice(-1);
  expect(asked?.query).toMatchObject({ branchId: '16', startDate: expect.stringMatching(/-0[45]:00$/) });
});

test('who steps back out of the calendar has closed the dialog', async () => {
  const { state } = await openDialog(change);
  expect(screen.getByTestId('booking-calendar-screen')).toBeTruthy();
  await act(async () => NavigationService.back());
  expect(state().map).toMatchObject({ openBookingDialog: false, bookingData: { editedBooking: null } });
});
