import { ConsentService } from '#/foundation/analytics/consent';
import * as platform from '#/platform/analytics';
import { handles } from '#/platform/browser/handles';
import { consentManager } from '#/platform/consent';
import { createExperimentService } from './experiments';

jest.mock('#/foundation/device/env', () => {
  const actual = jest.requireActual('#/foundation/device/env');
  const keys = { AMPLITUDE_EXPERIMENT_DEPLOYMENT_KEY: 'key', USERCENTRICS_SETTINGS_ID: 'consent' };
  return { ...actual, Env: { ...actual.Env, ...keys } };
});
beforeEach(() => jest.spyOn(console, 'warn').mockImplementation(() => {}));

async function decide(status: boolean) {
  const consents = [{ templateId: 'Sk9kb5VoOi-7', dataProcessor: 'Amplitude', status }];
  jest.spyOn(consentManager, 'status').mockResolvedValue({ shouldCollectConsent: false, consents });
  jest.spyOn(consentManager, 'showSecondLayer').mockResolvedValue(consents);
  await ConsentService.showPreferences();
  await settle();
}
const settle = () => new Promise(setImmediate);

/** The experiment service on a phone that has kept variants of an earlier run. */
function createService() {
  const client = {
    ready: jest.fn(async () => {}),
    start: jest.fn(async () => {}),
    stop: jest.fn(),
    fetch: jest.fn(async () => {}),
    variant: jest.fn(() => ({ key: 'on', value: 'on' })),
    all: () => ({ 'new-vehicle-sheet-ui': { key: 'off', value: 'off' } }),
  };
  jest.spyOn(platform, 'createExperimentClient').mockReturnValue(client);
  return { service: createExperimentService(), client };
}

test('the rider decides at any time whether the experiment service hears of them', async () => {
  const { service, client } = createService();
  const answer = () => service.variant('new-vehicle-sheet-ui').value;

  expect(answer()).toBeUndefined();
  await service.load();
  await service.start();
  expect(answer()).toBe('off');
  await decide(false);
  await service.start();
  expect(client.start).not.toHaveBeenCalled();

  await decide(true);
  await service.start();
  expect(answer()).toBe('on');

  await decide(false);
  expect(client.stop).toHaveBeenCalledTimes(1);
  await service.refetch();
  expect(client.fetch).not.toHaveBeenCalled();

  await decide(true);
  expect(client.start).toHaveBeenCalledTimes(2);
});

test('a start that failed is made up for when the rider comes back', async () => {
  await decide(true);
  const { service, client } = createService();
  client.start.mockRejectedValueOnce(new Error('offline'));
  await service.start();
  expect(service.isStarted()).toBe(false);
  expect(handles.crashReports.at(-1)).toMatchObject({ fingerprint: ['experiment-service', 'start'] });
  await service.refetch();
  expect(service.isStarted()).toBe(true);
});
