import { TONES } from '@/core/theme/tones';

export const WAYPOINT_ACCENT = TONES.amber;
export const RULE_ACCENT = '#dc3545';

/** The colours that a zone can take, as the server stores them. */
export const GEOZONE_COLORS = [
  { value: TONES.red, name: 'Red' },
  { value: TONES.orange, name: 'Orange' },
  { value: TONES.amber, name: 'Amber' },
  { value: TONES.green, name: 'Green' },
  { value: '#10b981', name: 'Emerald' },
  { value: '#06b6d4', name: 'Cyan' },
  { value: TONES.blue, name: 'Blue' },
  { value: '#6366f1', name: 'Indigo' },
  { value: TONES.violet, name: 'Violet' },
  { value: '#ec4899', name: 'Pink' },
  { value: TONES.gray, name: 'Gray' },
  { value: '#000000', name: 'Black' },
] as const;
