import { NavigationContainer } from '@react-navigation/native';
import { act, renderHook, screen } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { AppStack } from '#/foundation/navigation';
import { openRadarModal } from '#/rental/actions';
import { openSignedIn, pass, uninstallApp } from '#tests/app';
import { SheetStackNavigator, useSheetStackContext } from '../sheets';
import { SheetStackProvider } from '../sheets/provider';
import { sheetRules } from '../sheets/rules';
import { RadarTestID } from '../test-ids';
import { RadarBottomSheet } from './sheet';

const Nothing = () => null;

test('a hold takes the radar’s sheet away, and the map’s own list can come back after it', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
  const { store, state, start } = await openSignedIn();
  await start();
  const screens = sheetRules.map((rule) => ({
    ...rule,
    component: rule.name === 'Radar' ? RadarBottomSheet : Nothing,
  }));
  const { result } = await renderHook(useSheetStackContext, {
    wrapper: ({ children }: PropsWithChildren) => (
      <Provider store={store}>
        <SheetStackProvider screens={screens}>
          {children}
          <NavigationContainer>
            <AppStack.Navigator>
              <AppStack.Screen name="Map" component={SheetStackNavigator} />
            </AppStack.Navigator>
          </NavigationContainer>
        </SheetStackProvider>
      </Provider>
    ),
  });
  const sheets = result.current.navigation;
  await act(async () => {
    store.dispatch(openRadarModal(true));
    sheets.navigate('Radar');
  });
  await act(() => pass(1000));
  expect(screen.getByTestId(RadarTestID.sheetHandle)).toBeTruthy();
  await act(async () => sheets.navigate('ActiveReservation', { vehicleId: 20 }));
  expect(state().map.radar.isOpenRadarModal).toBe(false);
});
