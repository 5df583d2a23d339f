import type { Nfc, NfcState } from './types';

const watches = new Set<(identifier: string) => void>();

interface Controls {
  has: NfcState;
  /** While set, the phone can neither say its state nor read. */
  failing: boolean;
  watching(): number;
  hold(identifier: string): void;
}

export const nfc: Nfc & Controls = {
  has: { supported: true, enabled: true },
  failing: false,
  async state() {
    if (nfc.failing) throw new Error('The reader does not answer.');
    return nfc.has;
  },
  async watch(onTag) {
    if (nfc.failing) throw new Error('The reader does not answer.');
    watches.add(onTag);
    return () => void watches.delete(onTag);
  },
  watching: () => watches.size,
  hold: (identifier) => [...watches].forEach((onTag) => onTag(identifier)),
};
