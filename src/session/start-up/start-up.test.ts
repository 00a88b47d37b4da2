import { AUTH_CONFIG } from '#/backend/credentials';
import type { RootState } from '#/foundation/store';
import { deepEqual } from '#/foundation/values';
import { openAlert, pressAlertButton } from '#/platform/alert';
import { secureStorage } from '#/platform/secure-storage';
import { storage } from '#/platform/storage';
import { createOperator, openApp, pass, uninstallApp } from '#tests/app';

jest.setTimeout(120_000);

const operator = createOperator({ vehicles: 20 });
operator.control.setRules({ accessTokenSeconds: 30 * 24 * 60 * 60 });
// The promotion area is ended by hand: towards the evening it would begin and end in the middle of the test.
operator.control.pull('Promotion areas', 'Harbour in the evening', 'End now');

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
});

/** Opens the app of a rider on the road who signed in earlier. Everything else that it had stored is gone. */
async function openSignedIn() {
  await uninstallApp();
  const first = await openApp(operator);
  await first.start();
  await first.signIn('riding');
  const tokens = await Promise.all(
    Object.values(AUTH_CONFIG).map(async (key) => [key, await secureStorage.getItem(key)] as const),
  );
  return async () => {
    await uninstallApp();
    await storage.setItem('activeTenant', operator.control.tenant().uuid);
    for (const [key, token] of tokens) await secureStorage.setItem(key, token ?? '');
    return openApp(operator);
  };
}

const nameOf = ({ method, url }: Request) => {
  const { pathname } = new URL(url, 'http://directory');
  return `${method} ${pathname.replace(/^.*(\/front|\/auth\/api\/[^/]+)(?=\/)/, '')}`;
};

/** Whatever the app has to know to serve this rider. */
const known = ({ auth, map, docking, onboarding }: RootState) => ({
  settings: auth.settings.isDefaultSettings ? null : auth.settings['app.main'].name,
  tutorials: auth.tutorials.tutorialsList.length,
  branches: map.branch.length,
  nearestBranch: auth.checkIfUserIsInHomeCountry.closestBranch,
  terms: auth.checkIfUserIsInHomeCountry.closestBusinessUnitTermsAndConditions,
  categories: map.vehiclesCategories.categories.length,
  filter: map.onDemandFilters.availableVehicleCategories?.length,
  stations: docking.getDockingStations.dockingStations.length,
  rider: auth.getCustomer.customer.firstName,
  balances: auth.getCustomer.customer.balances,
  promotions: map.promotionBranch.polygons.length,
  rides: map.allRentals.map(({ id }) => id),
  additions: map.getRentalAdditions.additions.length,
  openSteps: onboarding.queries['getNextStep(undefined)']?.status,
});

const plays: [string, () => Promise<Response>][] = [
  ['refused', async () => Response.json({ errorCode: 'X1', userMessage: 'No.' }, { status: 500 })],
  ['answered with nothing', async () => new Response('')],
  [
    'lost',
    async () => {
      throw new TypeError('Network request failed');
    },
  ],
  ['never answered', () => new Promise(() => {})],
];

test.each(plays)(
  'whichever call of the start is %s, the rider hears of it once, gets in or can try again, and then has everything',
  async (_, play) => {
    const open = await openSignedIn();
    const healthy = await open();
    const calls = new Set<string>();
    healthy.intercept(async (request) => void calls.add(nameOf(request)));
    await healthy.start();
    const everything = known(healthy.state());

    const problems: Record<string, unknown> = {};
    for (const call of calls) {
      const app = await open();
      app.intercept(async (request) => (nameOf(request) === call ? play() : undefined));
      await app.start();
      const told: unknown[] = [];
      // A second attempt comes from the app itself.
      for (const milliseconds of [20_000, 30_000]) {
        await pass(milliseconds);
        while (openAlert()?.buttons[0]?.text === 'OK') {
          told.push(openAlert()?.message);
          pressAlertButton('OK');
        }
      }
      if (told.length > 1) problems[`${call}, told`] = told;
      const { appLoaded, isAuthorized } = app.state().auth;
      const waysOn = openAlert()?.buttons.map(({ text }) => text);
      if (!(appLoaded ? isAuthorized : waysOn?.includes('Restart App'))) problems[call] = waysOn ?? 'stuck';
      const { isRoamingChecked, isUserInRoaming } = app.state().auth.checkIfUserIsInHomeCountry;
      if (isRoamingChecked && isUserInRoaming) problems[`${call}, meanwhile`] = 'told to be abroad';

      // By now every request has given up.
      await pass(100_000);
      app.intercept(null);
      app.setReachable(true);
      await pass(3000);
      const missing = differing(everything, known(app.state()));
      if (openAlert()?.buttons.some(({ text }) => text === 'Restart App')) missing.push('no alert');
      if (missing.length) problems[`${call}, then`] = missing;
    }
    expect(problems).toEqual({});
  },
);

const differing = (one: object, other: object) =>
  Object.entries(one).flatMap(([name, value]) =>
    deepEqual(value, (other as Record<string, unknown>)[name]) ? [] : [name],
  );
