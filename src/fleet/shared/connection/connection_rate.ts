import type { ConnectionStatus } from '../../api/history';

export const SLOTS = 24;

/** Percent of the fleet that is connected now. */
export const currentRate = ({ online, fleet }: ConnectionStatus) => (fleet > 0 ? (online / fleet) * 100 : 0);

export const averageRate = ({ chart }: ConnectionStatus) =>
  chart.length ? chart.reduce((sum, rate) => sum + rate, 0) / chart.length : 0;

/** An English text for the bands of `rateColor`. */
export function rateWord(rate: number) {
  if (rate >= 75) return 'Excellent';
  if (rate >= 50) return 'Good';
  return rate >= 25 ? 'Average¦neither good nor poor' : 'Poor';
}

/** The hour that a slot stands for while it is `hour` o'clock; the last slot is the current one. */
export const slotHour = (slot: number, hour: number) => `${String((hour + 1 + slot) % SLOTS).padStart(2, '0')}h`;
