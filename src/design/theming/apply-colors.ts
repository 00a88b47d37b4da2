import type { MainColors } from '#/backend/settings/tenant-settings';
import { dispatch } from '#/foundation/store';
import { reportUnreadableColor } from '../operator-colors';
import { readHexColor } from '../tokens/colors';
import { Colors, createPalette } from './legacy-palette';
import { overwriteColors } from './state';

export function readColors(settings: Partial<MainColors> = {}) {
  const colors: Partial<MainColors> = {};
  for (const [name, value] of Object.entries(settings)) {
    const color = readHexColor(value);
    if (color) colors[name as keyof MainColors] = color;
    else if (value) reportUnreadableColor(value);
  }
  return colors;
}

/** Paints the app in the operator's colours. A setting that isn't one keeps the built-in colour. */
export function applyColors(settings: Partial<MainColors> | undefined, darkMode: boolean) {
  const colors = readColors(settings);
  dispatch(overwriteColors(colors));
  Colors.colors = createPalette(colors, darkMode);
}
