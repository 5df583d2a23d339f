/*
 * Holds the accent colours of waypoints and security rules and the palette offered for zones.
 * Entries taken from TONES follow the theme's constants, the others are fixed here.
 */
import { TONES } from '@/core/theme/tones';

export const WAYPOINT_ACCENT = TONES.amber;
/**
 * Also the accent of the SecurityRules route.
 */
export const RULE_ACCENT = '#dc3545';

/** The colours that a zone can take, as the server stores them. */
export const GEOZONE_COLORS = [
  { value: TONES.red, label: 'Red' },
  { value: TONES.orange, label: 'Orange' },
  { value: TONES.amber, label: 'Amber' },
  { value: TONES.green, label: 'Green' },
  { value: '#10b981', label: 'Emerald' },
  { value: '#06b6d4', label: 'Cyan' },
  { value: TONES.blue, label: 'Blue' },
  { value: '#6366f1', label: 'Indigo' },
  { value: TONES.violet, label: 'Violet' },
  { value: '#ec4899', label: 'Pink' },
  { value: TONES.gray, label: 'Gray' },
  { value: '#000000', label: 'Black' },
] as const;
