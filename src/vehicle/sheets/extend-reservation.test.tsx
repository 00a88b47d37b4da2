/*
 * Checks that minutes bought while a ride and a reservation exist side by side go to the
 * reservation. The app runs against an operator that records its requests; the test puts two
 * rentals into the store, presses the buy button and compares the recorded path and query.
 */
import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { BottomSheetStack } from '#/app/sheets';
import { AppStack, navigationRef } from '#/foundation/navigation';
import type { Rental, RentalState } from '#/foundation/records';
import { getActiveRentalSuccess } from '#/rental/actions';
import { openApp, pass, uninstallApp } from '#tests/app';
import { ExtendReservationContent } from './extend-reservation';

/**
 * Holds little more than the content reads, hence the cast. The minutes become a key of the price
 * table: 30 gives { 30: 1 }, one interval at a price of 1.
 */
const rental = (id: number, state: RentalState, minutes: number) => {
  const onDemandExtendedReservationPricingDetails = { intervalPrice: { [minutes]: 1 } };
  const pricingOption = { pricingDetails: { onDemandExtendedReservationPricingDetails } };
  return { id, state, vehicle: { id: id * 10 }, pricingOption } as unknown as Rental;
};

const Content = () => <ExtendReservationContent onClose={() => {}} />;

test('beside a ride, minutes are bought for the vehicle on hold, at its price', async () => {
  // With setImmediate left real, work queued through it runs without the fake clock being moved.
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
  const app = await openApp();
  await app.start();
  await app.signIn();
  await pass(100);
  // The ride comes first on purpose: code that simply took the first rental would ask for 15
  // minutes on rental 1 and fail below.
  app.dispatch(getActiveRentalSuccess([rental(1, 'ACTIVE', 15), rental(2, 'RESERVATION', 30)]));
  await render(
    <Provider store={app.store}>
      <BottomSheetStack>
        <NavigationContainer ref={navigationRef}>
          <AppStack.Navigator>
            <AppStack.Screen name="Map" component={Content} />
          </AppStack.Navigator>
        </NavigationContainer>
      </BottomSheetStack>
    </Provider>,
  );
  // No interval is pressed before, so this also covers the one chosen by default.
  await fireEvent.press(screen.getByTestId('reservation-extension-buy-button'));
  await act(() => pass(100));
  const bought = app.operator.control.received('POST /rentals/*/buy-reservation');
  expect(bought.map(({ path, query }) => [path, query])).toEqual([
    ['/rentals/2/buy-reservation', { minutes: '30' }],
  ]);
});
