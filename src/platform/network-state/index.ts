import NetInfo, { type NetInfoState } from '@react-native-community/netinfo';
import type { FetchNetworkState, NetworkState, SubscribeNetworkState } from './types';

export type * from './types';

const read = (state: NetInfoState): NetworkState => ({
  type: state.type === 'other' ? 'unknown' : state.type,
  isConnected: state.isConnected,
  isInternetReachable: state.isInternetReachable,
  details:
    state.type === 'cellular' ? { cellularGeneration: state.details?.cellularGeneration ?? null } : null,
});

export const fetchNetworkState: FetchNetworkState = async () => read(await NetInfo.fetch());

export const subscribeNetworkState: SubscribeNetworkState = (report) =>
  NetInfo.addEventListener((state) => report(read(state)));
