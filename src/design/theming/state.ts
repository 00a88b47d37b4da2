import { createSelector, createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { MainColors } from '#/backend/settings/tenant-settings';
import { TessalineStyleguide } from './style-guide';

declare module '#/foundation/store' {
  interface RootState {
    theming: ThemingState;
  }
}

export type ThemeMode = 'light' | 'dark';

const TEXT_SHADES = [950, 600, 400, 300, 0] as const;
const BACKGROUND_SHADES = [950, 800, 300, 200, 50, 0] as const;

const fontFamily = { heading: 'System', paragraph: 'System', caps: 'System' };
const fontWeight = { heading: '700', paragraph: '400', caps: '400' };
const { colors: base, typography, metrics } = new TessalineStyleguide({ fontFamily, fontWeight }).getTheme();

type Gray = keyof typeof base.grayScale;

/**
 * Picks grays for the mode: by day each shade is itself, by night it is the one as far from the other end.
 */
function shade<Shade extends Gray>(shades: readonly Shade[], mode: ThemeMode) {
  const drawn = mode === 'dark' ? [...shades].reverse() : shades;
  return Object.fromEntries(
    shades.map((name, index) => [name, base.grayScale[drawn[index] as Shade]]),
  ) as Record<Shade, string>;
}

const contextualColors = (mode: ThemeMode) => ({
  success: base.green[500],
  error: base.red[500],
  info: base.blue[500],
  warning: base.orange[500],
  primary: base.grayScale[mode === 'dark' ? 0 : 950],
  secondary: base.grayScale[mode === 'dark' ? 950 : 0],
  text: shade(TEXT_SHADES, mode),
  background: shade(BACKGROUND_SHADES, mode),
});

const initial = {
  mode: 'light' as ThemeMode,
  theme: { colors: { base, contextual: contextualColors('light') }, typography, metrics },
};
export type ThemingState = typeof initial;
export type AppTheme = ThemingState['theme'];

export const theming = createSlice({
  name: 'theming',
  initialState: initial,
  reducers: {
    toggleMode(state, { payload }: PayloadAction<ThemeMode>) {
      state.mode = payload;
      state.theme.colors.contextual = contextualColors(payload);
    },
    /** Lays the operator's brand over the colours of the mode. */
    overwriteColors(state, { payload }: PayloadAction<Partial<MainColors> | undefined>) {
      const { contextual } = state.theme.colors;
      const { primary, danger, success, active } = payload ?? {};
      if (primary) contextual.primary = primary;
      if (danger) contextual.error = danger;
      if (success) contextual.success = success;
      if (active) contextual.secondary = active;
    },
  },
});
export const { toggleMode, overwriteColors } = theming.actions;

/** The operator's brand by night, for pages under a dark header. */
export const selectNightTheming = createSelector(
  ({ theming }: { theming: ThemingState }) => theming,
  ({ theme }): ThemingState => {
    const { base, contextual } = theme.colors;
    const { text, background } = contextualColors('dark');
    return {
      mode: 'dark',
      theme: { ...theme, colors: { base, contextual: { ...contextual, text, background } } },
    };
  },
);
