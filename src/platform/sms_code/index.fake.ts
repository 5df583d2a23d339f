import type { SmsCode } from './types';

const listeners = new Set<(message: string) => void>();

export const smsCode: SmsCode & { hash: string | undefined; receive(message: string): void; reset(): void } = {
  hash: 'AbCdEfGhIjK',
  applicationHash: async () => smsCode.hash,
  listen(listener) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
  receive(message) {
    listeners.forEach((listener) => listener(message));
  },
  reset() {
    listeners.clear();
    smsCode.hash = 'AbCdEfGhIjK';
  },
};
