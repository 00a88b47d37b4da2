/** The design system's one entry point. The operator's colours for the older kits are in `theming/`. */
export { StyleSheet, useStyles } from './style-sheet';
export type { DesignTheme } from './theme';
export {
  ThemeContext,
  type ThemeContextValue,
  type ThemeOptions,
  ThemeProvider,
  useColorScheme,
  useTheme,
  useThemeOptions,
} from './theme-provider';
export type { Color, TextVariant } from './token-paths';
export {
  addColorTransparency,
  generateSemanticColor,
  getContrastingTextColor,
  type SemanticColor,
} from './tokens/colors';
export { FontWeight, type SpacingKey } from './tokens/metrics';
export { brand, palette } from './tokens/palette';
export {
  type ColorScheme,
  type ColorSchemeMap,
  createThemeColors,
  type ThemeColors,
  type WhiteLabelColors,
} from './tokens/theme-colors';
export { createTypography, type TypeScaleEntry } from './typography';
