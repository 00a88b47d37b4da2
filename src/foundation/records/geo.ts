/** A place, longitude first as in GeoJSON. */
export type LngLat = [longitude: number, latitude: number];

export interface GeoPoint {
  type: 'Point';
  coordinates: LngLat;
}
export interface GeoMultiPolygon {
  type: 'MultiPolygon';
  coordinates: LngLat[][][];
}

/** What the map shows, corner to corner. */
export interface Viewport {
  ne: LngLat;
  sw: LngLat;
}
/** Where the map looked when its camera last came to rest. */
export interface MapRegion {
  latitude: number;
  longitude: number;
  /** Radius in statute miles; 0 while the map has shown nothing yet. */
  rad: number;
  viewport?: Viewport;
}
