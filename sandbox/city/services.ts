/*
 * Answers web requests for a map platform and a route planner from the town's own data. One set of
 * routes serves styles, letters, tiles, icons, route pictures and place search; the other plans a
 * way between two points. Search handlers turn the query into options for the finder and shape
 * what it returns, with shared helpers keeping names and context alike. Coordinates are longitude
 * first inside, so the planner swaps them on the way in and, in its compressed form, on the way
 * out.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gunzipSync } from 'node:zlib';
import { type Context, Hono } from 'hono';
import type { LngLat } from '../../src/foundation/records';
import { type Found, find, findById } from './finder';
import { distanceBetween } from './life';
import { CITY_NAME } from './plan';
import { drawRoute } from './route-picture';
import { encodeLine, findRoute, PlaceOutOfReach, type Profile } from './router';
import { mapStyle, type Theme } from './style';
import { tile } from './tiles';

/**
 * Reads two numbers in the order written and leaves the meaning of that order to the caller.
 * Missing text, or a part that doesn't begin with a number, gives undefined; parts after the
 * second are ignored.
 */
const lngLat = (text?: string): LngLat | undefined => {
  const [longitude, latitude] = (text ?? '').split(',').map(Number.parseFloat);
  return Number.isFinite(longitude) && Number.isFinite(latitude) ? [longitude, latitude] : undefined;
};
/**
 * Missing text gives an empty list, and empty parts between commas are dropped.
 */
const list = (text?: string) => (text ?? '').split(',').filter(Boolean);

/**
 * A whole place is followed by the country, a locality by postcode and city, and everything else
 * by the district as well.
 */
const placeFormatted = ({ type, postcode, district }: Found) =>
  type === 'place' ? 'Fern Isles' : `${postcode} ${CITY_NAME}${type === 'locality' ? '' : `, ${district}`}`;

/**
 * Spreading a missing value adds nothing, so street and address appear only for finds that have
 * them.
 */
const context = ({ postcode, district, street, number }: Found) => ({
  country: { name: 'Fern Isles', country_code: 'XF' },
  postcode: { name: postcode },
  place: { name: CITY_NAME },
  neighborhood: { name: district },
  ...(street && { street: { name: street } }),
  ...(number && {
    address: { name: `${street} ${number}`, address_number: `${number}`, street_name: street },
  }),
});

/**
 * Suggestions and retrieved places share this shape. The id given here is the one a client sends
 * back to retrieve the place.
 */
const described = (found: Found) => ({
  name: found.name,
  ...(found.localNames && { name_local: found.localNames }),
  mapbox_id: found.id,
  feature_type: found.type,
  ...(found.type === 'address' && { address: found.name }),
  full_address: `${found.name}, ${placeFormatted(found)}`,
  place_formatted: placeFormatted(found),
  context: context(found),
  language: 'en',
  maki: found.icon ?? 'marker',
});

/** Refuses callers without a token, as the real service does. */
const withToken = (answer: (c: Context) => Response | Promise<Response>) => (c: Context) =>
  c.req.query('access_token') ? answer(c) : c.json({ message: 'Not Authorized - No Token' }, 401);

/** The map platform: styles, tiles, address search and geocoding. */
export function mapService() {
  const routes = new Hono();
  routes.get('/styles/v1/:owner/:theme{light|dark}', (c) => {
    const { origin, pathname } = new URL(c.req.url);
    // Cutting the path at the style route keeps any prefix under which the service is mounted:
    // "/map/styles/v1/me/light" leaves "/map". The style's own links then lead back here.
    const address = origin + pathname.replace(/\/styles\/v1\/.*$/, '');
    const style = mapStyle(c.req.param('theme') as Theme, address);
    // The style names a server for letters only for phones. Browsers, which say in a header what a request is
    // for, draw the letters themselves.
    const letters = !c.req.header('sec-fetch-mode') && { glyphs: `${address}/fonts/{fontstack}/{range}.pbf` };
    return c.json({ ...style, ...letters });
  });
  routes.get('/styles/v1/:owner/:theme/route/:ends{[-\\d.]+,[-\\d.]+;[-\\d.]+,[-\\d.]+\\.svg}', (c) => {
    // The ends come longitude first, as "x,y;x,y.svg". The pattern lets through parts such as "-"
    // that are no number, and these end in the 400 below.
    const [from, to] = c.req.param('ends').replace('.svg', '').split(';').map(lngLat);
    if (!from || !to) return c.json({ message: 'A route has two ends' }, 400);
    const picture = drawRoute(from, to, c.req.param('theme') === 'dark' ? 'dark' : 'light');
    return c.body(picture, 200, { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'max-age=3600' });
  });
  routes.get('/fonts/:stack/:range{[0-9]+-[0-9]+\\.pbf}', (c) => {
    const { stack, range } = c.req.param();
    // Bold is tested first, so a stack that is both bold and italic gets the bold letters.
    const cut = /bold/i.test(stack) ? 'bold' : /italic/i.test(stack) ? 'italic' : 'regular';
    // Letters exist for the first 256 characters only. Other ranges get an empty body with status
    // 200 instead of an error.
    const letters =
      range === '0-255.pbf' && gunzipSync(readFileSync(join(__dirname, 'fonts', `${cut}.pbf.gz`)));
    return c.body(letters || '', 200, { 'Content-Type': 'application/x-protobuf' });
  });
  routes.get('/tiles/:z/:x/:y{[0-9]+\\.pbf}', (c) => {
    const { z, x, y } = c.req.param();
    // The last part still carries its ".pbf" ending; parseInt stops at the dot, where Number would
    // give NaN.
    const data = tile(Number(z), Number(x), Number.parseInt(y, 10));
    // A tile without data is answered with 204, which tells the map that there is nothing to draw.
    if (!data) return c.body(null, 204);
    return c.body(data as Uint8Array<ArrayBuffer>, 200, {
      'Content-Type': 'application/x-protobuf',
      'Cache-Control': 'max-age=3600',
    });
  });
  // The pattern admits four names, sprite and sprite@2x, each as png or json. It is what limits
  // the files that can be read here, so widen it with care.
  routes.get('/sprite/:file{sprite(@2x)?\\.(png|json)}', (c) => {
    const file = c.req.param('file');
    const type = file.endsWith('png') ? 'image/png' : 'application/json';
    return c.body(readFileSync(join(__dirname, 'sprite', file)), 200, { 'Content-Type': type });
  });

  const search = '/search/searchbox/v1';
  routes.get(
    `${search}/suggest`,
    withToken((c) => {
      const { q = '', session_token, limit, types, proximity } = c.req.query();
      // The query is checked first, so a request that lacks both is told about the query.
      if (!q.trim() || !session_token)
        return c.json({ error: q.trim() ? 'session_token is required' : 'q is required' }, 400);
      const near = lngLat(proximity);
      // A limit that is missing, zero or not a number becomes 10, and larger ones are cut to 10:
      // "25" gives 10, "3" gives 3.
      const found = find(q, { types: list(types), near, limit: Math.min(10, Number(limit) || 10) });
      return c.json({
        suggestions: found.map((one) => ({
          ...described(one),
          ...(near && { distance: Math.round(distanceBetween(near, one.position)) }),
        })),
        attribution: '© Fern Isles survey',
      });
    }),
  );
  routes.get(
    `${search}/retrieve/:id`,
    withToken((c) => {
      // An unknown id gives 404. A known one carries its position twice, as a pair in the geometry
      // and by name in the properties.
      const found = findById(c.req.param('id') ?? '');
      if (!found) return c.json({ error: 'Not Found' }, 404);
      const [longitude, latitude] = found.position;
      return c.json({
        type: 'FeatureCollection',
        features: [
          {
            type: 'Feature',
            geometry: { type: 'Point', coordinates: found.position },
            properties: { ...described(found), coordinates: { longitude, latitude } },
          },
        ],
        attribution: '© Fern Isles survey',
      });
    }),
  );
  routes.get(
    '/geocoding/v5/mapbox.places/:text{.+\\.json}',
    withToken((c) => {
      const text = (c.req.param('text') ?? '').replace(/\.json$/, '');
      const { types, proximity, limit } = c.req.query();
      // The same finder as for suggestions, but with 5 results unless the caller asks for another
      // number, and no session is needed.
      const found = find(text, {
        types: list(types),
        near: lngLat(proximity),
        limit: Math.min(10, Number(limit) || 5),
      });
      // Streets are reported as addresses, since this answer has no type of their own. The
      // street's name goes into the text and the house number into a separate address field.
      return c.json({
        type: 'FeatureCollection',
        query: text.toLowerCase().split(/\s+/),
        features: found.map((one) => ({
          id: `${one.type}.${one.id}`,
          type: 'Feature',
          place_type: [one.type === 'street' ? 'address' : one.type],
          relevance: 1,
          properties: { mapbox_id: one.id },
          text: one.street ?? one.name,
          ...(one.number && { address: `${one.number}` }),
          place_name: `${one.name}, ${placeFormatted(one)}`,
          center: one.position,
          geometry: { type: 'Point', coordinates: one.position },
          context: [
            { id: `postcode.${one.postcode}`, text: one.postcode },
            { id: 'place.fernwick', text: CITY_NAME },
            { id: 'country.xf', text: 'Fern Isles', short_code: 'xf' },
          ],
        })),
        attribution: '© Fern Isles survey',
      });
    }),
  );
  return routes;
}

/**
 * Several vehicle names share one profile, so a scooter takes the ways and speeds of a bike. A
 * name that isn't listed is refused.
 */
const profiles: Record<string, Profile> = {
  foot: 'foot',
  hike: 'foot',
  bike: 'bike',
  scooter: 'bike',
  car: 'car',
};

/** The route planner. Its points are written latitude first. */
export function routeService() {
  const routes = new Hono();
  routes.get('/api/1/route', (c) => {
    // The message is given twice, at the top and as a hint, so a client can read either.
    const refuse = (message: string, status: 400 | 401 = 400) =>
      c.json({ message, hints: [{ message }] }, status);
    // The profile counts before the older-style vehicle field, and a request with neither is
    // planned for a car.
    const { key, vehicle, profile = vehicle ?? 'car', points_encoded } = c.req.query();
    if (!key) return refuse('Wrong credentials. Send an API key.', 401);
    // Points arrive latitude first, so the pair is reversed: "46.2,-24.6" becomes [-24.6, 46.2].
    // Text that can't be read stays undefined and is refused below.
    const points = (c.req.queries('point') ?? []).map(
      (text) => lngLat(text)?.reverse() as LngLat | undefined,
    );
    const [from, to] = points;
    if (points.length !== 2 || !from || !to) return refuse('At least 2 points have to be specified');
    const way = profiles[profile];
    if (!way) return refuse(`The requested profile '${profile}' does not exist.`);
    try {
      const route = findRoute(from, to, way);
      const longitudes = route.points.map(([longitude]) => longitude);
      const latitudes = route.points.map(([, latitude]) => latitude);
      // Only the exact text "false" gives plain coordinates, longitude first. Everything else, a
      // missing value included, gives the compressed text.
      const written = (line: LngLat[]) =>
        points_encoded === 'false' ? { type: 'LineString', coordinates: line } : encodeLine(line);
      return c.json({
        info: { copyrights: ['Fern Isles survey'], took: 1 },
        paths: [
          {
            distance: Math.round(route.meters * 1000) / 1000,
            time: route.milliseconds,
            transfers: 0,
            points_encoded: points_encoded !== 'false',
            bbox: [
              Math.min(...longitudes),
              Math.min(...latitudes),
              Math.max(...longitudes),
              Math.max(...latitudes),
            ],
            points: written(route.points),
            snapped_waypoints: written([route.points[0], route.points[route.points.length - 1]]),
          },
        ],
      });
    } catch (error) {
      // Only a place out of reach is the caller's concern; other errors are passed on. The index
      // picks the point to name, written latitude first again as the caller sent it.
      if (!(error instanceof PlaceOutOfReach)) throw error;
      const [longitude, latitude] = points[error.index] as LngLat;
      return refuse(`Cannot find point ${error.index}: ${latitude},${longitude}`);
    }
  });
  return routes;
}
