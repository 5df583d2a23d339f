import type { TextKey } from '@/core/i18n';
import { readNumber } from '@/kit';

import type { ReportDefinition } from '../catalog/catalog';
import type { ReportField } from '../catalog/fields';
import type { ReportFormValues } from '../route_params';
import { sourceOf } from './sources';

/** A number option holds its text as it is typed. */
export type OptionValue = string | number | boolean;

/** Days as YYYY-MM-DD, times as HH:MM. */
export interface Period {
  date1: string;
  date2: string;
  time1: string;
  time2: string;
}

export interface FormValues extends Period {
  selection: readonly number[];
  selectAllByDefault: boolean;
  options: Readonly<Record<string, OptionValue | undefined>>;
}

/** The form as a run, a favourite and a schedule take it. */
export function buildParams(report: ReportDefinition, form: FormValues): ReportFormValues {
  const { date1, date2, time1, time2, selection } = form;
  const source = sourceOf(report);
  const options = report.extraFields.map((field) => [field.name, sentValue(field, form.options[field.name])] as const);
  return {
    ...(source && { date1, date2 }),
    ...(report.hasTimeRange && { time1: `${time1}:00`, time2: `${time2}:59` }),
    ...(source && selection.length > 0 && { [source.entry]: selection }),
    ...Object.fromEntries(options.filter(([, value]) => value !== undefined)),
  };
}

function sentValue(field: ReportField, value: OptionValue | undefined) {
  if (value === undefined || value === '') return undefined;
  if (field.type === 'checkbox') return value ? 1 : 0;
  // What is refused stays as it was typed: a favourite may hold it, and no report runs with it.
  return field.type === 'number' ? (readNumber(String(value), field).value ?? value) : value;
}

/** The first option that holds no number, or one out of its limits. */
export function refusedOption(report: ReportDefinition, { options }: FormValues) {
  for (const field of report.extraFields) {
    if (field.type !== 'number') continue;
    const error: TextKey | '' = readNumber(String(options[field.name] ?? ''), field).error;
    if (error) return { field, error };
  }
  return undefined;
}
