import { palette } from './palette';

/** @public */
export type SemanticColor = ReturnType<typeof generateSemanticColor>;

const LEAST_CONTRAST = 3;
/**
 * Contrast that a mended colour gets: a little more than the least, so that it also suffices on tinted
 * grounds.
 */
const MENDED_CONTRAST = 3.4;

const HEX_COLOR = /^#[0-9A-Fa-f]{6}$/;
export const isHexColor = (color: unknown): color is string =>
  typeof color === 'string' && HEX_COLOR.test(color);

/** Reads a colour as operators write it, "#C0F" and "#cc00ff " included; undefined for anything else. */
export function readHexColor(value: unknown) {
  if (typeof value !== 'string') return undefined;
  const color = value.replace(/\s/g, '').replace(/^#(.)(.)(.)$/, '#$1$1$2$2$3$3');
  return isHexColor(color) ? color : undefined;
}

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

export function mix(color: string, other: string, ratio: number) {
  const target = readChannels(other);
  const channels = readChannels(color).map(
    (channel, index) => channel + ((target[index] ?? 0) - channel) * ratio,
  );
  return `#${channels.map(writeByte).join('')}`;
}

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

/**
 * Whether icons and large letters of the colour can be read on the ground. Colours of other forms than
 * #RRGGBB count as readable.
 */
export const isVisibleOn = (ground: unknown, color: string) =>
  !isHexColor(ground) || !isHexColor(color) || contrast(color, ground) >= LEAST_CONTRAST;

/** Black or white, whichever reads better on the colour. */
export function getContrastingTextColor(color: string) {
  assertHexColor(color);
  const { black, white } = palette.static;
  return contrast(color, black) >= contrast(color, white) ? black : white;
}

const TRANSLUCENT_COLOR = /^(#[0-9A-Fa-f]{6})([0-9A-Fa-f]{2})$/;

/** What is seen of a translucent colour, such as the tints by night, on the ground. */
function laidOn(ground: string, color: string) {
  const [, opaque, alpha] = TRANSLUCENT_COLOR.exec(color) ?? [];
  return opaque && alpha && isHexColor(ground)
    ? mix(ground, opaque, Number.parseInt(alpha, 16) / 255)
    : color;
}

/**
 * An operator's colour is a wish: what is written in it, or on it, must be readable. These three decide so for all
 * kits.
 *
 * A text or an icon in a colour: the colour itself, or its nearest tone that can be read on the ground.
 */
export function inkOn(ground: string, color: string) {
  const wish = laidOn(ground, color);
  if (isVisibleOn(ground, wish)) return color;
  const end = getContrastingTextColor(ground);
  // A colour that is almost the ground's own can't be mended: black or white takes its place.
  if (!standsOut(ground, wish)) return end;
  let tone = wish;
  for (let ratio = 0.05; contrast(tone, ground) < MENDED_CONTRAST && ratio <= 1; ratio += 0.05) {
    tone = mix(wish, end, ratio);
  }
  return tone;
}

/** Colour of a text or an icon on a fill: the usual one where that can be read, else black or white. */
export const labelOn = (fill: string, usual: string) =>
  isVisibleOn(fill, usual) ? usual : getContrastingTextColor(fill);

/** Whether a button of this colour can be told from the ground: yellow on white can, cream can't. */
export function standsOut(ground: string, fill: string) {
  if (!isHexColor(ground) || !isHexColor(fill)) return true;
  const there = readChannels(ground);
  const furthest = Math.max(
    ...readChannels(fill).map((channel, index) => Math.abs(channel - (there[index] ?? 0))),
  );
  return contrast(fill, ground) >= 1.5 || furthest >= 80;
}

/** The shades that components need around one colour of an operator, and the text colour that goes on it. */
export function generateSemanticColor(base: string) {
  assertHexColor(base);
  return {
    base,
    darker: mix(base, '#000000', 0.2),
    dark: mix(base, '#000000', 0.315),
    alpha16: addColorTransparency(base, 0.16),
    alpha10: addColorTransparency(base, 0.1),
    onFill: getContrastingTextColor(base),
  };
}
