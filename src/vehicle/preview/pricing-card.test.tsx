/*
 * Makes sure that the pricing card keeps its footer mounted while the price comes in. A small
 * footer component notes its coming and going in a shared list, which the test reads at the end.
 */
import { act, render } from '@testing-library/react-native';
import { useEffect } from 'react';
import { Provider } from 'react-redux';
import { BottomSheetStack } from '#/app/sheets';
import { loadKnownVehicle } from '#/backend/queries';
import type { Vehicle } from '#/foundation/records';
import { openApp, pass, uninstallApp } from '#tests/app';
import { vehiclesOf } from '../../../sandbox/fleet/vehicles';
import { PricingCard } from './pricing-card';

const moments: string[] = [];

function Switch() {
  // With no dependencies this runs once for each mount, so a second "comes" can only mean a new
  // mount.
  useEffect(() => {
    moments.push('comes');
    return () => void moments.push('goes');
  }, []);
  return null;
}

test('the price arrives without taking a switch from under the finger', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
  const app = await openApp();
  await app.start();
  await app.signIn();
  const [vehicle] = vehiclesOf(app.operator.control.tenant()) as unknown as Vehicle[];
  if (!vehicle) throw new Error('The town has no vehicle');
  app.store.dispatch(loadKnownVehicle(vehicle));
  const { queryByText } = await render(
    <Provider store={app.store}>
      <BottomSheetStack>
        <PricingCard vehicleId={vehicle.id} footer={<Switch />} />
      </BottomSheetStack>
    </Provider>,
  );
  // Shows that the price really is missing at first. Otherwise the test would pass without any
  // arrival.
  expect(queryByText('Pricing details')).toBeNull();
  await act(() => pass(1000));
  expect(queryByText('Pricing details')).not.toBeNull();
  // A footer that was mounted anew would leave "comes", "goes", "comes".
  expect(moments).toEqual(['comes']);
});
