/*
 * Checks when the rider is asked for a navigation app and which link is opened in the end. The
 * link module is mocked, so each test decides which apps the picker may offer and which of them
 * the phone admits to having.
 */
import { forgetAlerts, openAlert, pressAlertButton } from '#/platform/alert';
import * as links from '#/platform/links';
import { onAndroid, onIPhone } from '#/platform/links/navigation-apps';
import { showNavigationPicker } from './navigation-picker';

jest.mock('#/platform/links', () => ({
  canOpenLink: jest.fn(),
  listNavigationApps: jest.fn(),
  openLink: jest.fn(async () => {}),
}));
const { canOpenLink, listNavigationApps, openLink } = jest.mocked(links);

afterEach(() => {
  // An alert left open would show up in the next test. `mockClear` drops the calls but keeps
  // `openLink` resolving.
  forgetAlerts();
  openLink.mockClear();
});

const GOOGLE = 'google.navigation:q=48.2,16.4&mode=w';

test.each([
  ['an Android phone asks nothing', onAndroid, ['geo', 'maps', 'waze'], GOOGLE],
  ['a phone that names no app is tried all the same', onAndroid, [], GOOGLE],
  ['an iPhone with one app asks nothing', onIPhone, ['maps'], 'maps://?daddr=48.2,16.4&dirflg=w'],
])('%s', async (_, apps, installed, opened) => {
  listNavigationApps.mockReturnValue(apps);
  // A phone has an app when the part of the link before the colon is in the case's list.
  canOpenLink.mockImplementation(async (url) => installed.includes(url.split(':')[0] as string));
  await showNavigationPicker(48.2, 16.4);
  expect(openAlert()).toBeFalsy();
  // Exactly one link is opened, with nothing tried before it.
  expect(openLink.mock.calls).toEqual([[opened]]);
});

test('riders with several apps on their iPhone choose', async () => {
  listNavigationApps.mockReturnValue(onIPhone);
  canOpenLink.mockResolvedValue(true);
  await showNavigationPicker(48.2, 16.4);
  expect(openAlert()?.buttons?.map(({ text }) => text)).toEqual([
    'Google Maps',
    'Apple Maps',
    'Waze',
    'Cancel',
  ]);
  pressAlertButton('Google Maps');
  // The iPhone list has its own link for Google Maps, unlike the Android one above.
  expect(openLink.mock.calls).toEqual([['comgooglemaps://?daddr=48.2,16.4&directionsmode=walking']]);
});
