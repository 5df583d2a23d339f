import type { Push } from './types';

const listeners = new Set<(token: string) => void>();
let made = 1;

interface Controls {
  /** The device's token; empty after a deletion, until the next question makes a new one. */
  token: string;
  /** While false, the messaging service cannot be reached. */
  available: boolean;
  renew(token: string): void;
  reset(): void;
}

function mustWork() {
  if (!push.available) {
    throw new Error('The push service does not answer.');
  }
}

export const push: Push & Controls = {
  token: 'token-1',
  available: true,
  askPermission: async () => true,
  async getToken() {
    mustWork();
    push.token ||= `token-${++made}`;
    return push.token;
  },
  async deleteToken() {
    mustWork();
    push.token = '';
  },
  onTokenRenewed(listener) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
  installBackgroundHandler: mustWork,
  renew(token) {
    push.token = token;
    listeners.forEach((listener) => listener(token));
  },
  reset() {
    listeners.clear();
    made = 1;
    push.token = 'token-1';
    push.available = true;
  },
};
