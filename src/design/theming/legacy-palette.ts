import type { MainColors } from '#/backend/settings/tenant-settings';
import { camelToSnake } from '#/foundation/texts/text';
import { getContrastingTextColor, inkOn, standsOut } from '../tokens/colors';
import { palette } from '../tokens/palette';

const base = {
  PRIMARY: '#00CDF9',
  PRIMARY_20: '#B3F0FD',
  PRIMARY_40: '#4DDCFB',
  PRIMARY_60: '#00A4C7',
  SECONDARY_20: '#B3C3DA',
  SECONDARY_30: '#809BC2',
  SECONDARY_40: '#4D72AA',
  SECONDARY_80: '#011B43',
  DARK: '#0B1B2A',
  DARK_30: '#858D95',
  DARK_60: '#23323F',
  DARK_80: '#0A1826',
  GRAY: '#C8D9E9',
  GRAY_20: '#EFF4F8',
  GRAY_40: '#D9E4F0',
  GRAY_60: '#A0AEBA',
  GRAY_80: '#646D75',
  SURFACE: '#FAFBFC',
  SURFACE_20: '#FFFFFF',
  SURFACE_30: '#E1E2E3',
  SURFACE_80: '#323232',
  SUCCESS: '#01E2B3',
  SUCCESS_20: '#B3F6E8',
  SUCCESS_40: '#4DEBCA',
  SUCCESS_60: '#01B58F',
  WARNING: '#FFAA1B',
  WARNING_20: '#FFE6BB',
  WARNING_60: '#CC8816',
  WARNING_100: '#FF8853',
  ERROR: '#FF0605',
  ERROR_20: '#FFB4B4',
  ERROR_40: '#FF5150',
  ERROR_60: '#CC0504',
  INFO: '#1479FD',
};

/** The built-in colours of the older screens. */
export const staticColors = {
  WHITE: base.SURFACE_20,
  BLACK: base.DARK_60,
  BLACK_100: base.DARK,
  BLACK_200: base.DARK_60,
  BLACK_500: base.GRAY,
  GRAY: base.GRAY_60,
  GRAY_20: base.GRAY_20,
  GRAY_100: base.GRAY_60,
  GRAY_200: base.GRAY_40,
  GRAY_300: base.GRAY_40,
  GRAY_400: base.GRAY_40,
  GRAY_500: base.SURFACE_20,
  GRAY_600: base.SURFACE_30,
  GRAY_700: base.DARK_30,
  GRAY_800: base.GRAY_20,
  GRAY_900: base.GRAY,
  GRAY_1000: base.GRAY_80,
  BLUE: base.INFO,
  BLUE_100: base.PRIMARY_40,
  BLUE_200: base.PRIMARY,
  BLUE_300: base.PRIMARY_20,
  BLUE_400: base.SECONDARY_80,
  ORANGE: base.WARNING_60,
  ORANGE_100: base.WARNING,
  ORANGE_200: base.WARNING_100,
  GREEN_100: base.SUCCESS_40,
  GREEN_200: base.SUCCESS_40,
  GREEN_300: base.SUCCESS_20,
  SUCCESS_60: base.SUCCESS_60,
  PAPAYA_WHIP: base.WARNING_20,
  SURFACE_80: base.SURFACE_80,
  DARK_80: base.DARK_80,
  PRIMARY_60: base.PRIMARY_60,
  SECONDARY_20: base.SECONDARY_20,
  SECONDARY_30: base.SECONDARY_30,
  SECONDARY_40: base.SECONDARY_40,
  /** True in the operator's dark mode, which has white texts on dark grounds. */
  COLORMODE: false,
  PRIMARY: base.PRIMARY,
  SUCCESS: base.SUCCESS,
  SUCCESS_100: base.SUCCESS_40,
  DANGER: base.ERROR,
  DANGER_100: base.ERROR_40,
  DANGER_200: base.ERROR_60,
  DANGER_300: base.ERROR_20,
  ACTIVE: base.PRIMARY_40,
  BACKGROUND: base.SURFACE,
  ACTIVE_BUTTON: base.DARK,
  MODAL_BACKDROP: base.DARK,
};
export type LegacyPalette = typeof staticColors;

const isLight = (color: string) => getContrastingTextColor(color) === palette.static.black;

export function createPalette(colors: Partial<MainColors> = {}, darkMode = false): LegacyPalette {
  const own = Object.fromEntries(Object.entries(colors).map(([name, color]) => [camelToSnake(name), color]));
  const all = { ...staticColors, ...own, COLORMODE: darkMode };
  // Some operators switch dark mode on and leave the ground light, where nobody could read the white texts.
  const ground = darkMode && isLight(all.BACKGROUND) ? base.DARK : all.BACKGROUND;
  const buttonOnGround = isLight(ground) ? base.DARK : all.WHITE;
  return {
    ...all,
    BACKGROUND: ground,
    // The older screens draw texts and icons in the next four colours, so each must be readable on the
    // ground.
    PRIMARY: inkOn(ground, all.PRIMARY),
    ACTIVE: inkOn(ground, all.ACTIVE),
    GRAY: inkOn(ground, all.GRAY),
    GRAY_100: inkOn(ground, all.GRAY_100),
    ACTIVE_BUTTON: standsOut(ground, all.ACTIVE_BUTTON) ? all.ACTIVE_BUTTON : buttonOnGround,
  };
}

/**
 * What the older screens are painted with. Read `Colors.colors` while drawing: a palette kept from the time
 * when a module loads is never the operator's.
 */
export const Colors = { colors: createPalette() };
