import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { openApp, pass, uninstallApp } from '#tests/app';
import { useIsOffline } from './offline';

test('riders hear of a lost connection after a moment, and later while the phone wakes up', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
  const app = await openApp();
  const wrapper = ({ children }: PropsWithChildren) => <Provider store={app.store}>{children}</Provider>;
  const { result } = await renderHook(useIsOffline, { wrapper });
  const after = async (isReachable: boolean, milliseconds: number) => {
    await act(async () => {
      app.setReachable(isReachable);
      await pass(milliseconds);
    });
    return result.current;
  };
  expect(await after(false, 4900)).toBe(false);
  expect(await after(false, 4900)).toBe(false);
  expect(await after(true, 10_000)).toBe(false);
  expect(await after(false, 900)).toBe(false);
  expect(await after(false, 1100)).toBe(true);
  expect(await after(true, 0)).toBe(false);
});
