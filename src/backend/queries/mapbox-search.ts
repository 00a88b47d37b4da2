/*
 * Looks up addresses with the Mapbox search service in two steps: `suggest` proposes addresses for
 * a text, and `retrieve` fetches the position of the one that is taken. Both go through
 * `askPlaces` with a map access token. They share the module variable `session`: `suggest` draws
 * its token from it and returns the token with its answer, the caller hands that token on to
 * `retrieve`, and `retrieve` opens a new session for the next search. The answers are cached in
 * the store under `mapboxSearch`.
 */
import type { BaseQueryFn } from '@reduxjs/toolkit/query';
import { createApi } from '@reduxjs/toolkit/query/react';
import { now } from '#/foundation/dates/clock';
import { Env } from '#/foundation/device/env';
import { type Failure, toFailure } from '#/foundation/failure';
import { getState } from '#/foundation/store';
import { uuid } from '#/platform/crypto';
import { deviceLocales } from '#/platform/locales';
import { Network, path } from '../network';
import { ADDRESS_SERVICE } from '../network/addresses';

declare module '#/foundation/store' {
  interface RootState {
    mapboxSearch: ReturnType<typeof MapboxSearchService.reducer>;
  }
}

/** An address that the search service proposes for a text. It has no position before it is retrieved. */
export interface AddressSuggestion {
  mapbox_id: string;
  feature_type: string;
  name: string;
  name_local?: Record<string, string>;
  place_formatted?: string;
  full_address?: string;
  context?: unknown;
  /** Distance in metres. */
  distance?: number;
}
export interface Suggestions {
  suggestions: AddressSuggestion[];
  sessionToken: string;
}
interface SuggestRequest {
  searchText: string;
  limit: number;
  lat?: number;
  lng?: number;
}
/** A suggestion as the search shows it. */
export interface SuggestedPlace {
  mapbox_id?: string;
  properties?: { mapbox_id: string };
  sessionToken?: string;
}
export interface RetrievedPlace {
  geometry: { type: 'Point'; coordinates: [longitude: number, latitude: number] };
  properties?: Record<string, unknown>;
  [member: string]: unknown;
}

const SUGGESTIONS_PER_SESSION = 50;
const SESSION_IDLE_TIME = 180_000;

/**
 * A session by which the service bills: the suggestions for one search and the one place that is taken from
 * them.
 */
const newSession = () => ({ token: uuid(), suggestions: 0, lastUsed: now() });
let session = newSession();

/**
 * Counts the request before it is sent, so one that fails uses up a place too. With 50 counted,
 * the next call opens a session and becomes its first. A pause of 180,001 ms also starts a new
 * one, while exactly 180,000 ms doesn't; each call restarts that wait.
 */
function takeSessionToken() {
  const isOver =
    session.suggestions >= SUGGESTIONS_PER_SESSION || now() - session.lastUsed > SESSION_IDLE_TIME;
  if (isOver) session = newSession();
  session.suggestions += 1;
  session.lastUsed = now();
  return session.token;
}

/**
 * `||` lets an empty token in the settings fall back to the one from `Env` as well.
 */
const accessToken = () => getState().auth.settings.map.mapboxToken || Env.MAPBOX_PUBLIC_ACCESS_TOKEN;

function searchSettings() {
  const { map, 'map.mapSearchSettings': own } = getState().auth.settings;
  // Values under the flat key win over those nested in `map`, field by field; either set may be
  // absent.
  return { ...map.mapSearchSettings, ...own };
}

interface PlaceRequest {
  url: string;
  params: Record<string, unknown>;
}
/**
 * Asks the search service, which isn't the operator's: no token of the rider goes along, and a failure raises
 * no alert.
 */
const askPlaces: BaseQueryFn<PlaceRequest, unknown, Failure> = ({ url, params }) =>
  Network.customRequest('get', ADDRESS_SERVICE + url, undefined, { params }).then(
    ({ data }) => ({ data }),
    (error) => ({ error: toFailure(error) }),
  );

export const MapboxSearchService = createApi({
  reducerPath: 'mapboxSearch',
  baseQuery: askPlaces,
  endpoints: (build) => ({
    suggest: build.query<Suggestions, SuggestRequest>({
      async queryFn({ searchText, limit, lat, lng }, _api, _options, ask) {
        const sessionToken = takeSessionToken();
        const { types, country } = searchSettings();
        // Longitude comes first in `proximity`: latitude 47.07 and longitude 15.44 give
        // `15.44,47.07`. A zero counts as a position, since only undefined leaves it out.
        const { data, error } = await ask({
          url: '/suggest',
          params: {
            q: searchText.trim(),
            access_token: accessToken(),
            session_token: sessionToken,
            limit,
            types,
            country: country?.length ? country.join(',') : undefined,
            proximity: lat !== undefined && lng !== undefined ? `${lng},${lat}` : undefined,
          },
        });
        if (error) return { error };
        const answer = data as Suggestions;
        return {
          data: { ...answer, suggestions: (answer.suggestions ?? []).map(inRidersLanguage), sessionToken },
        };
      },
    }),
    retrieve: build.query<RetrievedPlace | null, SuggestedPlace>({
      async queryFn({ mapbox_id, properties, sessionToken }, _api, _options, ask) {
        // Retrieving a place ends the session of its suggestion; the next search opens its own.
        session = newSession();
        // The token comes from the suggestion and not from `session`, which already belongs to the
        // next search.
        const { data, error } = await ask({
          url: path`/retrieve/${mapbox_id ?? properties?.mapbox_id ?? ''}`,
          params: { access_token: accessToken(), session_token: sessionToken },
        });
        if (error) return { error };
        // An answer without a place becomes null, because a query function must return data or an
        // error and undefined would be neither.
        return { data: (data as { features?: RetrievedPlace[] }).features?.[0] ?? null };
      },
    }),
  }),
});

export const { useLazySuggestQuery, useLazyRetrieveQuery: useLazyRetrieveMapboxAddressQuery } =
  MapboxSearchService;

/**
 * Takes the name in the first device language, such as `name_local.en` on an English device, and
 * keeps `name` where the service sends no such entry.
 */
function inRidersLanguage(suggestion: AddressSuggestion): AddressSuggestion {
  const language = deviceLocales()[0]?.languageCode.toLowerCase() ?? '';
  return { ...suggestion, name: suggestion.name_local?.[language] ?? suggestion.name };
}
