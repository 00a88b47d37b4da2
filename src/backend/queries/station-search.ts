/*
 * Searches docking stations and addresses for one text and joins both into a paged list. The
 * endpoint hands each request to `search`, which reads the settings, waits for the position and
 * then asks both sources at once. Only stations have further pages; addresses come with page 0
 * alone. The pages gather in one cache entry, so a list has to ask for them in ascending order,
 * starting at 0. If either source fails, the whole request ends as a failure.
 */
import { createApi, fakeBaseQuery } from '@reduxjs/toolkit/query/react';
import { type Failure, toFailure } from '#/foundation/failure';
import type { DockingStation } from '#/foundation/records';
import { type AppDispatch, getState } from '#/foundation/store';
import { getCurrentPosition } from '#/platform/location';
import { selectMapSearchConfig } from '../auth/selectors';
import { Network, silently } from '../network';
import { MapSearchFeature } from '../settings/default-settings';
import { askingOnce } from './base';
import { type AddressSuggestion, MapboxSearchService } from './mapbox-search';

/**
 * Adds the cache's state to the store's type only. The reducer must sit in the store under the
 * same name as `reducerPath`, or the hooks won't find their entries.
 */
declare module '#/foundation/store' {
  interface RootState {
    stationSearch: ReturnType<typeof StationSearchService.reducer>;
  }
}

/** A suggestion in the form of a place; its position is known only once it is retrieved. */
export type AddressEntry = ReturnType<typeof toAddressEntry>;
export type SearchEntry = { type: 'address'; data: AddressEntry } | { type: 'station'; data: DockingStation };

export interface SearchPage {
  currentPage: number;
  isLast: boolean;
  /** What was found, addresses first. */
  results: SearchEntry[];
  total: number;
}
interface SearchRequest {
  searchText: string;
  page?: number;
  size?: number;
}
type Place = { lat?: number; lng?: number };

export const StationSearchService = createApi({
  reducerPath: 'stationSearch',
  baseQuery: fakeBaseQuery<Failure>(),
  tagTypes: ['StationSearch'],
  endpoints: (build) => ({
    /** All pages of one text share an entry: the first replaces it, the others are added to its end. */
    searchStations: build.query<SearchPage, SearchRequest>({
      queryFn: async (request, { dispatch }) => {
        try {
          return { data: await search(request, dispatch as AppDispatch) };
        } catch (error) {
          // A `queryFn` has to answer with `data` or `error`, so whatever `search` throws,
          // including a failed address request, becomes a `Failure` here.
          return { error: toFailure(error) };
        }
      },
      // The page is left out, so pages 0 and 1 of one text meet in the same entry. Another `size`
      // opens an entry of its own, as pages of different lengths can't be joined.
      serializeQueryArgs: ({ queryArgs: { searchText, size } }) => ({ searchText, size }),
      // Since the key doesn't hold the page, a request for page 1 would otherwise be answered with
      // the page 0 already cached.
      forceRefetch: ({ currentArg, previousArg }) =>
        JSON.stringify(currentArg) !== JSON.stringify(previousArg),
      // Goes by the page that the answer names, not the one requested. With 20 results held, page
      // 1 with 20 more makes 40, while page 0 starts the list over.
      merge: (held, fresh) =>
        fresh.currentPage === 0 ? fresh : { ...fresh, results: [...held.results, ...fresh.results] },
      providesTags: ['StationSearch'],
    }),
  }),
});

export const { useLazySearchStationsQuery } = StationSearchService;

async function search(request: SearchRequest, dispatch: AppDispatch): Promise<SearchPage> {
  const { searchText, page = 0 } = request;
  const { features } = selectMapSearchConfig(getState());
  const wantsStations =
    features.includes(MapSearchFeature.ON_DEMAND_STATIONS) && getState().auth.settings.rental.dockingStations;
  // Later pages ask for no addresses, or the same ones would appear again with each page. An empty
  // text finds none either.
  const wantsAddresses = features.includes(MapSearchFeature.MAPBOX_API) && page === 0 && searchText;

  const place = await whereabouts();
  // Beside stations, at most 3 addresses are asked for, so that they don't push the stations far
  // down; alone they may be 10.
  const [stations, addresses] = await Promise.all([
    wantsStations ? findStations(request, place) : noStations,
    wantsAddresses ? findAddresses({ searchText, limit: wantsStations ? 3 : 10, ...place }, dispatch) : [],
  ]);
  return {
    currentPage: stations.currentPage,
    isLast: stations.isLast,
    results: [
      ...addresses.map((data) => ({ type: 'address' as const, data })),
      ...stations.found.map((data) => ({ type: 'station' as const, data })),
    ],
    total: stations.total + addresses.length,
  };
}

/** The rider's position for the search, which doesn't wait for a slow one. */
const whereabouts = (): Promise<Place> =>
  getCurrentPosition({ enableHighAccuracy: true, timeout: 1000, maximumAge: 1000 }).then(
    ({ latitude, longitude }) => ({ lat: latitude, lng: longitude }),
    () => ({}),
  );

/**
 * Stands in when stations aren't wanted: page 0, which is also the last, so the list asks for no
 * more.
 */
const noStations = { found: [] as DockingStation[], currentPage: 0, isLast: true, total: 0 };

async function findStations({ searchText, page = 0, size = 20 }: SearchRequest, place: Place) {
  const parameters = { searchText: searchText || undefined, ...place, page, size };
  const { data, headers } = await Network.restClient<DockingStation[]>(
    '/physical-stations',
    'get',
    parameters,
    undefined,
    // The search's list says itself that it failed, or that a page is missing.
    silently,
  );
  // The paging comes from the headers, as the body is the bare list. Without them the answer
  // counts as page 0 with a total of 0, and as not the last.
  return {
    found: data || [],
    currentPage: Number(headers['x-pagination-number'] ?? 0),
    isLast: headers['x-pagination-last'] === 'true',
    total: Number(headers['x-pagination-totalelements'] ?? 0),
  };
}

async function findAddresses(request: Place & { searchText: string; limit: number }, dispatch: AppDispatch) {
  const { suggest } = MapboxSearchService.endpoints;
  // `unwrap` throws on failure, which `searchStations` catches. The session token goes into each
  // entry, so that it is still at hand when one is retrieved.
  const { suggestions, sessionToken } = await dispatch(
    suggest.initiate(request, { ...askingOnce, forceRefetch: true }),
  ).unwrap();
  return suggestions.map((suggestion) => toAddressEntry(suggestion, sessionToken));
}

const toAddressEntry = (suggestion: AddressSuggestion, sessionToken: string) => {
  const { mapbox_id, feature_type, name, place_formatted, full_address, context, distance } = suggestion;
  return {
    id: mapbox_id,
    mapbox_id,
    properties: { mapbox_id },
    sessionToken,
    type: feature_type,
    place_type: [feature_type],
    relevance: 1,
    place_name: place_formatted ? `${name} · ${place_formatted}` : name,
    text: full_address ?? place_formatted ?? name,
    geometry: { type: 'Point' as const, coordinates: [] as number[] },
    center: [] as number[],
    context: context ? [context] : [],
    /** Distance in kilometres. */
    distance: distance === undefined ? undefined : distance / 1000,
  };
};
