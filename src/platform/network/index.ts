import NetInfo, { type NetInfoState } from '@react-native-community/netinfo';

import type { Network, NetworkReport } from './types';

function report({ isConnected, isInternetReachable }: NetInfoState): NetworkReport {
  return { connected: isConnected ?? true, internetReachable: isInternetReachable ?? undefined };
}

export const network: Network = {
  fetch: async () => report(await NetInfo.fetch()),
  subscribe: (listener) => NetInfo.addEventListener((state) => listener(report(state))),
};
