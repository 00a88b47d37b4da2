import { createSelector } from '@reduxjs/toolkit';
import type { MainColors } from '#/backend/settings/tenant-settings';
import type { RootState } from '#/foundation/store';
import type { ColorSchemeMap, WhiteLabelColors } from '../tokens/theme-colors';

export const selectThemeColorsMain = ({ auth }: RootState) => auth.settings['theme.colors.main'];
export const selectThemeColorsMainDark = ({ auth }: RootState) => auth.settings['theme.colors.main.dark'];

const toScheme = ({ primary, active, success, danger, activeButton }: MainColors): WhiteLabelColors => ({
  primary,
  secondary: active,
  success,
  error: danger,
  button: activeButton || primary,
});

/** The operator's colours for the design system, by day and by night. */
export const selectWhiteLabelColorSchemeMap = createSelector(
  [selectThemeColorsMain, selectThemeColorsMainDark],
  (light, dark): ColorSchemeMap => ({ light: toScheme(light), dark: toScheme(dark) }),
);
