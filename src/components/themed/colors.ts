import type { AppTheme, ThemeMode } from '#/design/theming/state';
import { inkOn, labelOn, standsOut } from '#/design/tokens/colors';

type Colors = AppTheme['colors'];
type Contextual = Colors['contextual'];
type Paths<Group> = {
  [key in keyof Group & (string | number)]: Group[key] extends string
    ? `${key}`
    : `${key}.${Paths<Group[key]>}`;
}[keyof Group & (string | number)];

/** A colour by its meaning ("primary", "text.600"), by the scale ("green.950"), or the colour itself. */
export type ColorToken = Paths<Contextual> | Paths<Colors['base']> | (string & {});
/** A colour with a meaning, or "default" for the colour of texts. */
export type ColorName = Exclude<keyof Contextual, 'text' | 'background'> | 'default' | (string & {});

function find(colors: object, path: string) {
  const found = path
    .split('.')
    .reduce<unknown>((group, key) => (group as Record<string, unknown> | undefined)?.[key], colors);
  return typeof found === 'string' ? found : undefined;
}

export const resolveColor = ({ base, contextual }: Colors, token: ColorToken) =>
  find(contextual, token) ?? find(base, token) ?? token;

/**
 * Colours that may be too pale for texts and icons: an operator or the palette chose them for surfaces. Also
 * the palest text.
 */
const INKS = /^([a-z]+|text\.400)$/;

/** Colour for a text or an icon on the screen's ground: the token's own, in a tone that can be read there. */
export function resolveInk(colors: Colors, token: ColorToken) {
  const wish = resolveColor(colors, token);
  return INKS.test(token) ? inkOn(colors.contextual.background[0], wish) : wish;
}

/**
 * Colour of a frame or a surface. One that has no meaning of its own, or dissolves in the ground, is as dark
 * as a text.
 */
export function resolveFrameColor({ contextual }: Colors, name: ColorName, isFilled = false) {
  const ground = contextual.background[0];
  const wish = find(contextual, name) ?? contextual.text[950];
  if (!isFilled) return inkOn(ground, wish);
  return standsOut(ground, wish) ? wish : contextual.text[950];
}

/** Colour of texts and icons on a button or chip with that fill, or without one. */
export function contentColor(colors: Colors, variant: string, color: ColorName, fill?: string): string {
  const { background, text } = colors.contextual;
  if (variant === 'contained')
    return labelOn(fill ?? resolveFrameColor(colors, color, true), colors.base.grayScale[0]);
  return color === 'default' ? text[950] : inkOn(background[0], resolveColor(colors, color));
}

/** Grays from the ground (0) to the text (950), by day as by night. */
export function grays({ base: { grayScale } }: Colors, mode: ThemeMode) {
  if (mode !== 'dark') return grayScale;
  return {
    ...grayScale,
    0: grayScale[950],
    50: grayScale[900],
    100: grayScale[800],
    200: grayScale[700],
    600: grayScale[300],
    950: grayScale[0],
  };
}
