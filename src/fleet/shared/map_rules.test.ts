import type { VehicleRecord } from '../api/vehicles';
import { countStatuses, isAboveSheet } from './map_rules';

test.each<[Partial<VehicleRecord>, moving: number, stopped: number, offline: number]>([
  [{ spcss: 'trk_play' }, 1, 0, 0],
  [{ cnx: 1, spe: 3 }, 1, 0, 0],
  [{ cnx: 1, spe: 2 }, 0, 1, 0],
  [{ spcss: 'trk_pauseu' }, 0, 0, 1],
  // Last heard driving, now out of reach: both are true of it.
  [{ spcss: 'trk_playu', cnx: 1, spe: 40 }, 1, 0, 1],
  [{ cnx: 1 }, 0, 0, 0],
  [{ spcss: 'trk_playb' }, 0, 0, 0],
])('%j counts as moving %d, stopped %d, offline %d', (vehicle, moving, stopped, offline) => {
  expect(countStatuses([{ vindex: 1, ...vehicle }])).toEqual({ moving, stopped, offline });
});

test('a vehicle is in view only above the information sheet', () => {
  const region = { latitude: 4, longitude: 9, latitudeDelta: 0.2, longitudeDelta: 0.1 };
  expect(isAboveSheet({ latitude: 4.09, longitude: 9.04 }, region)).toBe(true);
  expect(isAboveSheet({ latitude: 3.995, longitude: 9 }, region)).toBe(true);
  expect(isAboveSheet({ latitude: 3.98, longitude: 9 }, region)).toBe(false);
  expect(isAboveSheet({ latitude: 4, longitude: 9.06 }, region)).toBe(false);
});
