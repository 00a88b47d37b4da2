import { addColorTransparency } from './tokens/colors';
import { borderRadius, FontWeight, shadows, spacing, zIndex } from './tokens/metrics';
import { palette } from './tokens/palette';
import { type ColorScheme, type ColorSchemeMap, createThemeColors } from './tokens/theme-colors';
import { createTypography } from './typography';

const { neutral, green, red } = palette;
const NIGHT = '#0B1B2A';
const signals = { success: green[500], error: red[500] };

export const defaultColorSchemeMap: ColorSchemeMap = {
  light: { primary: NIGHT, secondary: neutral[0], ...signals, button: NIGHT },
  dark: { primary: neutral[0], secondary: NIGHT, ...signals, button: neutral[0] },
};

interface ThemeInput {
  colorScheme?: ColorScheme;
  colorSchemeMap?: ColorSchemeMap;
  font?: string;
}

export const createTheme = ({ colorScheme, colorSchemeMap = defaultColorSchemeMap, font }: ThemeInput) => ({
  fontFamily: { primary: font },
  typography: createTypography(font),
  spacing,
  colors: createThemeColors(colorScheme, colorSchemeMap),
  fontWeight: FontWeight,
  borderRadius,
  addColorTransparency,
  shadows,
  zIndex,
});
export type DesignTheme = ReturnType<typeof createTheme>;
