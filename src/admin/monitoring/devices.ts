import type { AdminVehicle } from '../socket/types';

type Named = Pick<AdminVehicle, 'vindex' | 'tag' | 'serial'>;

export const nameOf = ({ vindex, tag, serial }: Named) => tag || serial || `#${vindex}`;

/** Those that are linked come first. */
export function findDevices(devices: readonly AdminVehicle[], search: string, onlyLinked: boolean): AdminVehicle[] {
  const wanted = search.trim().toLowerCase();
  const found = devices.filter(
    ({ tag, serial, username }) =>
      !wanted || [tag, serial, username].some((text) => text.toLowerCase().includes(wanted)),
  );
  const linked = found.filter((device) => device.linked);
  return onlyLinked ? linked : [...linked, ...found.filter((device) => !device.linked)];
}

/** What is known of the given texts, on one line. */
export const onOneLine = (...texts: readonly string[]) => texts.filter(Boolean).join(' • ');
