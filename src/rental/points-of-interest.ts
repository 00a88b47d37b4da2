import { call, put } from 'typed-redux-saga';
import { getPointsOfInterestApi, getSmartStationCategoriesApi } from '#/backend/endpoints';
import type { PointOfInterest } from '#/foundation/records';
import { withAuthorization } from '#/foundation/session';
import { isValidUrl } from '#/foundation/urls';
import { failingWith } from '#/foundation/workflow';
import { getPointsOfInterestFail, getPointsOfInterestSuccess } from './actions';

/** The addresses of a place's detail pictures, in the order in which the operator numbered them. */
export function parseDetailImages(images: unknown, isValid = isValidUrl): string[] {
  if (typeof images !== 'object' || images === null) return [];
  return Object.entries(images as Record<string, { url?: string } | null | undefined>)
    .filter(([name]) => name.startsWith('detailsImage'))
    .map(([, image]) => image?.url)
    .filter((url): url is string => Boolean(url) && isValid(url as string));
}

export interface PointsQuery {
  lat: number;
  lng: number;
  /** Metres. */
  rad: number;
  size: number;
}

export const getPointsOfInterest$ = withAuthorization(
  failingWith(getPointsOfInterestFail, function* (query?: PointsQuery) {
    const { data: points } = yield* call(getPointsOfInterestApi, { ...query });
    if (!Array.isArray(points)) return;
    const { data: categories } = yield* call(getSmartStationCategoriesApi);
    const categoryOf = ({ category }: PointOfInterest) =>
      (Array.isArray(categories) && categories.find(({ id }) => id === category?.id)) || category;
    const pointsData = points.map((point) => ({
      ...point,
      images: { ...point.images, detailImages: parseDetailImages(point.images) },
      category: categoryOf(point),
    }));
    yield* put(getPointsOfInterestSuccess({ pointsData }));
  }),
);
