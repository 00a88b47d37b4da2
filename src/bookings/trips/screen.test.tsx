import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { TranslationsProvider } from '#/design';
import { AppStack, NavigationService, navigationRef } from '#/foundation/navigation';
import { openApp, pass, uninstallApp } from '#tests/app';
import { getCanceledBookings, getRentalHistory } from '../actions';
import { Bookings, bookingsNavigationOptions } from '.';

const Nothing = () => null;

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
});

async function openTrips() {
  const app = await openApp();
  await app.start();
  await app.signIn();
  await render(
    <Provider store={app.store}>
      <TranslationsProvider translations={{ tryAgain: 'Try again' }}>
        <NavigationContainer ref={navigationRef}>
          <AppStack.Navigator>
            <AppStack.Screen name="Map" component={Nothing} />
            <AppStack.Screen
              name="Bookings"
              component={Bookings}
              options={bookingsNavigationOptions as never}
            />
          </AppStack.Navigator>
        </NavigationContainer>
      </TranslationsProvider>
    </Provider>,
  );
  return {
    ...app,
    follow: async (rideType?: string) => {
      await act(async () => NavigationService.navigate('Bookings', { rideType }));
      await act(() => pass(1000));
    },
  };
}

test('a link shows its trips, also where others are open', async () => {
  const { follow } = await openTrips();
  await follow('upcomingRides');
  expect(screen.getByText('Upcoming Rides')).toBeTruthy();
  await follow('canceledRides');
  expect(screen.getByText('Canceled Rides')).toBeTruthy();
});

test.each([
  ['canceledRides', '/bookings/', getCanceledBookings],
  ['pastRides', '/rentals', getRentalHistory],
])('a page of the %s that got lost can be asked for again', async (rideType, path, load) => {
  jest.spyOn(console, 'warn').mockImplementation();
  const { follow, operator, dispatch } = await openTrips();
  await follow(rideType);
  operator.control.fail({ method: 'GET', path, status: 500 });
  dispatch(load({ page: 1 }));
  await act(() => pass(1000));
  const calls = () => operator.control.received(`GET ${path}`).length;
  const before = calls();
  await fireEvent.press(screen.getByText('Try again'));
  await act(() => pass(1000));
  expect(calls()).toBeGreaterThan(before);
  expect(screen.queryByText('Try again')).toBeNull();
});
