/**
 * Translates Android's own addresses for other devices; null for any other address. Such as:
 *
 * "google.navigation:q=48.2,16.4&mode=w", "geo:48.2,16.4?q=Name", "market://details?id=app.name"
 */
export function elsewhere(
  url: string,
  places: {
    directions(to: string, on: 'foot' | 'wheels'): string;
    place(query: string): string;
    store: string;
  },
): string | null {
  const [, scheme, rest = ''] = /^([a-z.]+):(?:\/\/)?(.*)$/i.exec(url) ?? [];
  if (scheme === 'google.navigation') {
    const values = new URLSearchParams(rest);
    return places.directions(values.get('q') ?? '', values.get('mode') === 'w' ? 'foot' : 'wheels');
  }
  if (scheme === 'geo') {
    const [position = '', query] = rest.split('?');
    const point = position.split(';')[0] ?? '';
    const named = new URLSearchParams(query).get('q');
    // Zero, zero stands for "wherever the name leads".
    return places.place(named && /^0(\.0*)?,0(\.0*)?$/.test(point) ? named : point || named || '');
  }
  return scheme === 'market' ? places.store : null;
}
