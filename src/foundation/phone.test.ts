/*
 * Runs foundation code that leans on the phone: layout direction, position, request signing and
 * map pins. The platform modules for restart, locales, location and permissions are mocks, and a
 * stub store collects in `sent` what the code dispatches. Each test sets up what the phone
 * answers, then compares the calls and actions that follow.
 */
import { restartApp } from '#/platform/app-state';
import { forceRightToLeft, isRightToLeft } from '#/platform/locales';
import { getCurrentPosition } from '#/platform/location';
import { checkPermission } from '#/platform/permissions';
import { storage } from '#/platform/storage';
import { getDirectionFail } from './actions/map';
import { resetClock, setClock } from './clock';
import { checkLanguageRestart } from './layout-direction';
import { getMapPinIcons } from './map-pins';
import { getCoordinates, getDirectionAndDistance } from './position';
import { generateSignatureHash } from './signing';
import { connectStore } from './store';

// Jest lifts `jest.mock` above the imports, so the modules under test get the mocks from the
// start.
jest.mock('#/platform/app-state', () => ({ restartApp: jest.fn() }));
jest.mock('#/platform/locales', () => ({
  deviceLocales: jest.fn(() => [{ languageCode: 'en', countryCode: 'GB', languageTag: 'en-GB' }]),
  isRightToLeft: jest.fn(() => false),
  forceRightToLeft: jest.fn(),
}));
jest.mock('#/platform/location', () => ({ getCurrentPosition: jest.fn() }));
jest.mock('#/platform/permissions', () => ({ checkPermission: jest.fn() }));
const { deviceLocales } = jest.requireMock('#/platform/locales');

const sent: { type: string; payload?: unknown }[] = [];
const map = { isEnabledLocation: true };
// The stub only records: no reducer runs, and `map` stays the same whatever is dispatched.
connectStore({ getState: () => ({ map }), dispatch: (action: never) => sent.push(action) } as never);
beforeEach(() => {
  sent.length = 0;
  // This clears recorded calls but keeps return values, so a value set with `mockReturnValue`
  // lasts into the next tests.
  jest.clearAllMocks();
});

test('a phone that turns to Hebrew and back restarts the app once each time', async () => {
  const speak = (languageTag: string) => deviceLocales.mockReturnValue([{ languageTag }]);
  // English on a left-to-right layout already agrees, so nothing restarts.
  await checkLanguageRestart();
  expect(restartApp).not.toHaveBeenCalled();

  speak('he-IL');
  await checkLanguageRestart();
  expect(forceRightToLeft).toHaveBeenLastCalledWith(true);
  // The mocked `forceRightToLeft` changes nothing, so the test itself plays the phone after its
  // restart. Without this line the next check would still see a left-to-right layout.
  jest.mocked(isRightToLeft).mockReturnValue(true);
  await checkLanguageRestart();
  // Arabic runs the same way as Hebrew: the count stays at one, yet the new language is stored,
  // without its region.
  speak('ar-EG');
  await checkLanguageRestart();
  expect(restartApp).toHaveBeenCalledTimes(1);
  expect(await storage.getItem('currentLocale')).toBe('ar');

  // The layout still counts as right-to-left here, so German needs the second restart.
  speak('de-AT');
  await checkLanguageRestart();
  expect(forceRightToLeft).toHaveBeenLastCalledWith(false);
  expect(restartApp).toHaveBeenCalledTimes(2);
});

// The denied case has a position at hand, which shows that the permission alone holds it back. A
// failed position gives a pair of nulls too, not a rejection.
test.each([
  ['allowed', 'granted', async () => ({ latitude: 48, longitude: 16 }), [48, 16]],
  ['not allowed', 'denied', async () => ({ latitude: 48, longitude: 16 }), [null, null]],
  ['without a signal', 'granted', () => Promise.reject(new Error('no signal')), [null, null]],
])('coordinates: %s', async (_, permission, position, result) => {
  jest.mocked(checkPermission).mockResolvedValue(permission as never);
  jest.mocked(getCurrentPosition).mockImplementation(position as never);
  expect(await getCoordinates()).toEqual(result);
  // The store hears about the permission in all three cases, and for a missing signal it is still
  // `true`.
  expect(sent).toEqual([{ type: '[MAP] check location permission map', payload: permission === 'granted' }]);
});

test('the way to a vehicle, and what the map hears when there is none', async () => {
  // The coordinates put longitude first, so 16 must come out as `startLng` and 48 as `startLat`.
  // The route starts at the vehicle and ends at the rider.
  const vehicle = { position: { type: 'Point', coordinates: [16, 48] } } as const;
  jest.mocked(getCurrentPosition).mockResolvedValue({ latitude: 47, longitude: 15, timestamp: 0 });
  await getDirectionAndDistance(vehicle as never);
  expect(sent).toEqual([
    {
      type: '[MAP] get direction',
      payload: { startLng: 16, startLat: 48, endLng: 15, endLat: 47, profile: 'foot' },
    },
  ]);

  // `beforeEach` doesn't run within a test, so the first route is emptied out by hand.
  sent.length = 0;
  jest.mocked(getCurrentPosition).mockRejectedValue(new Error('no signal'));
  await getDirectionAndDistance(vehicle as never);
  expect(sent).toEqual([]);
  // Only with `reset` does a missing position reach the map: the old route goes, loading begins,
  // then the failure ends it.
  await getDirectionAndDistance(vehicle as never, { reset: true });
  expect(sent.map(({ type }) => type)).toEqual([
    '[MAP] get direction reset',
    '[MAP] get direction loading',
    getDirectionFail.type,
  ]);
});

test('a signature is made over the secret, the second, the address in UTF-8 and the secret again', () => {
  // The 999 milliseconds tell cutting from rounding: rounded, the timestamp would end in 1.
  setClock(() => 1_700_000_000_999);
  // printf 'test-secret1700000000zoë@mail.exampletest-secret' | sha256sum
  expect(generateSignatureHash('zoë@mail.example')).toEqual({
    timestamp: 1_700_000_000,
    signature: 'fb3a9abb66f725e61bc9d5d2347cfe4548d7b7469aaaba5bc6abba4a38907f22',
  });
  resetClock();
});

// An icon of the category's own wins and isn't marked as default. An unknown type or an unknown
// state gives an empty icon, also not marked as default.
test.each([
  [{ type: 'CAR' }, 'reward.active', false, 'https://assets.example/map_pins/Car/reward-active.png', true],
  [{ type: 'BOOKING' }, 'active', true, 'https://assets.example/map_pins/Station/station.png', true],
  [
    { type: 'CAR', 'icon.map.selected': 'https://own.example/pin.png' },
    'selected',
    false,
    'https://own.example/pin.png',
    false,
  ],
  [{ type: 'BICYCLE' }, 'selected', false, '', false],
  [{ type: 'CAR' }, 'noFilterMatch', false, '', false],
])('the pin of %j when "%s"', (properties, state, stationStyle, icon, defaultIcon) => {
  expect(getMapPinIcons(properties, state, stationStyle)).toEqual({ icon, defaultIcon });
});
