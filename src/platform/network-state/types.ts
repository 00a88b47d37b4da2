export interface NetworkState {
  /** "none" only without any connection; a connection of a kind that the device can't name is "unknown". */
  type: 'none' | 'wifi' | 'cellular' | 'ethernet' | 'vpn' | 'bluetooth' | 'wimax' | 'unknown';
  isConnected: boolean | null;
  isInternetReachable: boolean | null;
  details?: { cellularGeneration?: string | null } | null;
}

export type FetchNetworkState = () => Promise<NetworkState>;
/** Reports at once and then at every change; returns the end of the subscription. */
export type SubscribeNetworkState = (report: (state: NetworkState) => void) => () => void;
