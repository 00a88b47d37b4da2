/*
 * Tests the station search, which joins addresses and docking stations in one list, and the
 * sessions of the address search. `start` sets up a backend that answers suggestions, places and
 * stations, and puts the settings into the store that decide which sources are asked. The tests
 * then compare the results and the requests that were sent. The rider's position and the clock are
 * replaced from outside, so both have to be set back between tests.
 */
import { getAppSettingsByKeySuccess } from '#/foundation/actions/auth';
import { resetClock, setClock } from '#/foundation/dates/clock';
import { handles } from '#/platform/browser/handles';
import { type Sent, startFakeBackend } from '#tests/backend';
import { MapboxSearchService, StationSearchService } from '.';

const suggestion = {
  mapbox_id: 'm1',
  feature_type: 'address',
  name: 'Main Square',
  name_local: { en: 'Hauptplatz' },
  place_formatted: 'Graz',
  distance: 1500,
};
/**
 * The host only makes the path a full url, which `URL` needs; a repeated parameter would keep just
 * its last value.
 */
const query = ({ path }: Sent) => Object.fromEntries(new URL(path, 'https://core.example').searchParams);
const isSuggest = ({ path }: Sent) => path.includes('/searchbox/v1/suggest');

async function start(features: string[], hasStations = true) {
  const backend = await startFakeBackend((request) => {
    if (isSuggest(request)) return { body: { suggestions: [suggestion] } };
    if (request.path.includes('/searchbox/v1/retrieve/')) return { body: { features: [{ id: 'place' }] } };
    const { page, searchText } = query(request);
    // Each page holds one station whose id is the page number; page 1 is the last of two.
    return {
      body: [{ id: Number(page), name: searchText }],
      headers: {
        'x-pagination-number': String(page),
        'x-pagination-last': String(page === '1'),
        'x-pagination-totalelements': '2',
      },
    };
  });
  const settings = { map: { search: { enabled: true, features } }, rental: { dockingStations: hasStations } };
  backend.store.dispatch(
    getAppSettingsByKeySuccess(Object.entries(settings).map(([key, value]) => ({ key, value }))),
  );
  const search = (searchText: string, page = 0) =>
    backend.store
      .dispatch(StationSearchService.endpoints.searchStations.initiate({ searchText, page }))
      .unwrap();
  // The same text would otherwise be answered from the cache, without a request and without
  // counting in the session.
  const suggest = (searchText: string) =>
    backend.store
      .dispatch(
        MapboxSearchService.endpoints.suggest.initiate({ searchText, limit: 10 }, { forceRefetch: true }),
      )
      .unwrap();
  return { ...backend, search, suggest, suggests: () => backend.requests().filter(isSuggest) };
}

beforeEach(() => {
  handles.position = { latitude: 47.07, longitude: 15.44, timestamp: 0 };
});

const BOTH = ['on-demand-stations', 'mapbox-api'];
const found = ({ results }: { results: { type: string; data: { id: unknown } }[] }) =>
  results.map(({ type, data }) => `${type} ${data.id}`);

test('addresses stand before the stations, and later pages only add stations', async () => {
  const { search, suggests, requests } = await start(BOTH);
  const first = await search('haupt');
  expect(found(first)).toEqual(['address m1', 'station 0']);
  // The total of 3 is one address and the two stations that the backend reports, of which the
  // first page shows one.
  expect(first).toMatchObject({ isLast: false, total: 3 });
  expect(first.results[0]?.data).toMatchObject({
    place_name: 'Hauptplatz · Graz',
    text: 'Graz',
    distance: 1.5,
  });
  expect(query(suggests()[0]!)).toMatchObject({ q: 'haupt', limit: '3', proximity: '15.44,47.07' });

  const second = await search('haupt', 1);
  expect(found(second)).toEqual(['address m1', 'station 0', 'station 1']);
  expect(second.isLast).toBe(true);
  expect(suggests()).toHaveLength(1);

  // Page 0 starts the list over instead of adding to it, and asks for the stations again: pages 0,
  // 1 and 0 make three requests.
  expect(found(await search('haupt', 0))).toEqual(['address m1', 'station 0']);
  expect(requests().filter(({ service }) => service === 'core')).toHaveLength(3);
});

test.each([
  ['stations alone', ['on-demand-stations'], true, ['station 0']],
  ['addresses alone', ['mapbox-api'], true, ['address m1']],
  ['an operator without stations', BOTH, false, ['address m1']],
])('%s', async (_, features, hasStations, expected) => {
  handles.position = 'none';
  const { search, requests } = await start(features, hasStations);
  expect(found(await search('haupt'))).toEqual(expected);
  expect(requests()).toHaveLength(1);
  expect(query(requests()[0]!)).not.toHaveProperty('proximity');
  expect(query(requests()[0]!)).not.toHaveProperty('lat');
});

test('one billed session holds 50 suggestions, and ends with the place that is taken or after a pause', async () => {
  const { store, suggest, suggests, requests } = await start(BOTH);
  const { retrieve } = MapboxSearchService.endpoints;
  const take = async () => {
    const { suggestions, sessionToken } = await suggest('a');
    const [place] = suggestions;
    expect(await store.dispatch(retrieve.initiate({ ...place, sessionToken })).unwrap()).toEqual({
      id: 'place',
    });
    expect(query(requests().at(-1)!).session_token).toBe(sessionToken);
  };
  await take();
  // Request 0 belonged to the place taken above. Of these 51, requests 1 to 50 fill a session and
  // request 51 opens the next; the pause of 181 seconds, longer than the 180 allowed, gives
  // request 52 its own.
  for (let count = 0; count < 51; count++) await suggest('a');
  setClock(() => Date.now() + 181_000);
  await suggest('a');
  resetClock();
  const tokens = suggests().map((request) => query(request).session_token);
  // `indexOf` turns each token into the number of the first request that used it, so equal numbers
  // mean one session.
  expect(
    [tokens[0], tokens[1], tokens[50], tokens[51], tokens[52]].map((token) => tokens.indexOf(token)),
  ).toEqual([0, 1, 1, 51, 52]);
});
