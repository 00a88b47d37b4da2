import { configureStore } from '@reduxjs/toolkit';
import { type PropsWithChildren, useMemo } from 'react';
import { View } from 'react-native';
import { Provider } from 'react-redux';
import type { MainColors } from '#/backend/auth/tenant-settings';
import { useColorScheme } from '#/design';
import { overwriteColors, theming, toggleMode } from '#/design/theming/state';

const byDay = { primary: '#0A7C66', active: '#FFB800' } as MainColors;
const byNight = { primary: '#3EE0B8', active: '#FFB800' } as MainColors;

/** The ground of the booking screens, around samples of their kit. */
export function BookingTheme({ children }: PropsWithChildren) {
  const mode = useColorScheme();
  const store = useMemo(() => {
    const created = configureStore({ reducer: { theming: theming.reducer } });
    created.dispatch(toggleMode(mode));
    created.dispatch(overwriteColors(mode === 'dark' ? byNight : byDay));
    return created;
  }, [mode]);
  const { background } = store.getState().theming.theme.colors.contextual;
  return (
    <Provider store={store}>
      <View style={{ backgroundColor: background[0], margin: -16, padding: 16, gap: 16 }}>{children}</View>
    </Provider>
  );
}
