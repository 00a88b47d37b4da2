import { useCallback, useEffect, useRef, useState } from 'react';
import { useLazySearchStationsQuery } from '#/backend/queries';

/** Milliseconds without a key before the typed text is searched for. */
const TYPING = 300;

/** Stations and addresses for what the rider types; without a text, the stations nearby. */
export function useStationSearch(initialText?: string) {
  const [text, setText] = useState(initialText);
  const [ask, { data, error, isFetching, isLoading, isSuccess, originalArgs }] = useLazySearchStationsQuery();
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const search = useCallback((searchText = '') => {
    clearTimeout(timer.current);
    void ask({ searchText });
  }, []);

  useEffect(() => {
    search(initialText);
    return () => clearTimeout(timer.current);
  }, []);

  // The pages that follow belong to the list that is shown, whatever stands in the field by then.
  const shownText = useRef('');
  if (isSuccess && !isFetching) shownText.current = originalArgs?.searchText ?? '';

  const missing = isFetching ? undefined : error;
  // Without an answer to the text, the list would show what was found for another. A further page may be missing.
  const failure = originalArgs?.page ? undefined : missing;

  return {
    text,
    results: failure ? [] : (data?.results ?? []),
    isFirstLoad: isLoading,
    failure,
    retry: () => search(originalArgs?.searchText),
    isPageMissing: Boolean(missing && !failure),
    /** Whether the list's first page is being asked for again, or one more. */
    isRefreshing: isFetching && data?.currentPage === 0,
    isLoadingMore: isFetching && Boolean(data?.currentPage),
    type(typed: string) {
      setText(typed);
      clearTimeout(timer.current);
      timer.current = setTimeout(search, TYPING, typed.trim());
    },
    clear() {
      setText(undefined);
      search();
    },
    loadMore() {
      if (failure || !data || data.isLast || !data.results.length || isFetching) return;
      void ask({ searchText: shownText.current, page: data.currentPage + 1 });
    },
  };
}
