import type { Feature } from 'geojson';
import { styleAddress } from '../service';
import { splitStyle } from './layer-style';
import { frontHit, originalOf, withoutRecords } from './taps';

const vehicle = (id: number): Feature => ({
  type: 'Feature',
  properties: { id, pricing: { unlock: 1 }, offset: [0, 1] },
  geometry: { type: 'Point', coordinates: [id, 0] },
});
const drawn = (index: number, id: number): Feature => ({ ...vehicle(id), id: index, properties: { id } });

describe('a tap reaches one feature', () => {
  const order = ['areas', 'vehicles', 'stations'];
  const hit = (layer: string, name: string, exact = false) => ({ layer, name, exact });

  test.each([
    ['the highest layer wins over what is hit better', [hit('areas', 'a', true), hit('stations', 'b')], 'b'],
    ['in one layer the middle of the finger wins', [hit('vehicles', 'a'), hit('vehicles', 'b', true)], 'b'],
    ['else what is drawn in front', [hit('vehicles', 'a'), hit('vehicles', 'b')], 'a'],
    ['nothing hit, nothing reached', [], undefined],
  ])('%s', (_, hits, name) => {
    expect(frontHit(hits, order)?.name).toBe(name);
  });
});

test('a tapped feature comes back with its records, also after the data changed', () => {
  const data = { type: 'FeatureCollection' as const, features: [vehicle(7), vehicle(8)] };
  expect(originalOf(drawn(1, 8), data)).toBe(data.features[1]);
  expect(originalOf(drawn(0, 8), data)).toBe(data.features[1]);
  expect(originalOf(drawn(0, 9), data).properties).toEqual({ id: 9 });
  const cluster = { ...drawn(1, 8), properties: { cluster: true, point_count: 12 } };
  expect(originalOf(cluster, data).properties).toEqual({ cluster: true, point_count: 12 });
  expect(withoutRecords(data)).toMatchObject({ features: [{ properties: { id: 7, offset: [0, 1] } }, {}] });
  expect(JSON.stringify(withoutRecords(data))).not.toContain('pricing');
});

test('looks and addresses reach the engine in its own form', () => {
  expect(splitStyle({ iconImage: 'pin', iconOpacity: 0, textFont: undefined })).toEqual({
    layout: { 'icon-image': 'pin' },
    paint: { 'icon-opacity': 0 },
  });
  expect(styleAddress('mapbox://styles/fernwick/light', '/map')).toBe(
    '/map/styles/v1/fernwick/light?access_token=',
  );
  expect(styleAddress('mapbox://styles/fernwick/light', undefined)).toBe('mapbox://styles/fernwick/light');
  expect(styleAddress('/style.json', '/map')).toBe('/style.json');
});
