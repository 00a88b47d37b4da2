import type { DesignTheme } from './theme';

/**
 * The look of a face that lies over the page or the map. By night nobody sees its shadow, so a thin edge
 * shows where it ends.
 */
export const raised = ({ colors, shadows }: DesignTheme) => ({
  backgroundColor: colors.bg.white,
  ...shadows.raised,
  ...(colors.bg.white === colors.static.black && { borderWidth: 1, borderColor: colors.stroke.soft }),
});
