/*
 * Runs the search hook against the test app's backend with fake timers. Both tests let a first
 * search succeed, then make the stations request fail, and check what becomes of the list: it
 * stays when a further page is lost, and is emptied when a new text gets no answer.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { openApp, pass, uninstallApp } from '#tests/app';
import { useStationSearch } from './search';

async function openSearch() {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
  const app = await openApp();
  await app.start();
  await app.signIn();
  return {
    ...app,
    // Renders the hook without a text and lets a second of fake time pass, so the result already
    // holds the first answer.
    async search() {
      const wrapper = ({ children }: PropsWithChildren) => <Provider store={app.store}>{children}</Provider>;
      const { result } = await renderHook(() => useStationSearch(), { wrapper });
      await act(() => pass(1000));
      return result;
    },
  };
}

test('a further page that got lost leaves the list as it is, and can be asked for again', async () => {
  const { operator, search, intercept } = await openSearch();
  intercept(async (request) => {
    // Undefined leaves a request to its usual handling; only the stations are changed.
    if (!request.url.includes('/physical-stations')) return undefined;
    const answer = await operator.app.fetch(request);
    const headers = new Headers(answer.headers);
    // The first page must not count as the last one, or loadMore would return without asking for
    // anything.
    headers.set('x-pagination-last', 'false');
    return new Response(await answer.text(), { status: answer.status, headers });
  });
  const result = await search();
  const listed = result.current.results.length;
  operator.control.fail({ path: '/physical-stations', status: 500 });
  // The first round meets the failure and the second asks for the same page again, which clears
  // isPageMissing.
  for (const isPageMissing of [true, false]) {
    await act(async () => result.current.loadMore());
    await act(() => pass(1000));
    expect(result.current).toMatchObject({ isPageMissing, failure: undefined });
    expect(result.current.results.length).toBeGreaterThanOrEqual(listed);
  }
});

test('a search that fails shows nothing of what was found for another text', async () => {
  const { operator, search } = await openSearch();
  const result = await search();
  expect(result.current.results.length).toBeGreaterThan(0);
  operator.control.fail({ path: '/physical-stations', times: 9, status: 500 });
  await act(async () => result.current.type('harbour'));
  // Covers the 300 ms that the hook waits after typing, and the failing request after it.
  await act(() => pass(5000));
  expect(result.current.failure).toBeDefined();
  expect(result.current.results).toEqual([]);
});
