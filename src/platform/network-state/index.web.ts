import { hasPage } from '../browser/page';
import type { FetchNetworkState, NetworkState, SubscribeNetworkState } from './types';

export type * from './types';

/** Only some browsers tell more than "online"; journeys use it to play a slow phone network. */
interface Connection extends EventTarget {
  type?: string;
  effectiveType?: string;
}
const connection = () =>
  hasPage ? (navigator as Navigator & { connection?: Connection }).connection : undefined;

/**
 * Goes by the browser's own word, without asking any host: a pending answer would keep every query from
 * starting.
 */
function read(): NetworkState {
  if (hasPage && !navigator.onLine) {
    return { type: 'none', isConnected: false, isInternetReachable: false, details: null };
  }
  const { type, effectiveType } = connection() ?? {};
  const online = { isConnected: true, isInternetReachable: true };
  if (type !== 'cellular') return { ...online, type: 'wifi', details: null };
  return { ...online, type, details: { cellularGeneration: effectiveType?.replace('slow-', '') ?? null } };
}

export const fetchNetworkState: FetchNetworkState = async () => read();

export const subscribeNetworkState: SubscribeNetworkState = (report) => {
  let last = read();
  report(last);
  if (!hasPage) return () => {};
  const change = () => {
    const state = read();
    // A browser fires two events for one change.
    if (JSON.stringify(state) === JSON.stringify(last)) return;
    last = state;
    report(state);
  };
  const sources: [EventTarget | undefined, string][] = [
    [window, 'online'],
    [window, 'offline'],
    [connection(), 'change'],
  ];
  for (const [source, event] of sources) source?.addEventListener(event, change);
  return () => {
    for (const [source, event] of sources) source?.removeEventListener(event, change);
  };
};
