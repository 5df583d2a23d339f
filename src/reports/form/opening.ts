import { splitList } from '@/core/server/form_calls';
import { flag, number, text, type Row } from '@/core/server/read';
import { addDays, formatDate, readDate } from '@/core/time/days';
import { fleetNow } from '@/core/time/fleet_clock';

import type { ReportDefinition } from '../catalog/catalog';
import type { ReportField } from '../catalog/fields';
import { getReportFavorites, type ReportFavorite } from '../kept/favorites';
import { belongsTo, type Owner } from '../kept/owner';
import { getReportPrefs, readIds, updateReportPrefs, type ReportPrefs } from '../kept/prefs';
import type { FormValues, OptionValue, Period } from './form_values';
import { sourceOf } from './sources';

export interface Opening {
  /** Made anew when the fleet's day becomes known. */
  makeForm: () => FormValues;
  /** Of the favourite that it comes from, else "". */
  name: string;
}

/** What a form begins with: a favourite's values, which then are the last used ones, or else those. Never fails. */
export async function openForm(
  report: ReportDefinition,
  favoriteId: string | undefined,
  user: Owner,
): Promise<Opening> {
  if (!favoriteId) {
    const prefs = await getReportPrefs(user);
    return { makeForm: () => withPrefs(report, prefs), name: '' };
  }
  const favorite = (await getReportFavorites()).find(({ id }) => id === favoriteId);
  const makeForm = () => (favorite ? withFavorite(report, favorite, user) : blankForm(report));
  rememberForm(report, makeForm(), user);
  return { makeForm, name: favorite?.name ?? '' };
}

/**
 * Keeps what was changed for the next report: of the period all, since half of it would make another one on another day.
 * Options are each report's own and are not kept, but for the zones.
 */
export function rememberForm(
  report: ReportDefinition,
  form: FormValues,
  user: Owner,
  changed: Partial<FormValues> = form,
) {
  const { selection, options, ...common } = changed;
  const { date1, date2, time1, time2, selectAllByDefault } = { ...form, ...common };
  const source = sourceOf(report);
  const zones = zonesOf(report);
  const sel = {
    ...(source && selection && { [source.letter]: selection }),
    ...(zones && options && { [zones.key]: readIds(splitList(text(options[zones.name]))) }),
  };
  const prefs = {
    ...(Object.keys(common).length > 0 && { date1, date2, time1, time2, selectAllByDefault }),
    ...(Object.keys(sel).length > 0 && { sel }),
  };
  if (Object.keys(prefs).length) void updateReportPrefs(prefs, user);
}

/** The option that narrows a report to some zones. Each keeps its own: another one may offer others, or need two. */
function zonesOf({ id, extraFields }: ReportDefinition) {
  const field = extraFields.find((each) => each.type === 'multiselect' && each.source.startsWith('geozones'));
  return field && { name: field.name, key: `zones ${id}` as const };
}

function blankForm({ extraFields }: ReportDefinition): FormValues {
  const now = fleetNow();
  return {
    date1: formatDate(addDays(now, -1)),
    date2: formatDate(now),
    time1: '00:00',
    time2: '23:59',
    selection: [],
    selectAllByDefault: true,
    options: Object.fromEntries(extraFields.map(({ name, defaultValue }) => [name, defaultValue])),
  };
}

function withPrefs(report: ReportDefinition, prefs: ReportPrefs): FormValues {
  const blank = blankForm(report);
  const source = sourceOf(report);
  const zones = zonesOf(report);
  // Devices may still hold halves of periods.
  const isWhole = Boolean(prefs.date1 && prefs.date2);
  return {
    ...blank,
    ...readPeriod(isWhole ? { ...prefs } : {}, blank),
    selection: (source && prefs.sel?.[source.letter]) ?? [],
    selectAllByDefault: prefs.selectAllByDefault ?? blank.selectAllByDefault,
    options: { ...blank.options, ...(zones && { [zones.name]: prefs.sel?.[zones.key]?.join(',') }) },
  };
}

function withFavorite(report: ReportDefinition, favorite: ReportFavorite, user: Owner): FormValues {
  const blank = blankForm(report);
  const { params } = favorite;
  const isOwn = belongsTo(favorite, user);
  const selected = params[sourceOf(report)?.entry ?? 'vs'] ?? params.vindex ?? params.dindex ?? params.tid;
  const options = report.extraFields
    .filter((field) => isOwn || !holdsAccountIds(field))
    .map((field) => [field.name, readOption(field, params[field.name]) ?? field.defaultValue] as const);
  return {
    ...blank,
    ...readPeriod(params, blank),
    selection: isOwn ? readIds(Array.isArray(selected) ? selected : text(selected).split(',')) : [],
    options: Object.fromEntries(options),
  };
}

/** Zones and rules are an account's own, as its vehicles are; the alarm types are the same for all. */
const holdsAccountIds = (field: ReportField) => field.type === 'multiselect' && field.source !== 'alarms';

function readOption(field: ReportField, stored: unknown): OptionValue | undefined {
  const written = Array.isArray(stored) ? stored.join(',') : text(stored, undefined);
  if (written === undefined) return undefined;
  if (field.type === 'checkbox') return flag(stored) || number(stored) !== 0;
  if (field.type === 'combo') return field.options.find(({ value }) => String(value) === written)?.value ?? written;
  return written;
}

function readPeriod(stored: Row, otherwise: Period): Period {
  return {
    date1: readDay(stored.date1) ?? otherwise.date1,
    date2: readDay(stored.date2) ?? otherwise.date2,
    time1: readTime(stored.time1) ?? otherwise.time1,
    time2: readTime(stored.time2) ?? otherwise.time2,
  };
}

function readDay(stored: unknown) {
  const [year, month = '1', day = '1'] = text(stored).split('-');
  const date = readDate(`${year}-${month}-${day}`);
  return date && formatDate(date);
}

const readTime = (stored: unknown) => /^([01]\d|2[0-3]):[0-5]\d/.exec(text(stored))?.[0];
