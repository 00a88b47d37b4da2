import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { VehicleService } from '#/backend/queries';
import { AppStack, navigationRef } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';
import { openApp, pass, uninstallApp } from '#tests/app';
import { vehiclesOf } from '../../../sandbox/fleet/vehicles';
import { PricingDetails } from './pricing-details';

test('a confirmed rate counts for its vehicle, also when the map has none selected any more', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
  const { operator, store, state, start, signIn } = await openApp();
  const vehicleId = vehiclesOf(operator.control.tenant())[0]!.id;
  const { getSelectedVehicle } = VehicleService.endpoints;
  await start();
  await signIn();
  store.dispatch(getSelectedVehicle.initiate({ vehicleId }));
  await pass(100);
  const params = { pricing: { priceSettingId: 99 }, updatePricing: true, vehicleId };
  await render(
    <Provider store={store}>
      <NavigationContainer ref={navigationRef}>
        <AppStack.Navigator initialRouteName="PricingDetails">
          <AppStack.Screen name="PricingDetails" component={PricingDetails} initialParams={params} />
          <AppStack.Screen name="Map">{() => null}</AppStack.Screen>
        </AppStack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  await fireEvent.press(screen.getByText(strings('OnDemandPricing.pricingDetails.confirm')));
  await act(() => pass(100));
  expect(getSelectedVehicle.select({ vehicleId })(state()).data?.pricingOption?.priceSettingId).toBe(99);
  expect(state().map.selectedSharingVehicle).toEqual({});
});
