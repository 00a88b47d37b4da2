/** Ranges of distances, by their upper ends in kilometres. */
const buckets = [
  [0.1, '<100m'],
  [0.25, '100-250m'],
  [0.5, '250-500m'],
  [1, '500m-1km'],
  [2, '1-2km'],
  [Infinity, '>2km'],
] as const;
export type DistanceBucket = (typeof buckets)[number][1];

/** Gives a range in place of the exact distance, which would tell where the rider is. */
export const bucketNearbyDistance = (kilometres: number): DistanceBucket =>
  buckets.find(([end]) => kilometres < end)?.[1] ?? '>2km';
