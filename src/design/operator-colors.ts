import { captureException } from '#/foundation/crash-reports';
import { defaultColorSchemeMap } from './theme';
import { readHexColor, standsOut } from './tokens/colors';
import { palette } from './tokens/palette';
import type { ColorScheme, ColorSchemeMap, WhiteLabelColors } from './tokens/theme-colors';

const reported = new Set<unknown>();

/** Reports a colour that can't be read, once each. The rider sees a default colour meanwhile. */
export function reportUnreadableColor(color: unknown) {
  if (reported.has(color)) return;
  reported.add(color);
  captureException(new Error(`Not a colour of the form #RRGGBB: ${color}`), undefined, {
    title: 'ColorSettingsError',
    fingerprint: ['color-settings'],
  });
}

const grounds = { light: palette.neutral[0], dark: palette.neutral[950] };
/**
 * Whether buttons, tabs and switches are painted in the colour: such a one must stand out from the ground.
 */
const isFill = (name: keyof WhiteLabelColors) => name === 'primary' || name === 'button';

/**
 * Replaces colours that can't be read: one typing error in an operator's settings must not keep its riders
 * out of the app.
 */
export function replaceUnreadableColors(map: Partial<ColorSchemeMap> = {}) {
  const unreadable: unknown[] = [];
  const read = (scheme: ColorScheme) => {
    const colors: WhiteLabelColors = { ...defaultColorSchemeMap[scheme] };
    for (const name of Object.keys(colors) as (keyof WhiteLabelColors)[]) {
      const wish = map[scheme]?.[name];
      const color = readHexColor(wish);
      if (!color) {
        if (wish) unreadable.push(wish);
      } else if (!isFill(name) || standsOut(grounds[scheme], color)) colors[name] = color;
    }
    return colors;
  };
  return { colorSchemeMap: { light: read('light'), dark: read('dark') }, unreadable };
}
