/**
 * Compares two versions: 1 when the first is newer, -1 when it is older, 0 when they are the same; false when
 * one is missing. "1.0" is newer than "1".
 */
export function compareVersion(a: unknown, b: unknown): 1 | 0 | -1 | false {
  if (typeof a !== 'string' || typeof b !== 'string') return false;
  const [first, second] = [a.split('.'), b.split('.')];
  for (const [place, part] of first.slice(0, second.length).entries()) {
    const difference = Number.parseInt(part, 10) - Number.parseInt(second[place], 10);
    if (difference) return difference > 0 ? 1 : -1;
  }
  return Math.sign(first.length - second.length) as 1 | 0 | -1;
}
