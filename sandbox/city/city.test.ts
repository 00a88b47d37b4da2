/*
 * Checks the made-up city from its street net up to the answers of its routes. Requests go
 * straight to the app from `cityRoutes`, without a server, and their answers are compared with
 * what `findRoute`, `find` and `town` give directly. Few results are fixed numbers: most checks
 * allow a margin, so that the city can change a little without breaking them. The fixed names,
 * such as Eastmere or Café Lantern, do have to exist in the city.
 */
import type { LngLat } from '../../src/foundation/records';
import { addressOf, cityAreas, cityCenter, cityRoutes, cityStations, distanceBetween, parkVehicles } from '.';
import { find } from './finder';
import { isInside } from './geometry';
import { island } from './plan';
import { toPoint } from './position';
import { findRoute } from './router';
import { town } from './town';

const routes = cityRoutes();
/**
 * Drops the status, so checks for 401 or 204 call `routes.request` themselves.
 */
const answer = async (path: string) => (await routes.request(path)).json();

test('streets are one connected net without loose or crossing numbers', () => {
  const { links, corners, streets } = town();
  // Neighbours in both directions: one-way links would not matter to this test.
  const around = new Map<number, number[]>();
  for (const { from, to } of links) {
    around.set(from, [...(around.get(from) ?? []), to]);
    around.set(to, [...(around.get(to) ?? []), from]);
  }
  const reached = new Set([links[0].from]);
  // A set also visits what is added while it is looped over, so this walks on until no new corner
  // turns up. If the net had two separate pieces, the corners of one would be missing.
  for (const corner of reached) for (const next of around.get(corner) ?? []) reached.add(next);
  expect(reached.size).toBe(around.size);
  expect(links.every(({ from, to }) => from !== to && corners[from] && corners[to])).toBe(true);
  const named = streets.filter(({ name }) => name);
  // A few streets may share a name: 200 named streets need at least 195 different names.
  expect(new Set(named.map(({ name }) => name)).size).toBeGreaterThan(named.length * 0.97);
});

describe('routes', () => {
  const stations = cityStations().map(({ position }) => position.coordinates);

  test('are as long as their line, no shorter than the crow flies and seldom twice as long', () => {
    const detours = stations.slice(1).map((to, i) => {
      // `slice(1)` shifts the index by one, so this is the station just before `to`.
      const from = stations[i];
      const { meters, milliseconds, points } = findRoute(from, to, 'foot');
      const line = points.reduce((sum, point, k) => (k ? sum + distanceBetween(points[k - 1], point) : 0), 0);
      expect(Math.abs(line - meters)).toBeLessThan(2);
      // Walking is reckoned at 5 km/h, and both sides are in hours: 2500 m have to take half an
      // hour, give or take 18 seconds.
      expect(milliseconds / 3_600_000).toBeCloseTo(meters / 5000, 2);
      expect(distanceBetween(points[0], from)).toBeLessThan(15);
      return meters / distanceBetween(from, to);
    });
    // Slightly below 1 is possible, since a route may start up to 15 m from the station and so be
    // shorter than the direct line.
    expect(Math.min(...detours)).toBeGreaterThan(0.95);
    expect(detours.filter((detour) => detour > 2).length).toBeLessThan(3);
  });

  test('keep cars off the footpaths, and get them farther in less time', () => {
    // Needs at least 17 stations.
    const [from, to] = [stations[0], stations[16]];
    const drive = findRoute(from, to, 'car');
    const walk = findRoute(from, to, 'foot');
    expect(drive.milliseconds).toBeLessThan(walk.milliseconds / 3);
    expect(drive.meters).toBeGreaterThanOrEqual(walk.meters - 60);
  });

  test('answer in the form of the route service', async () => {
    // Stations have the longitude first, while the `point` parameters want the latitude first.
    const [[fromLng, fromLat], [toLng, toLat]] = stations;
    const query = (key: string, to = `${toLat},${toLng}`) =>
      `/routes/api/1/route?instructions=false&point=${fromLat},${fromLng}&point=${to}&vehicle=foot&key=${key}`;
    const { paths } = await answer(query('any'));
    const { points } = findRoute(stations[0], stations[1], 'foot');
    // Compared to four decimals only, because the encoded line keeps no more than five.
    expect(decode(paths[0].points)).toEqual(
      points.map(([lng, lat]) => [expect.closeTo(lng, 4), expect.closeTo(lat, 4)]),
    );
    expect((await routes.request(query(''))).status).toBe(401);
    // Points are counted from zero, so the destination is point 1.
    expect(await answer(query('any', '48.2,16.37'))).toMatchObject({
      message: 'Cannot find point 1: 48.2,16.37',
    });
  });
});

describe('search', () => {
  const token = 'access_token=any&session_token=one';
  const suggest = async (q: string, more = '') =>
    (await answer(`/map/search/searchbox/v1/suggest?${token}&q=${encodeURIComponent(q)}${more}`)).suggestions;

  test('finds a house by street and number, and retrieves where it stands', async () => {
    // Above 700 m a street has numbers up to 128 at least, so 24 exists.
    const street = town().streets.find(({ kind, length }) => kind === 'residential' && length > 700)
      ?.name as string;
    const [first] = await suggest(`${street.toLowerCase()} 24`);
    expect(first).toMatchObject({ name: `${street} 24`, feature_type: 'address' });
    const { features } = await answer(`/map/search/searchbox/v1/retrieve/${first.mapbox_id}?${token}`);
    // Closes the circle: the door of number 24 has to lead back to the same number. The comma
    // keeps a longer number from matching.
    expect(addressOf(features[0].geometry.coordinates)).toMatch(`${street} 24, `);
  });

  test.each([
    ['Eastm', 'Eastmere', 'locality'],
    ['rathaus', 'Town Hall', 'poi'],
    ['cafe lan', 'Café Lantern', 'poi'],
    ['1014', '1014', 'postcode'],
  ])('%s finds %s', async (typed, name, type) => {
    // Without the filter, entries that merely lie in 1014 would match too and come first, as
    // postcodes rank last.
    const found = await suggest(typed, type === 'postcode' ? '&types=postcode' : '');
    expect(found[0]).toMatchObject({ name, feature_type: type });
  });

  test('puts what is near first and asks for a token', async () => {
    const near = (position: LngLat) => find('cafe', { near: position, limit: 1 })[0].name;
    const dunes = find('Dune Kiosk')[0].position;
    const harbour = find('Café Wheelhouse')[0].position;
    expect(near(harbour)).toBe('Café Wheelhouse');
    expect(
      distanceBetween(find('sandholm', { types: ['poi'], near: dunes })[0].position, dunes),
    ).toBeLessThan(2000);
    expect((await routes.request('/map/search/searchbox/v1/suggest?q=cafe')).status).toBe(401);
  });

  test('geocodes in the older form as well', async () => {
    const { features } = await answer(
      '/map/geocoding/v5/mapbox.places/town%20hall.json?types=poi&proximity=ip&access_token=any',
    );
    expect(features[0]).toMatchObject({
      place_type: ['poi'],
      text: 'Town Hall',
      center: features[0].geometry.coordinates,
    });
  });
});

test('vehicles stand on the island beside streets, the same at every start', () => {
  const parked = parkVehicles(3000);
  expect(parkVehicles(3000)).toEqual(parked);
  const places = parked.map(({ position }) => toPoint(position.coordinates));
  expect(places.filter((place) => !isInside(place, island)).length).toBeLessThan(15);
  // The outer ring of the first polygon, back in the plane of the town where `isInside` compares
  // it with `places`.
  const ring = cityAreas().business.coordinates[0][0].map(toPoint);
  const inBusinessArea = places.filter((place) => isInside(place, ring));
  expect(inBusinessArea.length / places.length).toBeGreaterThan(0.75);
  expect(isInside(toPoint(cityCenter), ring)).toBe(true);
});

test('the map style names only layers that its tiles have, and pictures that its sprite has', async () => {
  const style = await answer('/map/styles/v1/fernwick/light');
  expect(style.layers.length).toBeGreaterThanOrEqual(53);
  // Exactly 26 layers lie below the first symbol layer, so adding or removing one there means
  // changing this number.
  expect(style.layers.findIndex(({ type }: { type: string }) => type === 'symbol')).toBe(26);
  const sprite = await answer('/map/sprite/sprite.json');
  expect(Object.keys(sprite)).toEqual(expect.arrayContaining(['selectPin', 'rail', 'ferry', 'cafe']));
  // The tile in the far north-western corner of the world map, where the city has nothing to draw.
  expect((await routes.request('/map/tiles/14/0/0.pbf')).status).toBe(204);
});

/**
 * Reads an encoded polyline, in which each point is stored as its difference from the one before,
 * latitude first. The result has the longitude first, as LngLat does.
 */
function decode(text: string) {
  const points: number[][] = [];
  let [at, latitude, longitude] = [0, 0, 0];
  const next = () => {
    let [shift, value, part] = [0, 0, 0];
    do {
      part = text.charCodeAt(at++) - 63;
      // Each character holds five bits, lowest group first, and 0x20 says that more follow. The
      // lowest bit of the sum is the sign: "A" is 2 and gives 1, "@" is 1 and gives -1.
      value |= (part & 0x1f) << shift;
      shift += 5;
    } while (part >= 0x20);
    return value & 1 ? ~(value >> 1) : value >> 1;
  };
  while (at < text.length) {
    latitude += next();
    longitude += next();
    points.push([longitude / 1e5, latitude / 1e5]);
  }
  return points;
}
