import { NavigationContainer } from '@react-navigation/native';
import { act, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { AppStack, NavigationService, navigationRef } from '#/foundation/navigation';
import { openApp, pass, uninstallApp } from '#tests/app';
import { Bookings, bookingsNavigationOptions } from '.';

const Nothing = () => null;

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
});

test('a link shows its trips, also where others are open', async () => {
  const app = await openApp();
  await app.start();
  await app.signIn();
  await render(
    <Provider store={app.store}>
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
    </Provider>,
  );
  const follow = async (rideType?: string) => {
    await act(async () => NavigationService.navigate('Bookings', { rideType }));
    await act(() => pass(1000));
  };
  await follow('upcomingRides');
  expect(screen.getByText('Upcoming Rides')).toBeTruthy();
  await follow('canceledRides');
  expect(screen.getByText('Canceled Rides')).toBeTruthy();
});
