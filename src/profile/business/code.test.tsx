import { NavigationContainer } from '@react-navigation/native';
import { act, render } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { AppStack, NavigationService, navigationRef } from '#/foundation/navigation';
import { openAlert, pressAlertButton } from '#/platform/alert';
import { BusinessCode } from '#/profile/business/code';
import { openApp, pass, uninstallApp } from '#tests/app';

const Nothing = () => null;

test('a link joins a company only when the rider says so', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
  const app = await openApp();
  await app.start();
  await app.signIn('demo');
  await pass(5000);
  await render(
    <Provider store={app.store}>
      <NavigationContainer ref={navigationRef}>
        <AppStack.Navigator>
          <AppStack.Screen name="Map" component={Nothing} />
          <AppStack.Screen name="BusinessCode" component={BusinessCode} />
        </AppStack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  const joined = () => app.operator.control.received('POST /groups/*/join').length;
  for (const [answer, calls] of [
    ['NO', 0],
    ['YES', 1],
  ] as const) {
    await act(async () => {
      NavigationService.navigate('BusinessCode', { code: 'wheel1' });
      await pass(1000);
    });
    expect([openAlert()?.title, joined()]).toEqual(['Join an existing company', 0]);
    await act(async () => {
      pressAlertButton(answer);
      await pass(1000);
    });
    expect(joined()).toBe(calls);
  }
});
