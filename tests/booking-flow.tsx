import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen, within } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { BookingRequestNavigator } from '#/booking-request/navigator';
import { AppStack, NavigationService, navigationRef } from '#/foundation/navigation';
import { findBranch } from '../sandbox/town/branches';
import { type Control, openApp, pass, uninstallApp } from './app';

/** Plays a booking on its screens. Ids lack their common beginning, "booking-request-". */

const Nothing = () => null;
const find = (id: string) => screen.getByTestId(`booking-request-${id}`);

export async function press(id: string) {
  await act(async () => {
    await fireEvent.press(find(id));
    await pass(1000);
  });
  // Some answers lead to the next question.
  await act(() => pass(1000));
}

export const textOf = (id: string) =>
  within(find(id))
    .queryAllByText(/./)
    .map(({ children }) => children.join(''))
    .join(' ');

/** Chooses a day in the open sheet. Its calendar is drawn once it knows how much room there is. */
export async function chooseDay(day: string) {
  const [body] = find('date-time-sheet').findAll(({ type }) => type === ('RCTScrollView' as unknown));
  await fireEvent(body as never, 'layout', { nativeEvent: { layout: { height: 700 } } });
  await press(`day-${day}`);
}

interface Visit {
  stationId: number;
  /** When the rider opens the station. */
  at: string;
  /** The times that the operator proposes: the wheels rest on them. */
  times?: [pickup: string, back: string];
  /** What happens at the operator before. */
  prepare?(control: Control): void;
}

export async function openStation({ stationId, at, times = ['09:00', '18:00'], prepare }: Visit) {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.setSystemTime(new Date(at));
  await uninstallApp();
  const app = await openApp();
  const { control } = app.operator;
  const { properties } = control.tenant().settings.booking as { properties: object };
  const [preselectedStartingTime, preselectedEndingTime] = times;
  control.setSetting('booking', {
    properties: { ...properties, preselectedStartingTime, preselectedEndingTime },
  });
  prepare?.(control);
  await app.start();
  await app.signIn();
  await render(
    <Provider store={app.store}>
      <NavigationContainer ref={navigationRef}>
        <AppStack.Navigator>
          <AppStack.Screen name="Map" component={Nothing} />
          <AppStack.Screen name="Bookings" component={Nothing} />
          <AppStack.Screen name="BookingRequestNavigator" component={BookingRequestNavigator as never} />
        </AppStack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  const startStation = findBranch(control.tenant(), stationId);
  await act(async () => NavigationService.navigate('BookingRequestNavigator', { startStation }));
  await act(() => pass(1000));
  return app;
}
