import { NavigationContainer } from '@react-navigation/native';
import { act, renderAsync } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { BottomSheetStack } from '#/app/sheets';
import { logoutUser } from '#/foundation/actions/auth';
import { AppStack } from '#/foundation/navigation';
import { useAppSelector } from '#/foundation/store';
import { openApp, pass, uninstallApp } from '#tests/app';
import { InsuranceToggleProvider } from './insurance';
import { useReservationInsurance } from './reservation-insurance';
import { useStartRental } from './start-rental';

let sheet: ReturnType<typeof useStartRental> & { insure(isOn: boolean): void };
function Sheet() {
  const vehicleId = useAppSelector(({ map }) => map.allRentals[0]?.vehicle?.id);
  sheet = { insure: useReservationInsurance(), ...useStartRental({ vehicleId, withInsurance: true }) };
  return null;
}

test('a ride whose protection is still being changed when its rider signs out begins for nobody', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
  const { dispatch, intercept, operator, signIn, start, store } = await openApp();
  // The operator has no tutorials in this test.
  intercept(async ({ url }) => (url.includes('/tutorials') ? Response.json([]) : undefined));
  await start();
  await signIn('holding');
  await pass(5000);
  await renderAsync(
    <Provider store={store}>
      <BottomSheetStack>
        <InsuranceToggleProvider>
          <NavigationContainer>
            <AppStack.Navigator>
              <AppStack.Screen name="Map" component={Sheet} />
            </AppStack.Navigator>
          </NavigationContainer>
        </InsuranceToggleProvider>
      </BottomSheetStack>
    </Provider>,
  );
  await act(() => pass(5000));
  let arrive = () => {};
  const line = new Promise<undefined>((resolve) => (arrive = () => resolve(undefined)));
  intercept(async ({ method }) => (method === 'GET' ? undefined : line));
  await act(async () => {
    sheet.insure(true);
    void sheet.startRental();
    await pass(1000);
    dispatch(logoutUser());
    await pass(1000);
    arrive();
    await pass(5000);
  });
  expect(operator.control.received('PATCH /rentals/*')).toHaveLength(1);
  expect(operator.control.received('POST /rentals')).toEqual([]);
});
