import { city } from './city';
import type { Driver } from './fleet_types';
import { between, pick } from './random';

/** What the personnel file says of a driver, beside name and phone. */
export function papersOf({ id, name }: Driver) {
  const plain = name.normalize('NFD').replace(/[^ \w]/g, '');
  return {
    email: `${plain.toLowerCase().replaceAll(' ', '.')}@example.com`,
    address: `${Math.round(between(1, 180, id, 81))} ${pick(city.streets, id, 82).name}, ${city.name}`,
    licence: `LT-${Math.round(between(100_000, 999_999, id, 83))}`,
  };
}
