import type { Feature, GeoJSON } from 'geojson';

export interface Hit {
  layer: string;
  /** Whether the finger's middle is on it, not only its edge. */
  exact: boolean;
}

/**
 * One tap reaches one feature: of the highest layer under the finger. Inside that layer, what the middle of
 * the finger touches goes before its neighbours; otherwise the order of drawing holds, front first.
 */
export function frontHit<Found extends Hit>(hits: readonly Found[], layersFromBelow: readonly string[]) {
  const height = (hit: Found) => layersFromBelow.indexOf(hit.layer);
  const top = Math.max(...hits.map(height));
  const inFront = hits.filter((hit) => height(hit) === top);
  return inFront.find(({ exact }) => exact) ?? inFront[0];
}

const listed = (data: GeoJSON) =>
  data.type === 'FeatureCollection' ? data.features : data.type === 'Feature' ? [data] : [];

/**
 * Drawn features come back flattened: nested records are lost or turned into text. Their number leads to the
 * original, unless the data changed since they were drawn; then the `id` in their properties does.
 */
export function originalOf(drawn: Feature, data: GeoJSON | string): Feature {
  const { id, properties, geometry } = drawn;
  const copy: Feature = { type: 'Feature', id, properties, geometry };
  if (typeof data === 'string' || properties?.cluster) return copy;
  const features = listed(data);
  const numbered = features[Number(id)];
  const own = properties?.id;
  if (numbered && (own === undefined || numbered.properties?.id === own)) return numbered;
  return (own !== undefined && features.find((feature) => feature.properties?.id === own)) || copy;
}

const isRecord = (value: unknown) => typeof value === 'object' && value !== null && !Array.isArray(value);

/** The same features without their nested records, which no layer can read but each update would copy. */
export function withoutRecords(data: GeoJSON | string) {
  if (typeof data === 'string' || data.type !== 'FeatureCollection') return data;
  if (!data.features.some(({ properties }) => Object.values(properties ?? {}).some(isRecord))) return data;
  return {
    ...data,
    features: data.features.map((feature) => ({
      ...feature,
      properties: Object.fromEntries(
        Object.entries(feature.properties ?? {}).filter(([, value]) => !isRecord(value)),
      ),
    })),
  };
}
