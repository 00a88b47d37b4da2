import { configureStore } from '@reduxjs/toolkit';
import { renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { defaultSettings } from '#/backend/settings/default-settings';
import { useSettings } from './settings';

test('settings are read as they are, and those that the operator never sent as nothing', () => {
  const store = configureStore({
    reducer: (state: object = { auth: { settings: defaultSettings() } }, { type }: { type: string }) =>
      type === 'loaded' ? { auth: { settings: defaultSettings() } } : state,
  });
  const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
  const { result, rerender } = renderHook(useSettings, { wrapper });
  const { getSetting, hasSetting } = result.current;

  expect(getSetting('payment.applepay')).toBeUndefined();
  expect(getSetting('payment.applepay', ({ merchantIdentifier }) => merchantIdentifier)).toBeUndefined();
  expect(getSetting('wallet', ({ hideBalance }) => hideBalance)).toBe(false);
  expect(hasSetting('app.main', ({ name }) => name)).toBe(true);
  expect(hasSetting('network.handling', ({ requestTimeout }) => requestTimeout)).toBe(false);

  const before = result.current;
  rerender(undefined);
  expect(result.current).toBe(before);
});
