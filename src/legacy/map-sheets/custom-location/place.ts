import { inside } from '#/foundation/places/geometry';
import type { Branch, GeoMultiPolygon, LngLat } from '#/foundation/records';

/** Whether the place lies in the area. The first ring of a polygon is its edge, the others are holes in it. */
const covers = (area: unknown, place: LngLat) =>
  ((area as GeoMultiPolygon | null | undefined)?.coordinates ?? []).some(
    ([edge, ...holes]) => edge && inside(place, edge) && !holes.some((hole) => inside(place, hole)),
  );

/** Why no vehicle can be brought to a place; nothing when one can. */
export function findObstacle(place: LngLat | null, branches: Branch[]) {
  if (!place || !branches.some(({ businessArea }) => covers(businessArea, place)))
    return 'insideBusinessArea';
  if (branches.some(({ mapOverlayProhibited }) => covers(mapOverlayProhibited, place)))
    return 'insideProhibitedArea';
}
