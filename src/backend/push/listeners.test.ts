/*
 * Checks that subscribing twice neither asks for permission twice nor follows a tap twice. The
 * store holds no access token, so `onNotificationIds` returns before it sends an id.
 */
import { connectStore } from '#/foundation/store';
import { connectReach } from '#/foundation/workflow/reach';
import { handles } from '#/platform/browser/handles';
import * as device from '#/platform/device';
import { push } from '#/platform/push';
import { subscribeOneSignalListeners, unsubscribeOneSignalListeners } from './listeners';

const linkRoute = jest.fn(async () => {});
connectReach({ LinkingService: { init() {}, linkRoute } });
connectStore({ dispatch() {}, getState: () => ({ credentials: {} }) } as never);
// Empties the list of stops, by which the listeners know that the service has started; otherwise
// the next case would subscribe to nothing.
afterEach(unsubscribeOneSignalListeners);

// A null API level stands for the iPhone, which always asks. The limit of 33 is included, so 32 is
// the last level without a question.
test.each([
  ['an iPhone', null, 1],
  ['Android 13', 33, 1],
  ['Android 12', 32, 0],
])('%s: riders are asked whether messages may show', async (_, apiLevel, times) => {
  jest.spyOn(device, 'getDeviceInfo').mockReturnValue({ ...device.getDeviceInfo(), apiLevel });
  // Spying again gives back the same spy, so the calls of the row before must be cleared.
  const ask = jest.spyOn(push, 'requestPermission').mockClear();
  await subscribeOneSignalListeners('app');
  await subscribeOneSignalListeners('app');
  expect(ask).toHaveBeenCalledTimes(times);
});

test('a tapped message is followed once, and only to an encrypted address', async () => {
  await subscribeOneSignalListeners('app');
  await subscribeOneSignalListeners('app');
  handles.push.click({ launchUrl: 'http://ride.test/wallet' });
  handles.push.click({ launchUrl: 'https://ride.test/wallet' });
  expect(linkRoute.mock.calls).toEqual([['https://ride.test/wallet', 'link']]);
});
