/*
 * Mounts a small three-screen stack on the shared `navigationRef` and drives it through
 * `NavigationService` or a screen's own `navigate`. The outcome is read back from the root state,
 * or from the text that the front screen shows. Requests run inside `act`, so that React has
 * settled before anything is compared.
 */
import { NavigationContainer } from '@react-navigation/native';
import { act, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { type AppNavigation, AppStack, NavigationService, navigationRef, type RouteName } from './navigation';

let handle: AppNavigation;
function Screen({
  route,
  navigation,
}: {
  route: { name: string; params?: object };
  navigation: AppNavigation;
}) {
  // Screens under the front one can render too, and must not replace the handle with their own.
  if (navigation.isFocused()) handle = navigation;
  return <Text>{`${route.name} ${JSON.stringify(route.params ?? {})}`}</Text>;
}
/**
 * Without a navigator inside, the container isn't ready, which is the state before loading ends.
 */
const App = ({ loaded }: { loaded: boolean }) => (
  <NavigationContainer ref={navigationRef}>
    {loaded && (
      <AppStack.Navigator>
        <AppStack.Screen name="Map" component={Screen as never} />
        <AppStack.Screen name="Payment" component={Screen as never} />
        <AppStack.Screen name="Balance" component={Screen as never} />
      </AppStack.Navigator>
    )}
  </NavigationContainer>
);
/**
 * Route keys are generated, so only names and parameters are compared.
 */
const open = () => navigationRef.getRootState()?.routes.map(({ name, params }) => [name, params]);

test('waits for the first stack, and drops what comes before it', async () => {
  let ready = false;
  const app = await render(<App loaded={false} />);
  NavigationService.whenReady().then(() => {
    ready = true;
  });
  await act(async () => NavigationService.navigate('Payment'));
  expect(ready).toBe(false);

  await app.rerender(<App loaded />);
  // Gives the `then` callback above its turn before `ready` is read.
  await act(async () => {});
  expect(ready).toBe(true);
  // The early request for Payment isn't made up for later.
  expect(open()).toEqual([['Map', undefined]]);
});

test.each([
  ['the service', (name: RouteName, params?: object) => NavigationService.navigate(name, params)],
  ['a screen', (name: RouteName, params?: object) => handle.navigate(name, params)],
])('%s goes back to a screen that is open, and adds to its parameters', async (_, navigate) => {
  await render(<App loaded />);
  await act(async () => navigate('Payment', { a: 1 }));
  await act(async () => navigate('Payment', { b: 2 }));
  expect(screen.getByText('Payment {"a":1,"b":2}')).toBeTruthy();

  await act(async () => navigate('Balance'));
  await act(async () => navigate('Payment', { a: 3 }));
  // Balance was popped rather than Payment added, and `a: 3` was laid over `{ a: 1, b: 2 }`.
  expect(open()).toEqual([
    ['Map', undefined],
    ['Payment', { a: 3, b: 2 }],
  ]);

  await act(async () => NavigationService.push('Payment'));
  expect(open()).toHaveLength(3);
  await act(async () => NavigationService.pop());
  await act(async () => NavigationService.back());
  await act(async () => NavigationService.back());
  // From three routes, `pop` and the first `back` leave one; the second `back` finds nothing to go
  // back to.
  expect(open()).toEqual([['Map', undefined]]);
});

test('takes a screen out from under another one', async () => {
  await render(<App loaded />);
  await act(async () => NavigationService.navigate('Payment'));
  await act(async () => NavigationService.navigate('Balance', { a: 1 }));
  await act(async () => NavigationService.remove('Payment'));
  expect(screen.getByText('Balance {"a":1}')).toBeTruthy();
  expect(open()).toEqual([
    ['Map', undefined],
    ['Balance', { a: 1 }],
  ]);
  // With no Payment left in any stack, the call returns before it dispatches.
  await act(async () => NavigationService.remove('Payment'));
  expect(open()).toHaveLength(2);
});
