import type { VehicleRecord } from '../api/vehicles';
import { countStatuses } from './status_filter';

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
