import { configureStore } from '@reduxjs/toolkit';
import { renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { defaultSettings } from '#/backend/settings/default-settings';
import type { MainColors } from '#/backend/settings/tenant-settings';
import { type AppStore, connectStore, type RootState } from '#/foundation/store';
import { crashReports } from '#/platform/crash-reports';
import { ThemeProvider, useTheme } from '../theme-provider';
import type { ColorScheme, ColorSchemeMap } from '../tokens/theme-colors';
import { applyColors } from './apply-colors';
import { Colors, createPalette, staticColors } from './legacy-palette';
import { selectWhiteLabelColorSchemeMap } from './operator-scheme';
import { theming, toggleMode } from './state';

const store = configureStore({ reducer: { theming: theming.reducer } });
connectStore(store as unknown as AppStore);
const contextual = () => store.getState().theming.theme.colors.contextual;

const operator = {
  primary: '#112233',
  secondary: '#445566',
  success: '#1FC16B',
  error: '#FB3748',
  button: '#112233',
};

function themeOf(colorSchemeMap: ColorSchemeMap, colorScheme?: ColorScheme) {
  const options = { colorSchemeMap };
  const wrapper = ({ children }: PropsWithChildren) => (
    <ThemeProvider options={options} colorScheme={colorScheme}>
      {children}
    </ThemeProvider>
  );
  return renderHook(useTheme, { wrapper }).result.current;
}

test('what is no colour gives way to the default one, and is reported once', () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const report = jest.spyOn(crashReports, 'exception');
  const map = { light: { ...operator, primary: 'red' }, dark: { ...operator, primary: 'rgb(0,0,0)' } };
  for (const scheme of ['light', 'dark'] as const) {
    const { brand } = themeOf(map, scheme).colors;
    expect(brand.base).toBe(scheme === 'light' ? '#0B1B2A' : '#FFFFFF');
  }
  applyColors({ primary: 'red', danger: '#FF0000' } as MainColors, false);
  expect(Colors.colors).toMatchObject({ PRIMARY: createPalette().PRIMARY, DANGER: '#FF0000' });
  expect(contextual()).toMatchObject({ primary: '#0E121B', error: '#FF0000' });
  expect(report).toHaveBeenCalledTimes(2);
});

test.each([
  ['light', '#C0F', '#CC00FF'],
  ['light', '#FFE000', '#FFE000'],
  ['light', '#FFFFFF', '#0B1B2A'],
  ['dark', '#0B1B2A', '#FFFFFF'],
] as const)('%s buttons of an operator that wishes %s are %s', (scheme, wish, drawn) => {
  const colors = { ...operator, button: wish };
  expect(themeOf({ light: colors, dark: colors }, scheme).colors.button.base).toBe(drawn);
  applyColors({ activeButton: wish } as MainColors, scheme === 'dark');
  expect(Colors.colors.ACTIVE_BUTTON).toBe(drawn);
});

test("each change of the operator's colours starts from the built-in ones", () => {
  applyColors({ active: '#AABBCC' } as MainColors, true);
  expect(Colors.colors).toMatchObject({ ACTIVE: '#AABBCC', COLORMODE: true });
  applyColors({ primary: '#112233' } as MainColors, false);
  expect(Colors.colors).toEqual({ ...createPalette(), PRIMARY: '#112233' });
  expect(Colors.colors.SUCCESS).toBe(staticColors.SUCCESS);
});

test.each([
  ['#FAFBFC', '#0B1B2A'],
  ['#ffffff', '#0B1B2A'],
  ['#101820', '#101820'],
])("white texts never stand on an operator's light ground: %s", (background, drawn) => {
  applyColors({ background } as MainColors, true);
  expect(Colors.colors.BACKGROUND).toBe(drawn);
  applyColors({ background } as MainColors, false);
  expect(Colors.colors.BACKGROUND).toBe(background);
});

test('by night texts are light, and the brand is back with the next settings', () => {
  const day = contextual().text;
  store.dispatch(toggleMode('dark'));
  expect(contextual()).toMatchObject({ primary: '#FFFFFF', text: { 950: '#FFFFFF', 600: '#CACFD8' } });
  expect(contextual().background).toMatchObject({ 800: '#F5F7FA', 50: '#222530' });
  store.dispatch(toggleMode('light'));
  expect(contextual().text).toEqual(day);
});

test('buttons are in the operator’s own colour where it names none for them', () => {
  const main = { ...defaultSettings()['theme.colors.main'], primary: '#B3261E', activeButton: '' };
  const settings = { 'theme.colors.main': main, 'theme.colors.main.dark': main };
  const { light, dark } = selectWhiteLabelColorSchemeMap({ auth: { settings } } as RootState);
  expect([light.button, dark.button]).toEqual(['#B3261E', '#B3261E']);
});
