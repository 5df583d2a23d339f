import type { Nfc } from './types';

/** Browsers read no tags. */
export const nfc: Nfc = {
  state: async () => ({ supported: false, enabled: false }),
  watch: () => Promise.reject(new Error('A browser reads no tags.')),
};
