import type { Translate } from '@/core/i18n';
import { readNumber } from '@/kit/values/number_text';
import { compareNames } from '@/kit/values/order';

import { parseValueOptions, type CatalogSetting } from '../api/trackers/catalog';
import type { ProfileItem } from '../api/trackers/profiles';

export const GENERAL = 'general';

/** A line of a profile's page: the heading of a category, or one of its settings. */
export type Line = { category: string; count: number; item?: undefined } | { item: ProfileItem };

export function linesOf(items: readonly ProfileItem[]): Line[] {
  const byCategory = new Map<string, ProfileItem[]>();
  for (const item of items) {
    const category = item.category || GENERAL;
    byCategory.set(category, [...(byCategory.get(category) ?? []), item]);
  }
  return [...byCategory]
    .sort(([one], [other]) => compareNames(one, other))
    .flatMap(([category, members]): Line[] => [
      { category, count: members.length },
      ...members.sort((a, b) => a.sort_order - b.sort_order).map((item) => ({ item })),
    ]);
}

interface Draft {
  settingid: string;
  settingvalue: string;
  category: string;
}

/**
 * A new setting once its kind was chosen. It begins with the usual value; one that was typed stays, but not the usual
 * value of the kind that was chosen before.
 */
export function withKind<Fields extends Draft>(
  draft: Fields,
  before: CatalogSetting | undefined,
  kind: CatalogSetting,
) {
  const isUntouched = !draft.settingvalue || draft.settingvalue === before?.default_value;
  return {
    ...draft,
    settingid: kind.settingid,
    settingvalue: isUntouched ? kind.default_value : draft.settingvalue,
    category: kind.category || draft.category,
  };
}

/** What may be typed as the value, as "number (s) min 1 max 3600 — default 60". */
export function valueHint(kind: CatalogSetting | undefined, t: Translate) {
  if (!kind) return undefined;
  const { value_type, unit, min_value, max_value, default_value } = kind;
  // By itself "number" is that of a telephone.
  const type: string = value_type && `${value_type}¦a type of value`;
  return [
    t(type),
    unit && `(${unit})`,
    min_value !== null && `min ${min_value}`,
    max_value !== null && `max ${max_value}`,
    default_value && `— ${t('default')} ${default_value}`,
  ]
    .filter(Boolean)
    .join(' ');
}

/** Of a kind whose value is a number to be typed. Two equal ones are a catalogue that names none: only one number would do. */
export function limitsOf(kind: CatalogSetting | undefined) {
  if (kind?.value_type !== 'number' || choicesOf(kind).length) return undefined;
  const { min_value: min, max_value: max } = kind;
  return min !== null && max !== null && min >= max ? {} : { min: min ?? undefined, max: max ?? undefined };
}

const PLAIN = /^-?\d+(\.\d+)?$/;

/**
 * How a value goes to the trackers, which know no other numbers than plain ones, or why it can't: a text for `t`. What was
 * there before and the usual value are good as they are, whatever the catalogue says of them.
 */
export function readValue(typed: string, kind: CatalogSetting | undefined, before?: string) {
  const limits = limitsOf(kind);
  if (!limits || typed === before || typed === kind?.default_value) return { value: typed, error: '' as const };
  const { value = '', error } = readNumber(typed, limits);
  // A code such as "0042" is not 42.
  return { value: PLAIN.test(typed.trim()) ? typed.trim() : String(value), error };
}

export const choicesOf = (kind: CatalogSetting | undefined) =>
  parseValueOptions(kind?.value_options ?? '').map((value) => ({ value, name: value }));
