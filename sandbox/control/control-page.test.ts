import { signedIn } from '../trial';

async function openPage() {
  const operator = await signedIn();
  const post = async (path: string, fields: Record<string, string>) => {
    const body = Object.entries(fields)
      .map((field) => field.map(encodeURIComponent).join('='))
      .join('&');
    const headers = { 'content-type': 'application/x-www-form-urlencoded' };
    const answer = await operator.app.request(`http://operator.test/control${path}`, {
      method: 'POST',
      headers,
      body,
    });
    const [, page = ''] = (await answer.text()).split('<h1>');
    return page.replaceAll('&quot;', '"').replaceAll('&#39;', "'");
  };
  return { ...operator, post };
}

test.each([
  ['{\n  "theme": {}\n  "map": {}\n}', 'Line 3 makes no sense from here on: "map": {}'],
  ['', 'Line 1 makes no sense from here on: its end'],
  ['null', 'The whole has to be a record'],
  ['[]', 'The whole has to be a record'],
  ['{"theme": {}, "map": 5}', 'map has to be a record'],
  ['{"theme": null}', 'theme has to be a record'],
])('settings that are none (%j) stay to be mended, and change nothing', async (settings, notice) => {
  const { post, control, ask } = await openPage();
  const before = control.tenant().settings;
  const page = await post('/operators/Fernwick', { form: 'settings', settings });
  expect(page).toContain(notice);
  expect(page).toContain(`>${settings}</textarea>`);
  expect(control.tenant().settings).toBe(before);
  expect(await ask('GET', '/settings?keys=theme')).toHaveLength(1);
});

test('settings are saved, a comma too many does no harm, and the page shows what is built in beside them', async () => {
  const { post, control } = await openPage();
  const page = await post('/operators/Fernwick', {
    form: 'settings',
    settings: '{"rental": {"parkingReport": true,},}',
  });
  expect(control.tenant().settings).toEqual({ rental: { parkingReport: true } });
  expect(page).toContain('"parkingReport": true');
  expect(page).toContain('"gpsThresholdForRouteRefreshMeters": 3');
});

test('an emptied number changes nothing and leads back', async () => {
  const { post, control } = await openPage();
  const before = { ...control.tenant().rules };
  expect(await post('/operators/Fernwick', { form: 'rules', holdSeconds: '' })).toContain('is no number');
  expect(control.tenant().rules).toEqual(before);
  expect(await post('/vehicles', { count: '' })).toContain('history.back()');
});

test('a fault strikes although its path lacks the first stroke', async () => {
  const { post, call, accessToken } = await openPage();
  await post('/faults', { path: 'rentals', kind: 'status', status: '503', delay: '10', times: '1' });
  const core = `http://operator.test/core/7d0c7a52-3f0e-4d57-9c1c-2f6c0f2b8a11/front`;
  expect((await call('GET', `${core}/rentals`, undefined, accessToken)).status).toBe(503);
});

test('the requests show what was answered, without secrets and endless lists', async () => {
  const { ask, app } = await openPage();
  await ask('GET', '/vehicles');
  const page = await (await app.request('http://operator.test/control/requests')).text();
  expect(page).toContain('stateOfCharge');
  expect(page).toMatch(/… and \d+ more/);
  expect(page).toMatch(/accessToken&quot;: &quot;.{6}….{4}&quot;/);
});
