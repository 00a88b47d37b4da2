import { createContext, useContext, useMemo } from 'react';
import { type AppTheme, selectNightTheming, type ThemeMode, toggleMode } from '#/design/theming/state';
import { type RootState, useAppDispatch, useAppSelector } from '#/foundation/store';

export const getTheme = ({ theming }: RootState) => theming;

/** True on a page that is dark although the app isn't. */
export const NightContext = createContext(false);

/** Colours, type scale and metrics of the booking and profile screens. The design system has a theme of its own. */
export function useTheme() {
  const { theme, mode } = useAppSelector(useContext(NightContext) ? selectNightTheming : getTheme);
  const dispatch = useAppDispatch();
  return useMemo(
    () => ({
      ...theme,
      theme,
      mode,
      toggleModes: (wanted: ThemeMode) => void dispatch(toggleMode(wanted)),
    }),
    [theme, mode, dispatch],
  );
}

/** Styles made with `createWithTheme`. A new `params` record makes new styles: keep it while nothing in it changes. */
export function useThemedStyles<Styles, Params = object>(
  stylesFn: (theme: AppTheme, params?: Params) => Styles,
  params?: Params,
): Styles {
  const { theme } = useTheme();
  return useMemo(() => stylesFn(theme, params), [stylesFn, theme, params]);
}
