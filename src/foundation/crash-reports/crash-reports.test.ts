import { crashReports } from '#/platform/crash-reports';
import type { Failure } from '../failure';
import { describeApiError, templateApiPath } from './api-error';
import { filterEvent, filterTransaction, stripBreadcrumbQuery } from './filters';
import { captureException, type ReportOptions } from './index';

const TENANT = '7d0c7a52-3f0e-4d57-9c1c-2f6c0f2b8a11';
const refused: Failure = {
  kind: 'failure',
  status: 404,
  data: { errorCode: 'C404', traceId: 't1' },
  method: 'get',
  path: '/customers/42',
  message: 'GET /customers/42: 404',
};

let sent: jest.SpyInstance;
beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  sent = jest.spyOn(crashReports, 'exception').mockImplementation(() => {});
});
afterEach(() => jest.restoreAllMocks());

const report = (error: unknown, options?: ReportOptions) => {
  captureException(error, 'info', options);
  const [exception, scope] = sent.mock.calls[0];
  return { exception, name: exception.name, message: exception.message, ...scope };
};

test.each([
  [`https://core.example/v1/${TENANT}/front/customers/42?jwt=x`, '/customers/{id}'],
  [`/api/${TENANT}/sign-in-email`, '/sign-in-email'],
  ['/front/users/rider%40mail.example#top', '/users/{email}'],
  [`/vehicles/${TENANT}`, '/vehicles/{id}'],
  ['https://core.example', '/'],
  [`https://core.example/v1/${TENANT}/smart-stations/7`, '/smart-stations/{id}'],
])('%s is reported as %s', (url, endpoint) => {
  expect(templateApiPath(url)).toBe(endpoint);
});

test.each([
  ['a refusal', refused, 'C404 GET /customers/{id}'],
  ['no answer', { ...refused, status: null, data: {} }, 'network GET /customers/{id}'],
  [
    'a page in place of an answer',
    { ...refused, status: 200, data: {} },
    'non-json-body GET /customers/{id}',
  ],
  [
    'an error of the HTTP library',
    { config: { url: '/a', method: 'post' }, response: { status: 500 } },
    '500 POST /a',
  ],
  ['anything else', new Error('x'), undefined],
])('%s', (_, error, summary) => {
  expect(describeApiError(error)?.summary).toBe(summary);
});

test.each([undefined, null, 'undefined'])('%s is no failure', (error) => {
  captureException(error);
  expect(sent).not.toHaveBeenCalled();
});

test('a refused request is grouped by endpoint and keeps a group of its own where one is given', () => {
  const context = {
    endpoint: '/customers/{id}',
    method: 'GET',
    status: '404',
    errorCode: 'C404',
    traceId: 't1',
  };
  expect(report(refused)).toMatchObject({
    name: 'ApiError',
    message: 'C404 GET /customers/{id}',
    fingerprint: ['api-error', 'GET', '/customers/{id}', '404'],
    tags: { 'api.endpoint': '/customers/{id}', 'api.status': '404' },
    extras: { info: 'info', originalError: context },
  });
  sent.mockClear();
  expect(report(refused, { title: 'CustomerError', fingerprint: ['customer'] })).toMatchObject({
    name: 'CustomerError',
    message: 'C404 GET /customers/{id}',
    fingerprint: ['customer'],
    tags: { 'api.status': '404' },
  });
});

test('an error keeps its own name and stack', () => {
  const plain = new Error('plain');
  expect(report(plain).exception).toBe(plain);
  sent.mockClear();

  const titled = report(plain, { title: 'MapError' });
  expect(titled).toMatchObject({ name: 'MapError', fingerprint: ['MapError', '{{ default }}'] });
  expect(titled.exception.stack).toBe(plain.stack);
  sent.mockClear();

  const typed = report({ error: new TypeError('no function') }, { title: 'MapError' });
  expect(typed).toMatchObject({ name: 'TypeError', fingerprint: undefined });
});

test('no token, password or query leaves the phone', () => {
  const thrown = {
    config: { url: '/a', headers: { Authorization: 'Bearer SECRET' }, data: '{"password":"SECRET"}' },
    response: { status: 401, headers: { cookie: 'SECRET' }, data: {} },
  };
  const event = filterEvent(
    {
      message: 'Non-Error exception captured with keys: error',
      request: { headers: { Authorization: 'SECRET' } },
      exception: { values: [{ type: 'Error' }] },
      extra: { __serialized__: thrown, list: [{ accessToken: 'SECRET', kept: 1 }] },
    },
    { error: thrown },
  );
  expect(JSON.stringify(event)).not.toContain('SECRET');
  expect(event.extra).toMatchObject({ nonErrorException: true, list: [{ kept: 1 }] });

  const unhandled = filterEvent({ exception: { values: [{ type: 'Error' }] } }, thrown);
  expect(unhandled).toMatchObject({
    exception: { values: [{ type: 'ApiError', value: '401 GET /a' }] },
    fingerprint: ['api-error-unhandled', 'GET', '/a', '401'],
  });
});

test('nor does it leave with what the app did before the failure, or while it was measured', () => {
  const url = 'https://core.example/customers/reset/zo%C3%AB%40mail.example?signature=SECRET';
  const cut = 'https://core.example/customers/reset/{email}';
  const request = { category: 'xhr', data: { url, method: 'POST' } };
  expect(stripBreadcrumbQuery(request)).toEqual({ category: 'xhr', data: { url: cut, method: 'POST' } });

  const refusal = Object.assign(new Error('zoë@mail.example exists?'), { config: { data: 'SECRET' } });
  const written = { message: `Failed: ${refusal}`, data: { arguments: ['Failed:', refusal] } };
  expect(stripBreadcrumbQuery(written)).toEqual({
    message: 'Failed: Error: {email} exists?',
    data: { arguments: ['Failed:', 'Error: {email} exists?'] },
  });

  const event = {
    exception: { values: [{ type: 'Error', value: refusal.message }] },
    breadcrumbs: [request],
  };
  expect(filterEvent(event, refusal)).toEqual({
    exception: { values: [{ type: 'Error', value: '{email} exists?' }] },
    breadcrumbs: [{ category: 'xhr', data: { url: cut, method: 'POST' } }],
  });

  const info = JSON.stringify([{ image: 'https://pictures.example/1.png?key=SECRET', id: 7 }]);
  expect(filterEvent({ extra: { info } }, refusal).extra).toEqual({ info: info.replace('?key=SECRET', '') });

  const span = { description: `GET ${cut}`, data: { 'http.url': url, 'http.query': '?signature=SECRET' } };
  expect(filterTransaction({ spans: [span] })).toEqual({
    spans: [{ description: `GET ${cut}`, data: { 'http.url': cut } }],
  });
});
