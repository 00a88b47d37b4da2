import { processColor } from 'react-native';

/** The lightness, of 100, that one step adds. */
const STEP = 18;

// Colours are compared in CIE Lab under daylight (D65), whose lightness is that of the eye.
const WHITE = [0.95047, 1, 1.08883] as const;
const EDGE = 6 / 29;
const toLab = (share: number) => (share > EDGE ** 3 ? Math.cbrt(share) : share / (3 * EDGE ** 2) + 4 / 29);
const fromLab = (value: number) => (value > EDGE ? value ** 3 : 3 * EDGE ** 2 * (value - 4 / 29));

const toLinear = (share: number) => (share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4);
const fromLinear = (share: number) =>
  share <= 0.0031308 ? share * 12.92 : 1.055 * share ** (1 / 2.4) - 0.055;

/** A lighter form of a colour, as #RRGGBB. What can't be read as a colour stays as it is. */
export function deriveHighlightColor(color: string, steps: number) {
  const value = processColor(color);
  if (typeof value !== 'number') return color;
  const [red = 0, green = 0, blue = 0] = [16, 8, 0].map((shift) => toLinear(((value >> shift) & 255) / 255));
  const x = toLab((0.4124564 * red + 0.3575761 * green + 0.1804375 * blue) / WHITE[0]);
  const y = toLab((0.2126729 * red + 0.7151522 * green + 0.072175 * blue) / WHITE[1]);
  const z = toLab((0.0193339 * red + 0.119192 * green + 0.9503041 * blue) / WHITE[2]);

  // Adding the same to all three makes the colour lighter; their differences are the hue.
  const lift = (STEP * steps) / 116;
  const X = fromLab(x + lift) * WHITE[0];
  const Y = fromLab(y + lift) * WHITE[1];
  const Z = fromLab(z + lift) * WHITE[2];
  const channels = [
    3.2404542 * X - 1.5371385 * Y - 0.4985314 * Z,
    -0.969266 * X + 1.8760108 * Y + 0.041556 * Z,
    0.0556434 * X - 0.2040259 * Y + 1.0572252 * Z,
  ].map((channel) => Math.round(255 * Math.min(1, Math.max(0, fromLinear(channel)))));
  return `#${channels.map((channel) => channel.toString(16).padStart(2, '0')).join('')}`.toUpperCase();
}
