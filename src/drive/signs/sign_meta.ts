/*
 * Holds how each type of road sign is presented and how far it reaches. The table is built once
 * through `meta` and read by type; `road_signs` passes it on to its own users.
 */
import { table } from '@/core/text/table';
import type { GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

export interface SignMeta {
  glyph: GlyphName;
  color: string;
  /**
   * In French. Glyph and colour alone do not tell all types apart: a hospital and an accident are
   * both a red 'warning'.
   */
  label: string;
  /** Gone after a while, as an accident is. */
  temporary: boolean;
  /** In metres. */
  defaultRadius: number;
}

const GRAY = '#6b7280';

/**
 * `temporary` comes last so that lasting types can leave it out: a pothole gives 30 and stays, an
 * accident gives 500 and `true`.
 */
const meta = (glyph: GlyphName, color: string, label: string, defaultRadius: number, temporary = false): SignMeta => ({
  glyph,
  color,
  label,
  temporary,
  defaultRadius,
});

/** By the types of road signs; a stored sign may have another one. */
export const SIGN_META = table<SignMeta>({
  speed_limit: meta('speedometer', TONES.red, 'Limite vitesse', 50),
  speed_bump: meta('warning', TONES.amber, "Dos d'âne", 100),
  danger: meta('warning', TONES.amber, 'Danger', 200, true),
  zone_school: meta('user', TONES.blue, 'Zone école', 300),
  zone_hospital: meta('warning', TONES.red, 'Hôpital', 200),
  zone_parking: meta('warning', GRAY, 'Parking', 100),
  poi_fuel: meta('fuelpump', TONES.green, 'Station essence', 500),
  poi_garage: meta('engine', TONES.blue, 'Garage', 500),
  radar_fixed: meta('camera', TONES.red, 'Radar fixe', 500),
  radar_mobile: meta('camera', TONES.orange, 'Radar mobile', 500, true),
  control_police: meta('driver', TONES.blue, 'Contrôle police', 1000, true),
  accident: meta('warning', TONES.red, 'Accident', 500, true),
  works: meta('warning', TONES.orange, 'Travaux', 300, true),
  pothole: meta('warning', GRAY, 'Nid de poule', 30),
});
