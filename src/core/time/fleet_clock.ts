import { createStore } from '../state/store';

/** How many minutes the fleet's local time is ahead of UTC; undefined for the phone's own zone. */
export const fleetZone = createStore<number | undefined>(undefined);

/**
 * What the clocks show where the fleet is, read like a local date. The server's texts follow them: whatever is compared
 * with one of these, or asks the server for "today", takes this in place of the phone's own time.
 */
export function fleetNow() {
  const now = new Date();
  const zone = fleetZone.get();
  if (zone !== undefined) now.setMinutes(now.getMinutes() + now.getTimezoneOffset() + zone);
  return now;
}
