/*
 * Checks that a mounted `useBookingFlow` changes its answer when the store, the experiments or the
 * consent change. The hook is rendered once and never rerendered by hand, so each new value has to
 * arrive through its subscriptions.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { ExperimentService, toAmplitudeFlagKey } from '#/backend/experiments';
import { TenantFeatures } from '#/backend/features';
import { ConsentService } from '#/foundation/analytics/consent';
import { handles } from '#/platform/browser/handles';
import { consentManager } from '#/platform/consent';
import { useBookingFlow } from './features';

// Jest hoists this above the imports, so the services already see the two keys when they load. The
// rest of the environment stays real.
jest.mock('#/foundation/device/env', () => {
  const actual = jest.requireActual('#/foundation/device/env');
  const keys = { AMPLITUDE_EXPERIMENT_DEPLOYMENT_KEY: 'key', USERCENTRICS_SETTINGS_ID: 'consent' };
  return { ...actual, Env: { ...actual.Env, ...keys } };
});

const { NEW_BOOKING_FLOW, PRODUCT_INSIGHTS_AMPLITUDE } = TenantFeatures;

const decide = (status: boolean) =>
  act(async () => {
    const consents = [{ templateId: 'Sk9kb5VoOi-7', dataProcessor: 'Amplitude', status }];
    // Both calls give the same consents, so the decision doesn't depend on which of them is asked.
    jest.spyOn(consentManager, 'status').mockResolvedValue({ shouldCollectConsent: false, consents });
    jest.spyOn(consentManager, 'showSecondLayer').mockResolvedValue(consents);
    await ConsentService.showPreferences();
  });

test('an open screen follows the operator, the experiment and the consent', async () => {
  const store = configureStore({
    // Before the first "features" action the state has no `tenantFeatures`, hence "legacy" at the
    // start.
    reducer: (state: object = { auth: {} }, { type, payload }: { type: string; payload?: string[] }) =>
      type === 'features' ? { auth: { tenantFeatures: payload?.map((key) => ({ key })) } } : state,
  });
  const list = (payload: string[]) => act(() => void store.dispatch({ type: 'features', payload }));
  const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
  const { result: flow } = renderHook(() => useBookingFlow(), { wrapper });

  expect(flow.current).toBe('legacy');
  list([NEW_BOOKING_FLOW, PRODUCT_INSIGHTS_AMPLITUDE]);
  expect(flow.current).toBe('new');

  // The operator's list still contains the new flow; "off" from the experiment has to outweigh it.
  handles.experiments = { [toAmplitudeFlagKey(NEW_BOOKING_FLOW)]: { key: 'off', value: 'off' } };
  await decide(true);
  await act(async () => {
    await ExperimentService.start();
    await ExperimentService.refetch();
  });
  expect(flow.current).toBe('legacy');
  // Once consent is withdrawn the experiment no longer counts, and the operator's list decides
  // again.
  await decide(false);
  expect(flow.current).toBe('new');
});
