/*
 * Checks the colour picked for a marker from status, connection and speed; a field that a row
 * leaves out arrives as undefined.
 */
import type { VehicleRecord } from '../../api/vehicles';
import { markerColor } from './marker_color';

test.each<[Partial<VehicleRecord>, string]>([
  [{ spcss: 'trk_playb', spe: 0 }, '#ef4444'],
  [{ spcss: 'trk_sat', cnx: 1, spe: 40 }, '#9ca3af'],
  [{ spe: -1, cnx: 1 }, '#9ca3af'],
  [{ spe: 40, cnx: 0 }, '#9ca3af'],
  [{ spcss: 'unknown', spe: 40, cnx: 1 }, '#22c55e'],
  [{ cnx: 1 }, '#3b82f6'],
])('%j is drawn in %s', (vehicle, color) => expect(markerColor({ vindex: 1, ...vehicle })).toBe(color));
