/** The six kinds of work that activity types and employees belong to. */
import { titleOf, type Called, type Translate } from '@/core/i18n';
import type { GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import type { PickerOption } from '@/kit';

import type { OrganizerActivityType } from '../api/activity_types';

export type OrganizerClassification = Called & { id: number; color: string; glyph: GlyphName };

/** Its activities name a vehicle of the customer. */
export const TECHNICAL = 2;

export const CLASSIFICATIONS: readonly OrganizerClassification[] = [
  { id: 1, label: 'Administrative', color: '#6366f1', glyph: 'cog' },
  { id: TECHNICAL, label: 'Technical', color: '#06b6d4', glyph: 'tools' },
  { id: 3, label: 'Commercial', color: TONES.amber, glyph: 'businessfinanceloanpaymentsalary' },
  { id: 4, label: 'Development', color: TONES.violet, glyph: 'profile' },
  { id: 5, label: 'Training', color: '#10b981', glyph: 'book' },
  { id: 6, label: 'Technico Commercial', color: '#ec4899', glyph: 'paperplane' },
];

const UNKNOWN: OrganizerClassification = { id: 0, name: '—', color: '#94a3b8', glyph: 'ticket' };

export const classOf = (id: number) => CLASSIFICATIONS.find((one) => one.id === id) ?? UNKNOWN;

/** The reasons that activities can have, each with its classification below it. */
export const typeOptions = (types: readonly OrganizerActivityType[], t: Translate): PickerOption<number>[] =>
  types.map(({ id, typename, category }) => {
    const kind = classOf(category);
    return { value: id, name: typename || `#${id}`, sub: titleOf(t, kind), color: kind.color };
  });
