import { finder } from '@/core/text/finder';

import type { AdminVehicle } from '../socket/types';

type Named = Pick<AdminVehicle, 'vindex' | 'tag' | 'serial'>;

export const nameOf = ({ vindex, tag, serial }: Named) => tag || serial || `#${vindex}`;

/** Those that are linked come first. */
export function findDevices(devices: readonly AdminVehicle[], search: string, onlyLinked: boolean): AdminVehicle[] {
  const isFound = finder(search);
  const found = devices.filter(({ tag, serial, username }) => isFound(tag, serial, username));
  const linked = found.filter((device) => device.linked);
  return onlyLinked ? linked : [...linked, ...found.filter((device) => !device.linked)];
}

/** What is known of the given texts, on one line. */
export const onOneLine = (...texts: readonly string[]) => texts.filter(Boolean).join(' • ');
