import { NavigationContainer } from '@react-navigation/native';
import { act, render } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { AppStack, NavigationService, navigationRef } from '#/foundation/navigation';
import { pressAlertButton } from '#/platform/alert';
import { openApp, pass, uninstallApp } from '#tests/app';
import * as browser from '../in-app-browser';
import { AddCreditCard } from './screen';

const Nothing = () => null;

test.each([
  ['a company', { userGroupId: 301, routeName: 'BusinessPayment' }, 'BusinessPayment'],
  ['the rider', { routeName: 'Payment' }, 'Payment'],
] as const)('who adds a card of %s on a page sees it where it belongs', async (_, params, wallet) => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
  const app = await openApp();
  app.operator.control.setSetting('payment.methods', { provider: 'GENERIC_REDIRECT' });
  await app.start();
  await app.signIn('business');
  await pass(5000);
  jest.spyOn(browser, 'openInAppBrowser').mockImplementation(async () => {
    // Every link of such a page leads to the rider's own wallet.
    NavigationService.navigate('Payment');
    return 'returnedToApp';
  });
  await render(
    <Provider store={app.store}>
      <NavigationContainer ref={navigationRef}>
        <AppStack.Navigator>
          <AppStack.Screen name="AddCreditCard" component={AddCreditCard} initialParams={params} />
          <AppStack.Screen name="Payment" component={Nothing} />
          <AppStack.Screen name="BusinessPayment" component={Nothing} />
        </AppStack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  await act(() => pass(2000));
  await act(async () => {
    pressAlertButton('OK');
    await pass(5000);
  });
  expect(navigationRef.getCurrentRoute()?.name).toBe(wallet);
});
