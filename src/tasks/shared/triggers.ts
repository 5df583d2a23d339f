import type { TextKey } from '@/core/i18n';
import type { GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

import { TRIGGER } from '../api/tasks';

interface TriggerOption {
  /** Of `TRIGGER`. */
  value: number;
  label: TextKey;
  glyph: GlyphName;
  color: string;
  hint: TextKey;
}

/** What a task can fall due by, as the user chooses it. */
export const TRIGGERS: readonly TriggerOption[] = [
  {
    value: TRIGGER.DATE,
    label: 'Date',
    glyph: 'calendar',
    color: TONES.blue,
    hint: 'Trigger on a due date (e.g. annual inspection).',
  },
  {
    value: TRIGGER.ODOMETER,
    label: 'Odometer',
    glyph: 'meter',
    color: TONES.darkGreen,
    hint: 'Trigger at a mileage threshold (e.g. oil change at 50,000 km).',
  },
  {
    value: TRIGGER.ENGINE_HOURS,
    label: 'Engine hours',
    glyph: 'clock',
    color: TONES.amber,
    hint: 'Trigger at an engine-hours threshold (e.g. 2,000 h).',
  },
];
