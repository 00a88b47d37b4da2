import { isSignedInSuccess } from '#/foundation/actions/auth';
import { ACTIVE_TENANT, ACTIVE_TENANT_IS_PROD, TENANT_BASIC_INFO } from '#/foundation/constants';
import { handles } from '#/platform/browser/handles';
import { storage } from '#/platform/storage';
import { type Reply, type Sent, startFakeBackend, tenant } from '#tests/backend';
import { getTenantInfo, Network } from '.';

beforeEach(() => {
  handles.crashReports.length = 0;
  jest.spyOn(console, 'warn').mockImplementation();
});

const kept = { ...tenant, uuid: 'kept', coreUrl: 'https://kept.example', features: [{ key: 'kept' }] };

test('a burst of requests at the start asks the directory once, and the operator is kept', async () => {
  const { bootstrap, store } = await startFakeBackend();
  await Promise.all(Array.from({ length: 10 }, () => Network.get('/settings')));
  expect(bootstrap().map(({ service, path }) => service + path)).toEqual([
    `directory/v1/tenants/user-api/tenants?uuid=${tenant.uuid}`,
    'outsidehttps://auth.example/',
    'core without front/',
  ]);
  expect(JSON.parse((await storage.getItem(TENANT_BASIC_INFO)) ?? '')).toEqual(tenant);
  expect(await storage.getItem(ACTIVE_TENANT)).toBe(tenant.uuid);
  expect(await storage.getItem(ACTIVE_TENANT_IS_PROD)).toBe('true');
  expect(store.getState().auth.tenantFeatures).toEqual(tenant.features);
});

test('the stored choice of operator and environment wins over the build', async () => {
  const { bootstrap } = await startFakeBackend();
  await storage.setItem(ACTIVE_TENANT_IS_PROD, 'false');
  await storage.setItem(ACTIVE_TENANT, 'other&code=x');
  expect(await getTenantInfo()).toMatchObject({ uuid: 'other&code=x', isProduction: false });
  expect(bootstrap()[0]).toMatchObject({
    service: 'staging directory',
    path: '/v1/tenants/user-api/tenants?uuid=other%26code%3Dx',
  });
});

const to = (start: string) => (request: Sent) =>
  request.service === start || (request.service === 'outside' && request.path.startsWith(start));
const isDirectory = to('directory');
const isCore = to('core without front');

describe('the operator of the last run serves when', () => {
  test.each([
    ['the directory is out of reach', isDirectory, 'no answer' as const, 1],
    ['the directory refuses', isDirectory, { status: 500 }, 1],
    ['the entry names no core service', isDirectory, { body: { ...tenant, coreUrl: '' } }, 0],
    ['the core service has a gateway alone', isCore, { status: 504 }, 0],
    ['the core service is out of reach', isCore, 'no answer' as const, 0],
  ])('%s', async (_, matches, reply, reports) => {
    const { store } = await startFakeBackend(undefined, (request) => (matches(request) ? reply : undefined));
    await storage.setItem(TENANT_BASIC_INFO, JSON.stringify(kept));
    expect(await getTenantInfo()).toEqual({ uuid: 'kept', data: kept, isProduction: true });
    expect(store.getState().auth.tenantFeatures).toEqual(kept.features);
    expect(JSON.parse((await storage.getItem(TENANT_BASIC_INFO)) ?? '')).toEqual(kept);
    expect(handles.crashReports).toHaveLength(reports);
  });
});

describe('an operator that no longer exists', () => {
  const isKnown = ({ path }: Sent) => path.includes(tenant.uuid);
  const start = (reply: Reply, atServices?: Reply) =>
    startFakeBackend(
      () => atServices,
      (request) => (isDirectory(request) && !isKnown(request) ? reply : undefined),
    );

  test.each<[string, Reply]>([
    ['is unknown to the directory', { status: 404 }],
    ['has an empty entry', {}],
  ])("gives way to the build's own when it %s", async (_, reply) => {
    const { store } = await start(reply);
    await storage.setItem(ACTIVE_TENANT, 'gone');
    store.dispatch(isSignedInSuccess());
    expect(await getTenantInfo()).toMatchObject({ uuid: tenant.uuid });
    expect(await storage.getItem(ACTIVE_TENANT)).toBe(tenant.uuid);
    expect(store.getState().auth.isAuthorized).toBe(false);
  });

  test.each<[string, Reply, string]>([
    ['gives way once its services are gone as well', { status: 504 }, tenant.uuid],
    ['stays while its services answer', {}, 'gone'],
  ])('that was known %s', async (_, atServices, uuid) => {
    const entry = { uuid: 'gone', authUrl: 'https://gone.example', coreUrl: 'https://gone.example' };
    await start({ status: 404 }, atServices);
    await storage.setItem(ACTIVE_TENANT, 'gone');
    await storage.setItem(TENANT_BASIC_INFO, JSON.stringify(entry));
    expect(await getTenantInfo()).toMatchObject({ uuid });
  });
});

test('services that refuse a bare visit are there', async () => {
  await startFakeBackend(undefined, (request) => {
    if (isCore(request)) return { status: 500 };
    return to('https://auth.example')(request) ? { status: 401 } : undefined;
  });
  expect(await getTenantInfo()).toMatchObject({ uuid: tenant.uuid });
});

test('without any operator requests fail, and each new one tries again', async () => {
  const { bootstrap, store } = await startFakeBackend(undefined, () => 'no answer');
  const message = 'Tenant info missing, unable to initialize Network component';
  await expect(Network.get('/settings')).rejects.toMatchObject({ status: null, message });
  await expect(Network.get('/settings')).rejects.toMatchObject({ status: null, message });
  expect(bootstrap()).toHaveLength(2);
  expect(store.getState().auth.tenantFeatures).toEqual([]);
});
