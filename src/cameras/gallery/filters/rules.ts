import { isRecord, number, text } from '@/core/server/read';
import { TONES } from '@/core/theme/tones';
import { formatDate, startOf } from '@/core/time/days';
import { presetDays, presetOptions, type Days } from '@/core/time/periods';

import type { CameraFileEntry } from '../entries';

/** Instants in milliseconds, both included. */
export interface DateFilter {
  from: number;
  to: number;
  /** English, translated when it is shown; or dates. */
  label: string;
  /** A preset's, or "custom". */
  key: string;
}

/** An empty list keeps every file. */
export interface Filters {
  date: DateFilter | null;
  category: readonly string[];
  severity: readonly string[];
}

export const PRESETS = presetOptions('today', 'yesterday', 'last7', 'last30', 'thismonth', 'lastmonth');

const spanOf = ({ firstDay, lastDay }: Days) => ({
  from: startOf(firstDay).getTime(),
  to: startOf(lastDay, '23:59:59.999').getTime(),
});

export function computePreset(key: string, now: Date): DateFilter | null {
  const preset = PRESETS.find(({ value }) => value === key);
  return preset ? { ...spanOf(presetDays(preset.value, now)), label: preset.label, key } : null;
}

export function customRange(first: Date, last: Date): DateFilter {
  const days = { firstDay: formatDate(first), lastDay: formatDate(last) };
  const label = [days.firstDay, days.lastDay].map((day) => day.split('-').reverse().join('/')).join(' → ');
  return { ...spanOf(days), label, key: 'custom' };
}

export function readDateFilter(stored: unknown): DateFilter | undefined {
  if (!isRecord(stored)) return undefined;
  const [from, to] = [number(stored.from, undefined), number(stored.to, undefined)];
  if (from === undefined || to === undefined) return undefined;
  return { from, to, label: text(stored.label), key: text(stored.key) || 'custom' };
}

/** A preset moves on with the days; a custom range keeps its own. */
export const asOf = (filter: DateFilter | null, now: Date) =>
  filter && filter.key !== 'custom' ? computePreset(filter.key, now) : filter;

/** A file that was fetched tells of no event, and its user looks for it: only what is known to be another kind is hidden. */
export function visibleEntries(entries: readonly CameraFileEntry[], { date, category, severity }: Filters) {
  const passes = (keys: readonly string[], key?: string) => !keys.length || key === undefined || keys.includes(key);
  return entries.filter(
    ({ time, event }) =>
      (!date || (time !== undefined && time >= date.from && time <= date.to)) &&
      passes(category, event?.category) &&
      passes(severity, event?.severity),
  );
}

export type EventTrait = 'category' | 'severity';

export interface EventOption {
  key: string;
  label: string;
  color: string;
  count: number;
}

/** The gravest first. */
const SEVERITY_COLORS = new Map<string, string>([
  ['critical', TONES.darkRed],
  ['warning', TONES.amber],
  ['info', TONES.blue],
  ['normal', TONES.green],
]);

/** What the files can be narrowed by: the severities by their gravity, the categories by how many files have them. */
export function eventOptions(entries: readonly CameraFileEntry[], trait: EventTrait): EventOption[] {
  const found = new Map<string, EventOption>();
  for (const { event } of entries) {
    const key = event?.[trait];
    if (!key) continue;
    const color = (trait === 'severity' ? SEVERITY_COLORS.get(key) : event.color) ?? TONES.gray;
    const option = found.get(key) ?? { key, label: event[`${trait}_label`] ?? key, color, count: 0 };
    option.count += 1;
    found.set(key, option);
  }
  if (trait === 'category') return [...found.values()].sort((one, other) => other.count - one.count);
  const order = new Set([...SEVERITY_COLORS.keys(), ...found.keys()]);
  return [...order].flatMap((key) => found.get(key) ?? []);
}

/** What the files are narrowed to, by the names that the sheet gives; a kind that no file is of has only its key. */
export function chosenEvents(entries: readonly CameraFileEntry[], filters: Filters) {
  const nameOf = (trait: EventTrait) => {
    const options = eventOptions(entries, trait);
    return (chosen: string) => options.find(({ key }) => key === chosen)?.label ?? chosen;
  };
  return [...filters.severity.map(nameOf('severity')), ...filters.category.map(nameOf('category'))].join(', ');
}
