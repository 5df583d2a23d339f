import { TONES } from '@/core/theme/tones';

export const WAYPOINT_ACCENT = TONES.amber;
export const RULE_ACCENT = '#dc3545';

/** The colours that a zone can take, as the server stores them. */
export const GEOZONE_COLORS = [
  TONES.red,
  TONES.orange,
  TONES.amber,
  TONES.green,
  '#10b981',
  '#06b6d4',
  TONES.blue,
  '#6366f1',
  TONES.violet,
  '#ec4899',
  TONES.gray,
  '#000000',
] as const;

/** A zone's kinds; labels are texts for `t`. */
export const GEOZONE_TYPES = [
  { value: 1, label: 'Zone' },
  { value: 2, label: 'Parking' },
  { value: 3, label: 'Garage' },
  { value: 4, label: 'Urban road' },
  { value: 5, label: 'Interurban road' },
] as const;
