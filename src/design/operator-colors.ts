import { captureException } from '#/foundation/crash-reports';
import { defaultColorSchemeMap } from './theme';
import { isHexColor } from './tokens/colors';
import type { ColorScheme, ColorSchemeMap, WhiteLabelColors } from './tokens/theme-colors';

const reported = new Set<unknown>();

/** Tells the operator once. The rider sees a default colour meanwhile. */
export function reportUnreadableColor(color: unknown) {
  if (reported.has(color)) return;
  reported.add(color);
  captureException(new Error(`Not a colour of the form #RRGGBB: ${color}`), undefined, {
    title: 'ColorSettingsError',
    fingerprint: ['color-settings'],
  });
}

/** One typing error in an operator's settings must not keep its riders out of the app. */
export function replaceUnreadableColors(map: Partial<ColorSchemeMap> = {}) {
  const unreadable: unknown[] = [];
  const read = (scheme: ColorScheme) => {
    const colors: WhiteLabelColors = { ...defaultColorSchemeMap[scheme] };
    for (const name of Object.keys(colors) as (keyof WhiteLabelColors)[]) {
      const color = map[scheme]?.[name];
      if (isHexColor(color)) colors[name] = color;
      else if (color) unreadable.push(color);
    }
    return colors;
  };
  return { colorSchemeMap: { light: read('light'), dark: read('dark') }, unreadable };
}
