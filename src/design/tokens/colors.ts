import { palette } from './palette';

export type SemanticColor = ReturnType<typeof generateSemanticColor>;

const HEX_COLOR = /^#[0-9A-Fa-f]{6}$/;
export const isHexColor = (color: unknown): color is string =>
  typeof color === 'string' && HEX_COLOR.test(color);

function assertHexColor(color: string) {
  if (!isHexColor(color)) throw new Error('Color must be in hex format without the alpha channel.');
}

const readChannels = (color: string) =>
  [1, 3, 5].map((start) => Number.parseInt(color.slice(start, start + 2), 16));

const writeByte = (value: number) => Math.round(value).toString(16).padStart(2, '0').toUpperCase();

export function addColorTransparency(color: string, opacity: number) {
  if (!(opacity >= 0 && opacity <= 1)) throw new Error('Opacity must be between 0 and 1.');
  assertHexColor(color);
  return color.toUpperCase() + (opacity === 1 ? '' : writeByte(opacity * 255));
}

const mixWithBlack = (color: string, ratio: number) =>
  `#${readChannels(color)
    .map((channel) => writeByte(channel - channel * ratio))
    .join('')}`;

function luminance(color: string) {
  const [red = 0, green = 0, blue = 0] = readChannels(color).map((channel) => {
    const share = channel / 255;
    return share <= 0.03928 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

function contrast(one: string, other: string) {
  const [darker = 0, lighter = 0] = [luminance(one), luminance(other)].sort((a, b) => a - b);
  return (lighter + 0.05) / (darker + 0.05);
}

/** As icons and large letters need it. Colours of other forms get the benefit of the doubt. */
export const isVisibleOn = (ground: unknown, color: string) =>
  !isHexColor(ground) || !isHexColor(color) || contrast(color, ground) >= 3;

/** Black or white, whichever reads better on the colour. */
export function getContrastingTextColor(color: string) {
  assertHexColor(color);
  const { black, white } = palette.static;
  return contrast(color, black) >= contrast(color, white) ? black : white;
}

/** What a component needs around one colour of an operator: shades of it and the text that goes on it. */
export function generateSemanticColor(base: string) {
  assertHexColor(base);
  return {
    base,
    darker: mixWithBlack(base, 0.2),
    dark: mixWithBlack(base, 0.315),
    alpha16: addColorTransparency(base, 0.16),
    alpha10: addColorTransparency(base, 0.1),
    onFill: getContrastingTextColor(base),
  };
}
