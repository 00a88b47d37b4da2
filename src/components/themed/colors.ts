import type { AppTheme, ThemeMode } from '#/design/theming/state';

type Colors = AppTheme['colors'];
type Contextual = Colors['contextual'];
type Paths<Group> = {
  [key in keyof Group & (string | number)]: Group[key] extends string
    ? `${key}`
    : `${key}.${Paths<Group[key]>}`;
}[keyof Group & (string | number)];

/** "primary" or "text.600" by their meaning, "green.950" by the scale, or a colour itself. */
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

/** For frames and fills: whatever has no meaning of its own is as dark as a text. */
export const resolveFrameColor = ({ contextual }: Colors, name: ColorName) =>
  find(contextual, name) ?? contextual.text[950];

/** Of texts and icons on a button or chip. */
export function contentColor(variant: string, color: ColorName): ColorToken {
  if (variant === 'contained') return 'text.0';
  return color === 'default' ? 'text.950' : color;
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
