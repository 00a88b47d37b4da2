/**
 * What came from outside, where null means "nothing there": a member is as if it were absent, and an item of a list
 * doesn't count. Every answer passes here, and what was stored of it, so that nobody behind has to ask again.
 */
export const withoutNulls = <Parsed>(parsed: Parsed) => tidy(parsed, false) as Parsed;

/** What GeoJSON calls a geometry. */
const geometries = /^(Multi)?(Point|LineString|Polygon)$/;

/** Most records have no nulls, and stay the same: a town full of vehicles is not to be copied. */
function tidy(value: unknown, isPlace: boolean): unknown {
  if (typeof value !== 'object' || value === null) return value;
  if (Array.isArray(value)) return tidyList(value, isPlace);
  let record = value as Record<string, unknown>;
  for (const name in value) {
    const member = record[name];
    if (typeof member !== 'object') continue;
    // The name stays: whoever lays this record over an older one must not bring the old value back.
    const tidied = tidy(member, isPlace || name === 'coordinates') ?? undefined;
    if (tidied === member) continue;
    if (record === value) record = { ...record };
    record[name] = tidied;
  }
  const isGeometry = typeof record.type === 'string' && geometries.test(record.type);
  return isGeometry && !Array.isArray(record.coordinates) ? null : record;
}

function tidyList(list: unknown[], isPlace: boolean) {
  let items: unknown[] | null = null;
  for (let at = 0; at < list.length; at++) {
    const item = list[at];
    const tidied = typeof item === 'object' ? tidy(item, isPlace) : item;
    if (tidied === null || tidied !== item) items ??= list.slice(0, at);
    if (tidied !== null) items?.push(tidied);
  }
  // A place needs each of its numbers, and isn't one without. A line or an area can do without one of its places.
  return items && isPlace && !Array.isArray(items[0]) ? null : (items ?? list);
}
