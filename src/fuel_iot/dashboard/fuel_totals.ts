/*
 * Adds up a vehicle's daily consumption and its events for the figures above its page.
 */
import type { DailyFuelStat, FuelEvent } from '../api/monitoring';

/**
 * Starts from 0, without which reduce would throw on an empty list.
 */
const sum = (values: readonly number[]) => values.reduce((total, value) => total + value, 0);

/** The litres used, and the number of refills and of losses with their litres. */
export function totalsOf(
  days: readonly Pick<DailyFuelStat, 'total_consumption'>[],
  events: readonly Pick<FuelEvent, 'event_type' | 'volume_delta'>[],
) {
  // Keeps the signs as they were sent; they are dealt with below, where a refill of -5 still
  // counts as one but adds 0 litres, and a loss of -10 adds 10.
  const litresOf = (...types: string[]) =>
    events.filter(({ event_type }) => types.includes(event_type)).map(({ volume_delta }) => volume_delta);
  const refills = litresOf('refill');
  const losses = litresOf('loss', 'theft');
  return {
    used: sum(days.map((day) => day.total_consumption)),
    refills: { count: refills.length, litres: sum(refills.map((litres) => Math.max(0, litres))) },
    losses: { count: losses.length, litres: sum(losses.map(Math.abs)) },
  };
}
