import type { PointCategory, PointOfInterest } from '#/foundation/records';
import { isValidUrl } from '#/foundation/urls';
import { SMART_STATIONS } from '../network/addresses';
import { path, type QueryParameters } from '../network/path';
import { baseApi } from './base';

const PLACES = 'PointsOfInterest';

/** The addresses of a place's detail pictures, in the order in which the operator numbered them. @public */
export const parseDetailImages = (images: PointOfInterest['images']) =>
  Object.entries(images ?? {}).flatMap(([name, image]) => {
    const url = (image as { url?: unknown } | null)?.url;
    return name.startsWith('detailsImage') && isValidUrl(url) ? (url as string) : [];
  });

/**
 * Completes a place, which comes only with the number of its category, and with its pictures under many
 * names.
 */
export const completeWith = (categories: unknown) => (place: PointOfInterest) => ({
  ...place,
  images: { ...place.images, detailImages: parseDetailImages(place.images) },
  category:
    (Array.isArray(categories) &&
      (categories as PointCategory[]).find(({ id }) => id === place.category?.id)) ||
    place.category,
});

const categoriesRequest = {
  url: `${SMART_STATIONS}/categories`,
  requestParams: { silentErrors: true },
  isList: true,
};

/** Cafés, workshops and sights for screens that show them. The map keeps its own list of those around it. */
export const SmartStationsService = baseApi.enhanceEndpoints({ addTagTypes: [PLACES] }).injectEndpoints({
  endpoints: (build) => ({
    getPointsOfInterest: build.query<PointOfInterest[], QueryParameters>({
      async queryFn(wanted, _api, _options, send) {
        const params = { app: true, enabled: true, 'category.enabled': true, ...wanted };
        const [places, categories] = await Promise.all([
          send({ url: `${SMART_STATIONS}/pois`, requestParams: { params }, isList: 'with ids' }),
          send(categoriesRequest),
        ]);
        if (places.error) return { error: places.error };
        return { data: (places.data as PointOfInterest[]).map(completeWith(categories.data)) };
      },
      providesTags: (places = []) => [...places.map(({ id }) => ({ type: PLACES, id }) as const), PLACES],
    }),
    getPointOfInterestById: build.query<PointOfInterest, PointOfInterest['id']>({
      async queryFn(id, _api, _options, send) {
        // Failures are silent here: the place's sheet says by itself that it couldn't be loaded.
        const [place, categories] = await Promise.all([
          send({
            url: SMART_STATIONS + path`/pois/${id}`,
            requestParams: { params: { app: true }, silentErrors: true },
          }),
          send(categoriesRequest),
        ]);
        const error = place.error ?? categories.error;
        if (error) return { error };
        return { data: completeWith(categories.data)(place.data as PointOfInterest) };
      },
      providesTags: (_place, _failure, id) => [{ type: PLACES, id }],
    }),
  }),
});

export const {
  useGetPointOfInterestByIdQuery,
  useGetPointsOfInterestQuery,
  useLazyGetPointOfInterestByIdQuery,
  useLazyGetPointsOfInterestQuery,
} = SmartStationsService;
