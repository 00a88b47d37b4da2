import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { openApp, pass, uninstallApp } from '#tests/app';
import { useStationSearch } from './search';

test('a search that fails shows nothing of what was found for another text', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
  const { operator, store, start, signIn } = await openApp();
  await start();
  await signIn();
  const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
  const { result } = await renderHook(() => useStationSearch(), { wrapper });
  await act(() => pass(1000));
  expect(result.current.results.length).toBeGreaterThan(0);
  operator.control.fail({ path: '/physical-stations', times: 9, status: 500 });
  await act(async () => result.current.type('harbour'));
  await act(() => pass(5000));
  expect(result.current.failure).toBeDefined();
  expect(result.current.results).toEqual([]);
});
