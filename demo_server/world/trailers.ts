import type { Vehicle } from './fleet_types';
import { perAccount } from './kept';

export interface Trailer {
  id: number;
  name: string;
  /** The one vehicle that takes it along; it waits at that one's depot otherwise. */
  tractor: Vehicle;
}

const MOST_TRAILERS = 6;

export const trailersOf = perAccount(({ vehicles }): Trailer[] => {
  const working = vehicles.filter(({ habit, silentFrom }) => habit.hours && silentFrom === undefined);
  const trucks = working.filter(({ type }) => type === 'Truck');
  return (trucks.length ? trucks : working)
    .slice(0, MOST_TRAILERS)
    .map((tractor, index) => ({ id: index + 1, name: `Trailer ${index + 1}`, tractor }));
});
