/*
 * Turns listeners into the rates, colours and totals that are displayed. The rate of one listener
 * comes from its progress, that of the whole list from the summed trackers.
 */
import { TONES } from '@/core/theme/tones';
import { rateColor } from '@/kit/values/format';

import type { ListenerStatus } from '../../api/hotline/listeners';

/** It has trackers, and none of them is heard. */
export const isDown = ({ total, connected }: ListenerStatus) => total > 0 && connected === 0;

/** Of one listener, by the share that the server gives. */
export function rateOf(listener: ListenerStatus) {
  const rate = Math.round(listener.progress * 100);
  // Being down outranks the rate: a progress of 0.8 with nothing connected is 80, yet red.
  return { rate, color: isDown(listener) ? TONES.red : rateColor(rate) };
}

export function figuresOf(listeners: readonly ListenerStatus[]) {
  const fleet = listeners.reduce((sum, { total }) => sum + total, 0);
  const online = listeners.reduce((sum, { connected }) => sum + connected, 0);
  // Large listeners weigh more than small ones; without trackers it is 0, not NaN.
  const rate = fleet > 0 ? Math.round((online * 100) / fleet) : 0;
  const down = listeners.filter(isDown).length;
  return [
    { label: 'Listeners', value: listeners.length },
    { label: 'Online rate', value: `${rate}%`, color: rateColor(rate) },
    { label: 'Devices', value: `${online}/${fleet}` },
    { label: 'Down', value: down, color: down ? TONES.red : TONES.green },
  ] as const;
}
