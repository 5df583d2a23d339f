/*
 * Pins down the list's rules with small records: which filters a vehicle passes, the order, the
 * counts and the search. The last three share one fleet, so a change to it touches several
 * expectations.
 */
import type { VehicleRecord } from '../api/vehicles';
import { countFilters, FILTERS, findVehicles, inListOrder, matchStatus } from './list_rules';

/**
 * The record is spread last, so a vindex given in it replaces the 1.
 */
const vehicle = (record: Partial<VehicleRecord>): VehicleRecord => ({ vindex: 1, ...record });

// The pair at 2 and 2.5 km/h holds the border between standing and moving: the first still counts
// as stopped.
it.each([
  ['connected, and nothing else is known', { cnx: 1 }, []],
  ['connected at 2 km/h', { cnx: 1, spe: 2 }, ['stopped']],
  ['connected at 2.5 km/h', { cnx: 1, spe: 2.5 }, ['moving']],
  ['in alarm while it drives', { cnx: 1, spe: 50, spcss: 'trk_playb' }, ['moving', 'alarm']],
  ['with alarms that its class does not tell', { spcss: 'trk_pause', alm: 2 }, ['stopped', 'alarm']],
  ['last heard driving, now out of reach', { cnx: 0, spcss: 'trk_play', spe: 50 }, ['moving', 'offline']],
  ['never heard', { cnx: 0, spe: -1 }, ['offline']],
])('a vehicle %s passes its filters', (_case, record, filters) => {
  // The result follows the order of FILTERS, so the expected names must be listed in that order
  // too.
  expect(FILTERS.filter((filter) => matchStatus(vehicle(record), filter))).toEqual(['all', ...filters]);
});

const fleet = [
  vehicle({ vindex: 1, tag: 'Van 9', spcss: 'trk_playu', cnx: 0 }),
  vehicle({ vindex: 2, tag: 'école 2', spcss: 'trk_play', drv: 'Awa Diop' }),
  vehicle({ vindex: 3, tag: 'Zebra', spcss: 'trk_pauseb' }),
  vehicle({ vindex: 4, tag: 'Fourgon', spcss: 'trk_play', loc: 'Rue du Port' }),
  vehicle({ vindex: 5, spcss: 'trk_pause' }),
];

test('vehicles in alarm come first, then by what they do, then by name as people sort them', () => {
  const order = (vehicles: VehicleRecord[]) => inListOrder(vehicles).map(({ vindex }) => vindex);
  // The five tags rank '' 0, école 2 1, Fourgon 2, Van 9 3, Zebra 4. Place × 5 + rank then gives 4
  // for vehicle 3, 6 for 2, 7 for 4, 10 for 5 and 18 for 1, whose class has no place of its own.
  expect(order(fleet)).toEqual([3, 2, 4, 5, 1]);
  // The new tag forces a new ranking. By character codes Épicerie would come after Fourgon.
  expect(order([...fleet, vehicle({ vindex: 6, tag: 'Épicerie', spcss: 'trk_play' })])).toEqual([3, 2, 6, 4, 5, 1]);
  expect(countFilters(fleet)).toEqual({ all: 5, moving: 2, stopped: 1, alarm: 1, offline: 1 });
});

// A blank search finds everything, but the space after "port" counts, and no field holds it.
it.each([
  ['   ', 'all', [1, 2, 3, 4, 5]],
  ['AW', 'all', [2]],
  ['port', 'all', [4]],
  ['port ', 'all', []],
  ['van', 'moving', []],
  ['van', 'offline', [1]],
] as const)('searching %j among %s finds %j', (search, filter, found) => {
  expect(findVehicles(fleet, filter, search).map(({ vindex }) => vindex)).toEqual(found);
});
