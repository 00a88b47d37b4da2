import NetInfo, { type NetInfoState } from '@react-native-community/netinfo';
import Constants from 'expo-constants';
import type { FetchNetworkState, NetworkState, SubscribeNetworkState } from './types';

export type * from './types';

// Apple's phones don't say whether the internet is there. The library would ask Google each minute; instead
// it asks the first address that the app needs, and any answer from there counts.
NetInfo.configure({
  reachabilityUrl: Constants.expoConfig?.extra?.tenantDirectoryUrl,
  reachabilityTest: async () => true,
});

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
