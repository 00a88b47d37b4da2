import { NavigationService } from '#/foundation/navigation';
import { openApp, uninstallApp } from '#tests/app';
import { LinkingService } from './deep-links';

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(NavigationService, 'whenReady').mockResolvedValue();
  await uninstallApp();
});

test.each([
  [null, 'addPayment?success=true', 'LoginOptions'],
  [null, 'nowhere', 'Map'],
  ['unpaid', 'addPayment?success=true', 'SignUpProcessed'],
  ['demo', 'wallet', 'Payment'],
])(
  'the rider "%s" who opens the app with "%s" leaves the splash screen for %s',
  async (rider, link, route) => {
    const navigate = jest.spyOn(NavigationService, 'navigate').mockImplementation();
    const { signIn, state } = await openApp();
    if (rider) await signIn(rider);
    expect(state().auth.appLoaded).toBe(false);
    await LinkingService.linkRoute(link, 'cold_start');
    expect(state().auth.appLoaded).toBe(true);
    expect(navigate.mock.calls.at(-1)?.[0]).toBe(route);
  },
);
