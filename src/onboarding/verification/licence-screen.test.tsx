import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { getCustomer } from '#/foundation/actions/auth';
import { AppStack, NavigationService, navigationRef } from '#/foundation/navigation';
import { identityChecks } from '#/platform/identity-checks';
import { createOperator, openApp, pass, uninstallApp } from '#tests/app';
import { DrivingLicense } from './licence-screen';

const Nothing = () => null;

afterEach(() => jest.restoreAllMocks());

/** Opens the screen for a rider who has sent nothing yet. */
async function open(navigation: Record<string, boolean>) {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
  const operator = createOperator({ vehicles: 20 });
  operator.control.setSetting('navigation', navigation);
  const { customer } = operator.control.rider('licence@fernwick.example')!;
  customer.manualVerificationState = 'UNVERIFIED';
  const app = await openApp(operator);
  await app.start();
  await app.signIn('licence');
  await pass(5000);
  await render(
    <Provider store={app.store}>
      <NavigationContainer ref={navigationRef}>
        <AppStack.Navigator>
          <AppStack.Screen name="Map" component={Nothing} />
          <AppStack.Screen name="DrivingLicense" component={DrivingLicense} />
          <AppStack.Screen name="PermissionManagement" component={Nothing} />
        </AppStack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  await act(async () => NavigationService.navigate('DrivingLicense'));
  await act(() => pass(1000));
  return { ...app, customer };
}

const row = (name: string) => screen.getByRole('button', { name });
const press = async (name: string) => {
  await act(async () => {
    await fireEvent.press(row(name));
    await pass(1000);
  });
  await act(() => pass(1000));
};

test('a paper that was sent stays marked when the licence goes to the provider', async () => {
  const { operator, customer } = await open({
    verification: true,
    veriff: true,
    manualVerification: true,
    manualDrivingLicenseVerification: true,
  });
  jest.spyOn(identityChecks, 'onfido').mockImplementation(async ({ sdkToken }) => {
    await operator.app.request(sdkToken, { method: 'POST' });
    return 'completed';
  });
  await press('Proof of Address');
  expect(customer.fileIds).toHaveLength(1);
  expect(row('Proof of Address')).toBeDisabled();
  await press('Add Driving License');
  expect(row('Add Driving License')).toBeDisabled();
  expect(row('Proof of Address')).toBeDisabled();
});

test('the provider’s screens open once, also when the record changes while they are open', async () => {
  const app = await open({ verification: true, veriff: true });
  const onfido = jest.spyOn(identityChecks, 'onfido').mockReturnValue(new Promise(() => {}));
  await press('Add Driving License');
  app.customer.licenseVerificationState = 'PROCESSING';
  await act(async () => {
    app.dispatch(getCustomer());
    await pass(2000);
  });
  await act(() => pass(2000));
  expect(onfido).toHaveBeenCalledTimes(1);
});
