/*
 * Makes up a driver's personnel file from draws on the driver's id, with dates counted from the
 * start of the world. The file is written on first request and kept on the driver, so a later
 * change of name or vehicle doesn't alter it.
 */
import { city } from './city';
import { dayText } from './clock';
import { DAY } from './days';
import type { Driver, DriverPapers } from './fleet_types';
import { between, chance, pick } from './random';
import type { Fleet } from './world';

export const LICENCES = [
  { code: 1, name: 'A - Motorcycles' },
  { code: 2, name: 'B - Light vehicles' },
  { code: 3, name: 'C - Heavy goods vehicles' },
  { code: 4, name: 'D - Passenger transport' },
  { code: 5, name: 'E - Vehicles with a trailer' },
];

const NOTES = [
  'Speaks French and Douala.',
  'First-aid certificate.',
  'Prefers the early shift.',
  'Trained for cold goods.',
];

/** What the personnel file says of a driver, beside name, phone and group. */
export const papersOf = (fleet: Fleet, driver: Driver) => (driver.papers ??= write(fleet, driver));

function write({ world, vehicles }: Fleet, { id, name }: Driver): DriverPapers {
  // NFD splits an accent from its letter so that the pattern can drop it: "Zoé" becomes "Zoe".
  // Spaces stay, to become dots in the email.
  const plain = name.normalize('NFD').replace(/[^ \w]/g, '');
  // From 90 days before the world began to nine years after, so some licences have already
  // expired.
  const ends = world.began + Math.round(between(-90, 9 * 365, id, 84)) * DAY;
  // Without a vehicle the type is undefined, which leads to category 2.
  const type = vehicles.find(({ driver }) => driver === id)?.type;
  return {
    email: `${plain.toLowerCase().replaceAll(' ', '.')}@example.com`,
    address: `${Math.round(between(1, 180, id, 81))} ${pick(city.streets, id, 82).name}, ${city.name}`,
    licence: `LT-${Math.round(between(100_000, 999_999, id, 83))}`,
    category: type === 'Truck' ? 3 : type === 'Bus' || type === 'Taxi' ? 4 : 2,
    issued: dayText(ends - 3652 * DAY),
    expires: dayText(ends),
    badge: (0x5a0000 + id * 31).toString(16).toUpperCase(),
    staffNumber: `M${String(id % 10_000).padStart(4, '0')}`,
    notes: chance(id, 85) < 0.2 ? pick(NOTES, id, 86) : '',
    photo: chance(id, 87) < 0.4 ? `driver-${id}.png` : '',
  };
}
