/** Longitude first, as in GeoJSON. */
export type LngLat = [longitude: number, latitude: number];

export interface GeoPoint {
  type: 'Point';
  coordinates: LngLat;
}
export interface GeoMultiPolygon {
  type: 'MultiPolygon';
  coordinates: LngLat[][][];
}
