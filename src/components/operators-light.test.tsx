import { renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { useColorScheme } from '#/design';
import { openApp, uninstallApp } from '#tests/app';
import { OperatorsLight, PageLight } from './operators-light';
import { useTheme } from './themed';

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
});

test.each([
  ['dark', true, 'header', 'dark'],
  ['dark', true, 'map', 'light'],
  ['dark', true, undefined, 'dark'],
  ['light', false, 'header', 'light'],
] as const)(
  'at a %s operator (%s), booking pages under the %s are %s in both kits',
  async (_, darkMode, under, expected) => {
    const app = await openApp();
    app.operator.control.setSetting('theme', { darkMode });
    await app.start();
    const wrapper = ({ children }: PropsWithChildren) => (
      <Provider store={app.store}>
        <PageLight under={under}>
          <OperatorsLight>{children}</OperatorsLight>
        </PageLight>
      </Provider>
    );
    const { result } = await renderHook(() => [useTheme(), useColorScheme()] as const, { wrapper });
    const [{ mode, colors }, scheme] = result.current;
    expect([mode, scheme]).toEqual([expected, expected]);
    expect(colors.contextual.text[950]).toBe(expected === 'dark' ? '#FFFFFF' : '#0E121B');
    expect(colors.contextual.primary).toBe(app.state().theming.theme.colors.contextual.primary);
    expect(app.state().theming.mode).toBe('light');
  },
);
