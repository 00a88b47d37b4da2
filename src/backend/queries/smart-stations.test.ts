/*
 * Checks in the running app that points of interest are delivered with photos and category, and
 * that a failure of the categories doesn't fail the points themselves.
 */
import { openApp, pass, uninstallApp } from '#tests/app';
import { SmartStationsService } from './smart-stations';

test('places come with their photos and their category, where that can be had', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
  const app = await openApp();
  await app.signIn();
  const { control } = app.operator;
  const { getPointsOfInterest, getPointOfInterestById } = SmartStationsService.endpoints;

  control.fail({ path: '/smart-stations/categories', status: 503 });
  // Faked timers don't advance by themselves, so the query is started, `pass` is called, and only
  // then is the result awaited.
  const all = app.dispatch(getPointsOfInterest.initiate({ 'category.enabled': false }));
  await pass();
  const [first] = (await all).data ?? [];
  expect(control.received('GET /smart-stations/pois')[0]?.query['category.enabled']).toBe('false');
  // With the categories unavailable, the place keeps the bare id of its category.
  expect(Object.keys(first?.category ?? {})).toEqual(['id']);

  const one = app.dispatch(getPointOfInterestById.initiate(first?.id ?? ''));
  await pass();
  const { data: place, error } = await one;
  expect(error).toBeUndefined();
  expect(Object.keys(place?.category ?? {}).length).toBeGreaterThan(1);
  expect(place?.images?.detailImages?.[0]).toMatch(/^http/);
});
