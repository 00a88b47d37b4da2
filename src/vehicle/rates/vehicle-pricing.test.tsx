/*
 * Runs useVehiclePricing against the sandbox operator, for a rider who has a vehicle on hold. The
 * hold's rate is set on the operator's side before the app starts and signs in, so the app has to
 * learn it from there.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { BottomSheetStack } from '#/app/sheets';
import { openApp, pass, uninstallApp } from '#tests/app';
import { pricingOptionsOf } from '../../../sandbox/money/prices';
import { currentRides } from '../../../sandbox/rides/rides';
import { useVehiclePricing } from './vehicle-pricing';

test('after a restart, a vehicle on hold still shows the rate that the rider chose', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
  const { operator, store, start, signIn } = await openApp();
  const [hold] = currentRides(operator.control.rider('holding@fernwick.example')!);
  const { vehicle } = hold!;
  // Takes the second rate: a hook that just returned the first would fail.
  const [, chosen] = pricingOptionsOf(operator.control.tenant(), vehicle);
  hold!.option = chosen;
  await start();
  await signIn('holding');
  const wrapper = ({ children }: PropsWithChildren) => (
    <Provider store={store}>
      <BottomSheetStack>{children}</BottomSheetStack>
    </Provider>
  );
  const { result } = await renderHook(() => useVehiclePricing(vehicle.id), { wrapper });
  await act(() => pass(100));
  // The hold itself rules out a change, since canChangePricing needs an empty or canceled
  // reservation.
  expect(result.current).toMatchObject({
    canChangePricing: false,
    selectedOption: { priceSettingId: chosen?.priceSettingId },
  });
});
