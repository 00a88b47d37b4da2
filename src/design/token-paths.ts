import type { TextStyle } from 'react-native';
import type { DesignTheme } from './theme';
import { inkOn } from './tokens/colors';
import { FontWeight } from './tokens/metrics';
import type { TypeScaleEntry, Typography } from './typography';

type Paths<Group> = {
  [key in keyof Group & (string | number)]: Group[key] extends string
    ? `${key}`
    : `${key}.${Paths<Group[key]>}`;
}[keyof Group & (string | number)];

/** "text.sub" or "state.error.base" out of the theme; any other text, such as "#FFFFFF", is a colour itself. */
export type Color = Paths<DesignTheme['colors']> | (string & {});
export type TextVariant = {
  [group in keyof Typography]: `${group}.${keyof Typography[group] & string}`;
}[keyof Typography];

const follow = (root: object, path: string): unknown =>
  path
    .split('.')
    .reduce<unknown>(
      (found, key) =>
        found && typeof found === 'object' && Object.hasOwn(found, key)
          ? (found as Record<string, unknown>)[key]
          : undefined,
      root,
    );

/** The colour of a path in the theme. One that ends at a group, such as "brand", names no colour. */
export function resolveColor(theme: DesignTheme, color: Color): string {
  const found = follow(theme.colors, color);
  return typeof found === 'string' ? found : color;
}

/**
 * Colours in which texts and icons are drawn, although an operator or the palette may have chosen them for
 * surfaces.
 */
const INKS = /^((brand|button|secondary|error|success|state\.\w+)\.base|(text|icon)\.soft)$/;

/**
 * Colour for a text, an icon or a thin line on the screen's ground: the token's own, in a tone that can be
 * read there.
 */
export function resolveInk(theme: DesignTheme, color: Color) {
  const wish = resolveColor(theme, color);
  return INKS.test(color) ? inkOn(theme.colors.bg.white, wish) : wish;
}

export const resolveTextVariant = (theme: DesignTheme, variant: TextVariant) =>
  follow(theme.typography, variant) as TypeScaleEntry;

export type WeightName = keyof typeof FontWeight;
export const resolveFontWeight = (weight: WeightName): TextStyle['fontWeight'] => FontWeight[weight];
