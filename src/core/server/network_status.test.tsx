/*
 * Drives the shared `networkStatus` through a fake phone, first directly and then through the
 * hook. `stop` keeps the last known state, so each test starts from what the one before left.
 */
import { act, renderHook } from '@testing-library/react-native';

import { network } from '@/platform/network/index.fake';

import { networkStatus, useNetworkStatus } from './network_status';

afterEach(() => {
  networkStatus.stop();
  network.reset();
});

test('changes are told once, whether the phone reports them or was asked', async () => {
  const told: boolean[] = [];
  const end = networkStatus.subscribe((isConnected) => told.push(isConnected));
  networkStatus.start();
  // The second start keeps the first subscription; another would report everything twice.
  networkStatus.start();
  expect(network.subscriptions).toBe(1);
  network.report({ connected: true, internetReachable: undefined });
  network.report({ connected: true, internetReachable: false });
  network.report({ connected: false, internetReachable: false });
  // Unknown reachability counts as online, so the first report changes nothing; the third repeats
  // the second's offline.
  expect(told).toEqual([false]);

  networkStatus.stop();
  network.report({ connected: true, internetReachable: true });
  expect(networkStatus.isConnected).toBe(false);
  expect(await networkStatus.check()).toBe(true);
  expect(told).toEqual([false, true]);
  end();
});

test('a screen follows the answer', async () => {
  network.report({ connected: false, internetReachable: false });
  const { result, unmount } = renderHook(() => useNetworkStatus());
  // The state held so far shows until the phone has answered `check`.
  expect(result.current).toBe(true);
  await act(async () => {});
  expect(result.current).toBe(false);
  await act(async () => network.report({ connected: true, internetReachable: true }));
  expect(result.current).toBe(true);
  unmount();
});
