import { NavigationContainer } from '@react-navigation/native';
import { act, render } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { AppStack, NavigationService, navigationRef } from '#/foundation/navigation';
import type { Booking } from '#/foundation/records';
import { openApp, pass, uninstallApp } from '#tests/app';
import { useChangeBooking } from './change';
import { findStations } from './stations';

const booking = {
  id: 7,
  state: 'APPROVED',
  branchId: 12,
  vehicleCategoryId: 5,
  startTime: '2026-06-01T08:00:00Z',
  endTime: '2026-06-01T10:00:00Z',
} as Booking;

let change: ReturnType<typeof useChangeBooking>;
function Trips() {
  change = useChangeBooking(booking, findStations(booking, []));
  return null;
}

test.each([
  ['opens for a rider who waits', false, 7],
  ['leaves a rider alone who has gone on to something else', true, undefined],
])('the older dialog with a booking to change %s', async (_, isGone, opened) => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'], now: Date.parse('2026-05-20T10:00:00Z') });
  await uninstallApp();
  const { operator, store, state, start, signIn } = await openApp();
  operator.control.setFeature('booking:mobile-flow-v2', false);
  await start();
  await signIn();
  await render(
    <Provider store={store}>
      <NavigationContainer ref={navigationRef}>
        <AppStack.Navigator initialRouteName="Bookings">
          <AppStack.Screen name="Map">{() => null}</AppStack.Screen>
          <AppStack.Screen name="Bookings" component={Trips} />
        </AppStack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  operator.control.fail({ path: '/bookings/available-categories', delay: 5000 });
  void change('edit');
  await act(() => pass(1000));
  if (isGone) await act(async () => NavigationService.navigate('Map'));
  await act(() => pass(6000));
  expect(state().map.openBookingDialog).toBe(!isGone);
  expect(state().map.bookingData.editedBooking?.id).toBe(opened);
});
