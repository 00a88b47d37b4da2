import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { BottomSheetStack } from '#/app/sheets';
import { openApp, pass, uninstallApp } from '#tests/app';
import { vehiclesOf } from '../../../sandbox/fleet/vehicles';
import { useVehiclePreviewLoading } from './loading';

test('a sheet that opens on a bad line shows the vehicle that is known, and an unknown one as missing', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
  const { operator, store, start, signIn, intercept } = await openApp();
  const [known, unknown] = vehiclesOf(operator.control.tenant());
  await start();
  await signIn();
  const wrapper = ({ children }: PropsWithChildren) => (
    <Provider store={store}>
      <BottomSheetStack>{children}</BottomSheetStack>
    </Provider>
  );
  const open = async (vehicleId?: number) => {
    const { result, unmount } = await renderHook(() => useVehiclePreviewLoading(vehicleId), { wrapper });
    await act(() => pass(10_000));
    await unmount();
    return result.current;
  };
  const shown = { isSheetLoading: false, hasFailed: false };
  expect(await open(known?.id)).toEqual(shown);
  intercept(async ({ url }) => (url.includes('/vehicles/') ? Response.json({}, { status: 503 }) : undefined));
  expect(await open(known?.id)).toEqual(shown);
  expect(await open(unknown?.id)).toEqual({ isSheetLoading: false, hasFailed: true });
});
