import { renderHook, waitFor } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { startFakeBackend } from '#tests/backend';
import { useBookingRequestEnabled } from './booking-request-switch';

const entry = (enabled: boolean, branchIds?: number[]) => ({
  key: 'booking.shared',
  branchIds,
  value: { request: { enabled } },
});

test.each([
  ['a station that refuses what the others do', [entry(true), entry(false, [12])], false],
  ['a station without a word of its own', [entry(false, [3]), entry(true, [])], true],
  ['other stations only', [entry(true, [3])], false],
  ['an answer that is no list', {}, false],
])('%s', async (_, body, enabled) => {
  const { hook, requests } = await ask(12, { body });
  expect(hook.current).toMatchObject({ enabled: false, isLoading: true, isError: false });
  await waitFor(() => expect(hook.current.isLoading).toBe(false));
  expect(hook.current).toMatchObject({ enabled, isError: false });
  expect(requests().map(({ path }) => path)).toEqual(['/settings?branchIds=12&keys=booking.shared']);
});

test('no station, no question; no answer, no requests', async () => {
  const without = await ask(Number.NaN, { body: [entry(true)] });
  expect(without.hook.current).toMatchObject({ enabled: false, isLoading: false });
  expect(without.requests()).toEqual([]);
  const { hook } = await ask(12, { status: 500 });
  await waitFor(() => expect(hook.current.isLoading).toBe(false));
  expect(hook.current).toMatchObject({ enabled: false, isError: true });
});

async function ask(branchId: number, reply: { status?: number; body?: unknown }) {
  const { store, requests } = await startFakeBackend(() => reply);
  const wrapper = ({ children }: PropsWithChildren) => <Provider store={store as never}>{children}</Provider>;
  return { hook: renderHook(() => useBookingRequestEnabled(branchId), { wrapper }).result, requests };
}
