import { logoutUser, setAppState } from '#/foundation/actions/auth';
import { NavigationService } from '#/foundation/navigation';
import { openAlert, pressAlertButton } from '#/platform/alert';
import { createBusinessManagementUrl } from '#/profile/business/portal-address';
import {
  cancelBusiness,
  createBusiness,
  deleteBusiness,
  getAllBusinesses,
  joinBusiness,
  leaveBusiness,
  scheduleGetBusinessRequests,
} from '#/profile/business/state';
import { openApp, pass, uninstallApp } from '#tests/app';

const navigate = jest.spyOn(NavigationService, 'navigate').mockImplementation();

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await uninstallApp();
});

async function start(rider: string) {
  const app = await openApp();
  await app.start();
  await app.signIn(rider);
  app.dispatch(setAppState('active'));
  navigate.mockClear();
  const { control } = app.operator;
  return {
    ...app,
    control,
    accounts: () => app.state().business.getAllBusinesses,
    async ask(...actions: Parameters<typeof app.dispatch>[0][]) {
      for (const action of actions) app.dispatch(action);
      await pass();
    },
    answered: () =>
      control.received().filter(({ method, path }) => method === 'PATCH' && /requests/.test(path)),
  };
}

test('a rider founds a company account, however often they press, and gives it up again', async () => {
  const { ask, accounts, control, state } = await start('demo');
  const found = createBusiness({ email: 'office@larch.example' });
  await ask(found, found);
  expect(control.received('POST /groups-management')).toHaveLength(1);
  expect(navigate).toHaveBeenCalledWith('BusinessPayment');
  expect(accounts().businesses).toMatchObject([{ email: 'office@larch.example' }]);
  control.fail({ method: 'GET', path: '/groups-management', lost: 'before' });
  await ask(deleteBusiness(accounts().businesses[0]!));
  expect([accounts().businesses, state().business.deleteBusiness.inProgress]).toEqual([[], false]);
});

test('the app forgets a company that the rider keeps at the operator', async () => {
  const { ask, accounts, control } = await start('demo');
  await ask(createBusiness({ email: 'office@larch.example' }));
  await ask(cancelBusiness());
  // Whoever waits to hear whether there are companies isn't left waiting.
  expect(accounts()).toMatchObject({ businesses: [], isKnown: true, inProgress: false });
  expect(control.received('DELETE /groups-management/*')).toEqual([]);
  await ask(getAllBusinesses());
  expect(accounts().businesses).toHaveLength(1);
});

test('a rider joins a company with its code, and leaves it', async () => {
  const { ask, accounts, control } = await start('demo');
  const navigateToWallet = jest.fn();
  // Links bring codes that can't be any. The rider has pressed for them, too.
  for (const code of ['../x', 'a/b', 'AB?C12', 'wheel']) {
    await ask(joinBusiness({ code, navigateToWallet }));
    expect(openAlert()?.title).toBe('Error');
    pressAlertButton('OK');
  }
  await ask(joinBusiness({ code: 'wheel1', navigateToWallet }));
  const sent = control.received().flatMap(({ path }) => (path.endsWith('/join') ? [path] : []));
  expect(sent).toEqual(['/groups/WHEEL1/join']);
  expect(accounts().memberships).toMatchObject([{ code: 'WHEEL1', approvalState: 'APPROVED' }]);
  expect(navigateToWallet).not.toHaveBeenCalled();
  pressAlertButton('OK');
  expect(navigateToWallet).toHaveBeenCalled();
  await ask(leaveBusiness({ code: 'WHEEL1' }));
  expect(accounts().memberships).toEqual([]);
});

test('a rider whom a company has refused can ask once more, though the first answer got lost', async () => {
  const { ask, control, dispatch } = await start('demo');
  const join = joinBusiness({ code: 'B00301', navigateToWallet() {} });
  control.fail({ path: '/groups/*/join', lost: 'after' });
  control.fail({ path: '/groups/*/join', lost: 'before' });
  dispatch(join);
  await pass(5000);
  expect(openAlert()?.title).toBe('Slow internet connection');
  const refuse = () => control.pull('Business accounts', 'larch.example', 'Refuse demo@fernwick.example');
  refuse();
  await ask(getAllBusinesses());
  await ask(join);
  // Only somebody who waits can be refused.
  expect(refuse).not.toThrow();
});

describe('somebody wants to join the rider’s company', () => {
  const question = () => openAlert()?.message ?? null;
  const expected = 'new@fernwick.example wants to join your business account larch.example';

  test('the rider is asked once, and again only when the answer got lost', async () => {
    const { ask, control, answered } = await start('business');
    await ask(scheduleGetBusinessRequests());
    await pass(70_000);
    expect(question()).toBe(expected);
    control.fail({ path: '/groups-management/*/requests/*', lost: 'before' });
    pressAlertButton('Accept');
    await pass();
    expect(openAlert()?.title).toBe('Slow internet connection');
    pressAlertButton('OK');
    expect(question()).toBeNull();
    await pass(31_000);
    expect(question()).toBe(expected);
    pressAlertButton('Accept');
    await pass(70_000);
    expect(question()).toBeNull();
    expect(answered().map(({ body }) => body)).toEqual([{ state: 'APPROVED' }, { state: 'APPROVED' }]);
  });

  test('the next rider on the phone sees nothing of it', async () => {
    const { ask } = await start('business');
    await ask(scheduleGetBusinessRequests());
    expect(question()).toBe(expected);
    await ask(logoutUser());
    expect(question()).toBeNull();
  });

  test('nobody is asked while the app is in the background', async () => {
    const { ask } = await start('business');
    await ask(setAppState('background'), scheduleGetBusinessRequests());
    await pass(70_000);
    expect(question()).toBeNull();
  });
});

test.each(['lost', 'replaced by a gateway that gave up'])(
  'a company whose answer is %s isn’t founded again',
  async (fate) => {
    const { ask, accounts, control, intercept, operator } = await start('demo');
    if (fate === 'lost') control.fail({ path: '/groups-management', lost: 'after' });
    else {
      intercept(async (request) => {
        if (request.method !== 'POST') return undefined;
        await operator.app.fetch(new Request(request.url, request));
        return new Response('<html></html>', { status: 503 });
      });
    }
    await ask(createBusiness({ email: 'office@larch.example' }));
    expect(control.received('POST /groups-management')).toHaveLength(1);
    expect(accounts().businesses).toHaveLength(1);
    expect(navigate).toHaveBeenCalledWith('BusinessPayment');
    expect(openAlert()).toBeNull();
  },
);

test('a company that was closed can be founded again, also when its first answer was lost', async () => {
  const { ask, accounts, intercept, operator } = await start('demo');
  const found = createBusiness({ email: 'office@larch.example' });
  intercept(async (request) => {
    if (request.method === 'POST') await operator.app.fetch(new Request(request.url, request));
    throw new TypeError('Network request failed');
  });
  await ask(found);
  await pass(60_000);
  expect(openAlert()?.title).toBe('Slow internet connection');
  intercept(null);
  await ask(getAllBusinesses());
  const [first] = accounts().businesses;
  await ask(deleteBusiness(first!));
  await ask(found);
  await ask(getAllBusinesses());
  expect(accounts().businesses).toMatchObject([{ email: 'office@larch.example' }]);
  expect(accounts().businesses[0]?.id).not.toBe(first?.id);
});

test('a company that the operator refuses is told once', async () => {
  const { ask, accounts, control } = await start('demo');
  control.fail({
    path: '/groups-management',
    method: 'POST',
    status: 409,
    userMessage: 'This address is taken.',
  });
  await ask(createBusiness({ email: 'office@larch.example' }));
  expect([accounts().businesses, openAlert()?.message]).toEqual([[], 'This address is taken.']);
  pressAlertButton('OK');
  expect(openAlert()).toBeNull();
});

test.each([
  [true, 'https://a1b2.business.mobility.example/business-account/company/settings'],
  [false, 'https://a1b2.business-staging.mobility.example/business-account/company/settings'],
])('the portal of a production build (%s)', (isProduction, url) => {
  const build = { BUSINESS_PORTAL_DOMAIN: 'mobility.example' };
  expect(createBusinessManagementUrl('a1b2', isProduction, build)).toBe(url);
});
