/*
 * Records in memory what the application asks of the phone, so that tests can read it back or
 * decide the answer beforehand. The methods look up their lists on `device` at each call, because
 * `reset` puts new ones there.
 */
import type { Device } from './types';

interface Controls {
  opened: string[];
  /** Addresses that begin so cannot be opened. */
  unknown: string[];
  copied: string[];
  vibrations: (number | number[])[];
  locationAllowed: boolean;
  reset(): void;
}

/**
 * A function, as one shared object would hand out lists that earlier tests had already filled.
 */
const initial = () => ({
  opened: [],
  unknown: [],
  copied: [],
  vibrations: [],
  locationAllowed: true,
  apiLevel: 34,
});

export const device: Device & Controls = {
  ...initial(),
  async openAddress(address) {
    if (device.unknown.some((beginning) => address.startsWith(beginning))) {
      throw new Error('Nothing can open this address.');
    }
    device.opened.push(address);
  },
  copyText: async (text) => void device.copied.push(text),
  vibrate: (pattern) => void device.vibrations.push(pattern),
  setSystemBars: async () => {},
  askLocationPermission: async () => device.locationAllowed,
  reset() {
    Object.assign(device, initial());
  },
};
