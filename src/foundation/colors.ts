const HEX_COLOR = /^#([\da-f]{3}|[\da-f]{6})$/i;

/** The colour without blanks, or false. */
export function checkIfValueIsHexColor(value: unknown): string | false {
  if (typeof value !== 'string') return false;
  const color = value.replace(/\s/g, '');
  return HEX_COLOR.test(color) && color;
}

/**
 * A colour from the operator's settings for one part of a screen, or the fallback where it gives no usable
 * one.
 */
export function getColorFromSettings<Fallback>(
  settings: object,
  colors: { COLORMODE?: unknown },
  group: string,
  key: string,
  fallback: Fallback,
): string | Fallback {
  const name = `theme.colors.${group}${colors.COLORMODE ? '.dark' : ''}`;
  const entry = (settings as Record<string, Record<string, unknown> | undefined>)[name];
  return checkIfValueIsHexColor(entry?.[key]) || fallback;
}

/** Red, green and blue of a colour of three or six digits: "#fa0" is "#ffaa00". */
function readChannels(digits: string) {
  const six = digits.length === 3 ? digits.replace(/./g, '$&$&') : digits;
  return [0, 2, 4].map((start) => Number.parseInt(six.slice(start, start + 2), 16));
}

export function hexColorToRgbA(hex: string, alpha: number | string = 1) {
  if (!HEX_COLOR.test(hex)) throw new Error('Bad Hex');
  return `rgba(${readChannels(hex.slice(1)).join(',')},${alpha})`;
}

/** Makes a colour lighter by some percent (below 100), or darker when it goes toward black. @public */
export function getColorWithLuminance(hex: string, percent: number, towardBlack = false) {
  const target = towardBlack ? 1 : 256;
  const channels = readChannels(hex.trim().replace('#', '')).map((channel) => {
    const changed = Math.floor(256 + channel + ((target - channel) * percent) / 100);
    return changed.toString(16).slice(-2);
  });
  return `#${channels.join('')}`;
}
