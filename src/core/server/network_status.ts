import { useEffect, useSyncExternalStore } from 'react';

import { network } from '@/platform/network';
import type { NetworkReport } from '@/platform/network/types';

type Listener = (isConnected: boolean) => void;

/** The application's one answer to whether the phone is online. */
export class NetworkStatus {
  private connected = true;
  /** Without a link nothing leaves the phone. With one, what asks whether the internet is there may be wrong. */
  hasLink = true;
  private listeners: Listener[] = [];
  private unsubscribe: (() => void) | undefined;

  get isConnected() {
    return this.connected;
  }

  start() {
    this.unsubscribe ??= network.subscribe((report) => this.hold(report));
  }

  stop() {
    this.unsubscribe?.();
    this.unsubscribe = undefined;
  }

  readonly subscribe = (listener: Listener) => {
    this.listeners = [...this.listeners, listener];
    return () => {
      this.listeners = this.listeners.filter((other) => other !== listener);
    };
  };

  /** Asks the phone now; fails when it cannot say. */
  async check() {
    return this.hold(await network.fetch());
  }

  private hold({ connected, internetReachable }: NetworkReport) {
    this.hasLink = connected;
    const isConnected = connected && internetReachable !== false;
    if (isConnected !== this.connected) {
      this.connected = isConnected;
      for (const listener of this.listeners) listener(isConnected);
    }
    return isConnected;
  }
}

export const networkStatus = new NetworkStatus();

export function useNetworkStatus() {
  useEffect(() => {
    networkStatus.start();
    networkStatus.check().catch(() => undefined);
  }, []);
  return useSyncExternalStore(networkStatus.subscribe, () => networkStatus.isConnected);
}
