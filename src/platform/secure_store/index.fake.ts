import type { SecureStore } from './types';

const secrets = new Map<string, string>();

function working() {
  if (secureStore.failing) {
    throw new Error('The secure store does not work.');
  }
  return secrets;
}

export const secureStore: SecureStore & { secrets: Map<string, string>; failing: boolean; reset(): void } = {
  secrets,
  /** While set, every operation fails. */
  failing: false,
  get: async (service) => working().get(service) ?? null,
  set: async (service, secret) => void working().set(service, secret),
  remove: async (service) => void working().delete(service),
  reset() {
    secrets.clear();
    secureStore.failing = false;
  },
};
