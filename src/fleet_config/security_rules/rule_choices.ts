/** What a rule can say. */
import type { TextKey, Translate } from '@/core/i18n';
import type { GlyphName } from '@/core/theme/icon';
import type { PickerOption } from '@/kit';

const ANYWHERE = 3;
const ENTERING = 4;

export const PLACES = [
  { value: 0, label: 'No Restriction' },
  { value: 1, label: 'Geozone' },
  { value: 2, label: 'WayPoint' },
] satisfies readonly PickerOption<number>[];

/** Of the field that holds the chosen zones or points. */
export const placesLabel = ({ geo_type }: { geo_type: number }) => (geo_type === 1 ? 'Geozones' : 'WayPoint');

interface Trigger {
  value: number;
  label: TextKey;
  glyph: GlyphName;
}

export const TRIGGERS: readonly Trigger[] = [
  { value: ENTERING, label: 'When enter the zone', glyph: 'vehgetin' },
  { value: 5, label: 'When leaving the zone', glyph: 'vehgetout' },
  { value: 1, label: 'Inside the zone', glyph: 'vehinside' },
  { value: 2, label: 'Outside the zone', glyph: 'vehoutside' },
  { value: ANYWHERE, label: 'Anywhere (no Geofence)', glyph: 'vehicle_up' },
];

export const TARGETS = [
  { value: 1, label: 'To all fleet' },
  { value: 2, label: 'To few groups' },
  { value: 3, label: 'To few vehicles' },
] satisfies readonly PickerOption<number>[];

export const ACTIONS = [
  { value: 0, label: 'Simple alert' },
  { value: 1, label: 'Alerting and Intelligent Immobilization' },
] satisfies readonly PickerOption<number>[];

/** From Sunday on. */
export const WEEKDAYS: readonly TextKey[] = [
  'Su¦Sunday',
  'Mo¦Monday',
  'Tu¦Tuesday',
  'We¦Wednesday',
  'Th¦Thursday',
  'Fr¦Friday',
  'Sa¦Saturday',
];

const SYSTEM_LIMIT = -1;
const ANY_MOVEMENT = 2;
const LIMITS = Array.from({ length: 20 }, (_, step) => 10 * (step + 1));

export const SPEEDS = [SYSTEM_LIMIT, ANY_MOVEMENT, ...LIMITS];

/** Also of a limit that is not offered, such as 55. */
export function speedLabel(speed: number, t: Translate) {
  if (speed === ANY_MOVEMENT) return t('Any Movement');
  return speed > 0 ? `${speed} km/h` : t('System default');
}

/** Whether it fires at the border of a zone: there is no speed to limit there. */
export const isAtBorder = ({ geo_direction }: { geo_direction: number }) => geo_direction >= ENTERING;
