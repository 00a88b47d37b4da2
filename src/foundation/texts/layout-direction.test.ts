/*
 * Runs `checkLanguageRestart` through changes of the phone's language with the platform mocked,
 * and counts the restarts. The mocked `forceRightToLeft` turns nothing round, so a test itself
 * sets what `isRightToLeft` answers, as a restarted app would find it.
 */
import { restartApp } from '#/platform/app-state';
import { forceRightToLeft, isRightToLeft } from '#/platform/locales';
import { storage } from '#/platform/storage';
import { checkLanguageRestart } from './layout-direction';

jest.mock('#/platform/app-state', () => ({ restartApp: jest.fn() }));
jest.mock('#/platform/locales', () => ({
  deviceLocales: jest.fn(() => [{ languageCode: 'en', countryCode: 'GB', languageTag: 'en-GB' }]),
  isRightToLeft: jest.fn(() => false),
  forceRightToLeft: jest.fn(() => true),
}));
const { deviceLocales } = jest.requireMock('#/platform/locales');

test('a phone that turns to Hebrew and back restarts the app once each time', async () => {
  const speak = (languageTag: string) => deviceLocales.mockReturnValue([{ languageTag }]);
  await checkLanguageRestart();
  expect(restartApp).not.toHaveBeenCalled();

  speak('he-IL');
  await checkLanguageRestart();
  expect(forceRightToLeft).toHaveBeenLastCalledWith(true);
  jest.mocked(isRightToLeft).mockReturnValue(true);
  // Still Hebrew: the language noted by the call before ends this one early.
  await checkLanguageRestart();
  // Arabic is new and gets noted, but the layout already runs that way, so the count stays at 1.
  speak('ar-EG');
  await checkLanguageRestart();
  expect(restartApp).toHaveBeenCalledTimes(1);
  expect(await storage.getItem('currentLocale')).toBe('ar');

  speak('de-AT');
  await checkLanguageRestart();
  expect(forceRightToLeft).toHaveBeenLastCalledWith(false);
  expect(restartApp).toHaveBeenCalledTimes(2);
});

test('a browser that keeps nothing isn’t restarted for a direction that it would forget', async () => {
  jest.mocked(restartApp).mockClear();
  // One refusal stands for a platform that can't keep the direction.
  jest.mocked(forceRightToLeft).mockReturnValueOnce(false);
  jest.mocked(isRightToLeft).mockReturnValue(false);
  deviceLocales.mockReturnValue([{ languageTag: 'ar-EG' }]);
  await checkLanguageRestart();
  expect(restartApp).not.toHaveBeenCalled();
});
