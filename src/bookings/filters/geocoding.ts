/*
 * Turns the typed text into one GET request to the geocoding service, using the search settings
 * and the rider's position from the store, with "ip" as the proximity when no position can be
 * read.
 */
import { selectUserPosition } from '#/backend/auth/selectors';
import { Network, path } from '#/backend/network';
import { GEOCODING_SERVICE } from '#/backend/network/addresses';
import { Env } from '#/foundation/device/env';
import { getState } from '#/foundation/store';
import { getLocale } from '#/foundation/texts/translations';
import { type FoundAddress, parseUserPosition } from './matching';

/** Finds places by what the rider types, the near ones first. */
export function geocodingService({ query, limit }: { query: string; limit?: number }) {
  const state = getState();
  const { map, 'map.mapSearchSettings': own } = state.auth.settings;
  // The rider's own settings win key by key, and a missing object adds nothing. The merged result
  // must hold `country` as an array, since it is joined with commas.
  const settings = { ...map.mapSearchSettings, ...own };
  return Network.customRequest<{ features?: FoundAddress[] }>(
    'get',
    `${GEOCODING_SERVICE}${path`/${query}.json`}`,
    undefined,
    {
      params: {
        proximity: parseUserPosition(selectUserPosition(state))?.join(',') ?? 'ip',
        types: settings.types,
        country: settings.country.join(','),
        limit: limit ?? settings.limit,
        access_token: Env.MAPBOX_PUBLIC_ACCESS_TOKEN,
        language: getLocale()[0]?.languageCode,
      },
    },
  );
}
