import { ConsentService } from '#/foundation/analytics/consent';
import { handles } from '#/platform/browser/handles';
import { ExperimentService } from './experiments';
import { isFeatureEnabled, TenantFeatures } from './features';

jest.mock('#/foundation/device/env', () => {
  const actual = jest.requireActual('#/foundation/device/env');
  return { ...actual, Env: { ...actual.Env, AMPLITUDE_EXPERIMENT_DEPLOYMENT_KEY: 'key' } };
});

const feature = TenantFeatures.NEW_VEHICLE_SHEET_UI;
const insights = { key: TenantFeatures.PRODUCT_INSIGHTS_AMPLITUDE };
const listed = { key: feature };
const on = { key: 'on', value: 'on' };
const off = { key: 'off', value: 'off' };

let isAllowed = true;
beforeEach(() => {
  isAllowed = true;
  jest.spyOn(ConsentService, 'isAllowed').mockImplementation(() => isAllowed);
});

async function fetchVariant(variant: object) {
  handles.experiments = { [feature]: variant };
  await ExperimentService.start();
  await ExperimentService.refetch();
}

test.each([
  ['off', 'nothing', [], on, true, false],
  ['on', 'the operator', [listed], off, true, true],
  ['off', 'the experiment', [insights, listed], off, true, false],
  ['on', 'the experiment', [insights], on, true, true],
  ['off', 'the experiment', [insights, listed], { key: 'control', value: 'On' }, true, false],
  ['on', 'the operator, without an experiment', [insights, listed], {}, true, true],
  ['on', 'the operator, without consent', [insights, listed], off, false, true],
  ['off', 'the operator, without consent', [insights], on, false, false],
])('%s by %s', async (_, __, features, variant, consent, isOn) => {
  await fetchVariant(variant);
  isAllowed = consent;
  expect(isFeatureEnabled(feature, features)).toBe(isOn);
  expect(isFeatureEnabled(feature, features, { trackExposure: true })).toBe(isOn);
});

test('a rider counts as having seen a feature once between two changes, and never by a mere look', async () => {
  await fetchVariant(on);
  handles.analytics.length = 0;
  const exposures = () => handles.analytics.filter(({ event }) => event === '$exposure').length;
  const changes = ExperimentService.snapshot();
  isFeatureEnabled(feature, [insights]);
  expect(exposures()).toBe(0);
  isFeatureEnabled(feature, [insights], { trackExposure: true });
  isFeatureEnabled(feature, [insights], { trackExposure: true });
  expect(exposures()).toBe(1);
  // Reading a variant counts as no change: its screen would read it again for ever.
  expect(ExperimentService.snapshot()).toBe(changes);
  await ExperimentService.refetch();
  isFeatureEnabled(feature, [insights], { trackExposure: true });
  expect(exposures()).toBe(2);
});
