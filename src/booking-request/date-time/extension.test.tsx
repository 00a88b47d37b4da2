import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { AppStack, NavigationService, navigationRef } from '#/foundation/navigation';
import { pressAlertButton } from '#/platform/alert';
import { openApp, pass, uninstallApp } from '#tests/app';
import { press } from '#tests/booking-flow';
import { bookingsBy } from '../../../sandbox/bookings/bookings';
import { BookingRequestNavigator } from '../navigator';

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
});

const Nothing = () => null;

async function openExtension() {
  const app = await openApp();
  await app.start();
  await app.signIn();
  const rider = app.operator.control.rider('demo@fernwick.example');
  const booking = rider && bookingsBy(rider).find(({ state }) => state === 'APPROVED');
  await render(
    <Provider store={app.store}>
      <NavigationContainer ref={navigationRef}>
        <AppStack.Navigator>
          <AppStack.Screen name="Map" component={Nothing} />
          <AppStack.Screen name="BookingRequestNavigator" component={BookingRequestNavigator as never} />
        </AppStack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  app.operator.state.requests.length = 0;
  const edit = { bookingId: booking?.id as number, mode: 'extend' } as const;
  await act(async () => NavigationService.navigate('BookingRequestNavigator', { edit }));
  await act(() => pass(2000));
  return app;
}

test('an extension asks for the return at once, and leads on to the summary', async () => {
  const { operator } = await openExtension();
  expect(screen.getByText('Add return date & time')).toBeTruthy();
  const asked = operator.control
    .received()
    .map(({ method, path }) => `${method} ${path.replace(/\d+/, '*')}`);
  // The flow asks neither what is free nor where else the vehicle could go: only the end can change.
  expect(asked.filter((call) => /booking|branches|settings/.test(call)).toSorted()).toEqual([
    'GET /booking-price-calculator',
    'GET /bookings/*',
    'GET /bookings/*/extendable',
    'GET /settings',
  ]);
  await fireEvent.press(screen.getByTestId('booking-request-confirm-button'));
  await act(() => pass(1000));
  expect(navigationRef.getCurrentRoute()?.name).toBe('BookingSummaryScreen');
});

test('why an extension is refused can be read before the calendar comes again', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const { operator } = await openExtension();
  await press('confirm-button');
  operator.control.fail({ method: 'PATCH', path: '/bookings/*', status: 409, errorCode: 'B409' });
  const extendableUpToTime = '2020-01-01T00:00:00Z';
  operator.control.fail({ path: '/bookings/*/extendable', body: { extendable: true, extendableUpToTime } });
  await press('summary-confirm-button');
  const isCalendarOpen = () => screen.queryAllByText('Add return date & time').length > 0;
  expect([navigationRef.getCurrentRoute()?.name, isCalendarOpen()]).toEqual([
    'VehicleCategoriesScreen',
    false,
  ]);
  await act(async () => pressAlertButton('OK'));
  await act(() => pass(1000));
  expect(isCalendarOpen()).toBe(true);
});

test('whoever closes the calendar of an extension has left it', async () => {
  await openExtension();
  await fireEvent.press(screen.getByTestId('booking-request-close-button'));
  await act(() => pass(1000));
  expect(navigationRef.getCurrentRoute()?.name).toBe('Map');
});
