import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { analytics } from '#/foundation/analytics';
import { AppStack, NavigationService, navigationRef } from '#/foundation/navigation';
import { openAlert } from '#/platform/alert';
import { getAllBusinesses } from '#/profile/business/state';
import { openApp, openSignedIn, pass, uninstallApp } from '#tests/app';
import { BookingRequestNavigator } from './navigator';

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
});

const Nothing = () => null;

interface Circumstances {
  /** The call that fails. */
  failing?: string;
  open?: typeof openFirst;
}

async function openFirst() {
  const app = await openApp();
  await app.start();
  await app.signIn();
  return app;
}

async function openFlow(params: object, { failing, open = openFirst }: Circumstances = {}) {
  const app = await open();
  const track = jest.spyOn(analytics, 'track');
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
  if (failing) app.operator.control.fail({ path: failing, status: 500 });
  await act(async () => NavigationService.navigate('BookingRequestNavigator', params));
  await act(() => pass(1000));
  return {
    ...app,
    /** How often each call came since the flow was opened. */
    calls() {
      const counts: Record<string, number> = {};
      for (const { method, path } of app.operator.control.received()) {
        const call = `${method} ${path}`;
        counts[call] = (counts[call] ?? 0) + 1;
      }
      return counts;
    },
    goBack: async () => {
      const [button] = screen.getAllByTestId('booking-request-back-button').reverse();
      await fireEvent.press(button as never);
      await act(() => pass(1000));
    },
    events: () =>
      track.mock.calls
        .map((call) => call as unknown as [name: string, properties: Record<string, unknown>])
        .filter(([name]) => /^booking_(step|interface|summary|flow)/.test(name))
        .map(([name, { step, lastScreen, mode }]) =>
          [name, step ?? lastScreen, mode].filter(Boolean).join(' '),
        ),
  };
}

test('the operator learns how far a rider came who gave up', async () => {
  const { events, goBack } = await openFlow({ startStation: { id: 12, name: 'Central Station' } });
  await act(async () => NavigationService.navigate('BookingSummaryScreen'));
  await goBack();
  await act(async () => NavigationService.navigate('PriceDetailsScreen'));
  await act(async () => NavigationService.remove('BookingRequestNavigator'));
  expect(events()).toEqual([
    'booking_step_viewed VehicleCategoriesScreen',
    'booking_interface_opened create',
    'booking_step_viewed BookingSummaryScreen',
    'booking_summary_viewed create',
    'booking_step_viewed VehicleCategoriesScreen',
    'booking_step_viewed PriceDetailsScreen',
    'booking_flow_abandoned PriceDetailsScreen create',
  ]);
});

test('opening the flow asks everything once', async () => {
  const { calls } = await openFlow({ startStation: { id: 12, name: 'Central Station' } });
  expect(calls()).toMatchObject({
    'GET /vehicles/categories': 1,
    'GET /settings': 1,
    'GET /payment': 1,
    // These calls are for the list, and for the month that the calendar will show.
    'POST /bookings/available-stations': 2,
    'GET /bookings/dropoff-stations': 1,
    'GET /branches': 1,
    'GET /bookings/bookable-categories': 1,
    // This call comes once for each kind of vehicle at the station.
    'GET /rentals/requirements': 4,
  });
});

test.each(['/vehicles/categories', '/bookings/bookable-categories', '/rentals/requirements'])(
  'after %s has failed, trying again shows what can be booked',
  async (path) => {
    jest.spyOn(console, 'warn').mockImplementation();
    await openFlow({ startStation: { id: 12, name: 'Central Station' } }, { failing: path });
    await fireEvent.press(screen.getByText("Alright, let's try again"));
    await act(() => pass(1000));
    expect(screen.getByTestId('booking-request-vehicle-0-card')).toBeTruthy();
  },
);

test('a booking that cannot be loaded leaves a way out', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const { events, goBack } = await openFlow({ edit: { bookingId: 999, mode: 'edit' } });
  expect(screen.getByText('Failed to load booking')).toBeTruthy();
  await goBack();
  expect(navigationRef.getCurrentRoute()?.name).toBe('Map');
  expect(events()).toEqual([]);
});

test('a rider whose company pays isn’t asked for a card while that is still being looked up', async () => {
  await openFlow(
    { startStation: { id: 12, name: 'Central Station' } },
    {
      async open() {
        const { operator } = await openApp();
        Object.assign(operator.control.rider('business@fernwick.example')?.customer ?? {}, {
          paymentState: 'NONE',
        });
        const app = await openSignedIn(operator, 'business');
        await app.start();
        return app;
      },
    },
  );
  await fireEvent.press(screen.getByTestId('booking-request-date-time-row'));
  expect(openAlert()?.title).toBe('Select a trip type');
});

test('who could pay, or have their company pay, isn’t decided for while that is still being asked', async () => {
  const { dispatch } = await openFlow(
    { startStation: { id: 12, name: 'Central Station' } },
    {
      async open() {
        const app = await openSignedIn(undefined, 'business');
        await app.start();
        return app;
      },
    },
  );
  const chosen = () =>
    ['private', 'business'].filter(
      (type) =>
        screen.getByTestId(`booking-request-${type}-trip-pill`).props.accessibilityState.selected === true,
    );
  expect(chosen()).toEqual([]);
  dispatch(getAllBusinesses());
  await act(() => pass(1000));
  expect(chosen()).toEqual([]);
});
