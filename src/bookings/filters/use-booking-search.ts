/*
 * Typing starts a delayed lookup of stations and geocoded addresses, and both answers are merged
 * into a single state. `onChangeText` and `select` go through `forgetSearch`, which stops the
 * waiting timer and raises a counter; `find` checks that counter after its lookups, so an answer
 * to a replaced text is dropped. The refs beside the state let a handler or effect read the
 * current value instead of one from an earlier render.
 */
import { useEffect, useRef, useState } from 'react';
import { useLazySearchBookableBranchesQuery } from '#/backend/queries';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import type { Branch } from '#/foundation/records';
import { hideKeyboard } from '#/platform/keyboard';
import { geocodingService } from './geocoding';
import {
  dedupeAddresses,
  type FoundAddress,
  isSearchable,
  type MapFilter,
  SEARCH_DEBOUNCE_MS,
} from './matching';

interface Results {
  stations: Branch[];
  addresses: FoundAddress[];
  stationsFailed: boolean;
}

/** Looks for stations and addresses at once, and shows only what was found for the text that stands there now. */
export function useBookingSearch(initialQuery: string, onSelect: (place: MapFilter) => void) {
  const [query, setQuery] = useState(initialQuery);
  const [results, setResults] = useState<Results>();
  // True while the text is the label of a chosen place. A filled initial query counts as chosen.
  const isChosen = useRef(Boolean(initialQuery));
  const latest = useRef(initialQuery);
  /** Counts the searches: a text can come back, with an older answer on its way. */
  const search = useRef(0);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const [searchStations] = useLazySearchBookableBranchesQuery();
  const { track } = useAnalytics();

  const forgetSearch = () => {
    clearTimeout(timer.current);
    search.current += 1;
  };
  // On unmount this also raises the counter, so a lookup still running neither tracks nor sets
  // state.
  useEffect(() => forgetSearch, []);

  const find = async (text: string) => {
    const own = search.current;
    // Each lookup catches its own failure, so the other one's findings are still shown.
    const [stations, places] = await Promise.all([
      searchStations(text)
        .unwrap()
        .catch(() => undefined),
      geocodingService({ query: text }).catch(() => undefined),
    ]);
    if (own !== search.current) return;
    const found = stations ?? [];
    const addresses = dedupeAddresses(places?.data?.features ?? [], found);
    if (!found.length && !addresses.length) {
      track(AnalyticsEvent.BookingSearchNoResults, { queryLength: text.length });
    }
    // `stations` is undefined only after a failure; an empty list is a successful search.
    setResults({ stations: found, addresses, stationsFailed: !stations });
  };

  const onChangeText = (text: string) => {
    const trimmed = text.trim();
    setQuery(text);
    latest.current = trimmed;
    forgetSearch();
    // Only the first edit after a choice clears the filter; later keystrokes leave it alone.
    if (isChosen.current) {
      isChosen.current = false;
      onSelect({});
    }
    if (isSearchable(trimmed)) timer.current = setTimeout(() => find(trimmed), SEARCH_DEBOUNCE_MS);
    else setResults(undefined);
  };

  const showChosen = (label: string) => {
    forgetSearch();
    setQuery(label);
    latest.current = label;
    isChosen.current = true;
    setResults(undefined);
  };
  const select = (group: 'stations' | 'addresses', label: string, place: MapFilter) => {
    track(AnalyticsEvent.BookingSearchResultSelected, { group });
    showChosen(label);
    onSelect(place);
    hideKeyboard();
  };

  // Another screen has chosen a station.
  useEffect(() => {
    if (initialQuery && initialQuery !== latest.current) showChosen(initialQuery);
  }, [initialQuery]);

  return { query, results, onChangeText, select };
}
