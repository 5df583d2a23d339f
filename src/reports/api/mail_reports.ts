import { ask } from '@/core/server/ask';
import { askForm, postForm, splitList } from '@/core/server/form_calls';
import type { Fields } from '@/core/server/http';
import { fields, flag, number, rows, text, type Row } from '@/core/server/read';
import { accepted } from '@/core/server/replies';
import { today } from '@/core/time/days';

import type { DataSource } from '../catalog/catalog';
import { switchText } from './messaging';

const EXTRA_PARAMS = 10;

/** 1 or 0. */
const readSwitch = (value: unknown) => Number(flag(value));

/** A report that the server mails on a schedule. A report's own screen writes such records too, in a form of its own. */
export type MailReport = ReturnType<typeof readMailReport>;
export const readMailReport = (row: Row) => ({
  ...readListed(row),
  /** The values of the options that `extrafields` names, by position. */
  extraParams: readExtraParams(row),
  /** The server no longer offers its report. */
  orphan: !text(row.descript),
});

const readExtraParams = (row: Row): readonly string[] =>
  Array.from({ length: EXTRA_PARAMS }, (_, place) => text(row[`extraParam${place}`]));

const readListed = fields({
  id: number,
  name: text,
  /** The report's `className`. */
  class: text,
  /** What the server calls that report. */
  descript: text,
  /** A hash sign and six digits, or empty. */
  color: (value) => /^#[0-9a-f]{6}$/i.exec(text(value))?.[0] ?? '',
  /** Days from one sending to the next; a month is 30 here and 28 there. */
  repeated: (value) => number(value) || 1,
  /** "pdf", "csv", and "xls" here or "xlsx" there. */
  format: text,
  /** HH:MM:SS, as are the other times. */
  time: text,
  lang: text,
  /** An id list of mailing lists here, typed addresses there. */
  maillist: text,
  /** An id list of vehicle groups; empty for the whole fleet. */
  group_list: text,
  /** 1 or 0, as is `timeslot`. */
  active: readSwitch,
  speedagglo: (value) => number(value) || 60,
  timeslot: readSwitch,
  time1: text,
  time2: text,
  datasource: text,
  plugin: text,
  /** Names of the report's own options, joined by commas. */
  extrafields: text,
  last_date: text,
  last_time: text,
});

export type ReportType = ReturnType<typeof readReportType>;
const readReportType = fields({ class: text, name: text, extrafields: text, glyph: number });

export const REPORT_REPEAT = [
  { value: 1, label: 'Daily' },
  { value: 7, label: 'Weekly' },
  { value: 30, label: 'Monthly' },
] as const;

/** Undefined for another number of days. A report's own screen makes months of 28 days. */
export const repeatLabel = (days: number) =>
  REPORT_REPEAT.find(({ value }) => value === (days === 28 ? 30 : days))?.label;

export const REPORT_FORMATS = ['pdf', 'xls', 'csv'] as const;

/** Of a schedule that does not say otherwise. */
export const SCHEDULE_DEFAULTS = { repeated: 1, format: 'pdf', time: '04:00:00', lang: 'fr' };

/** A schedule knows no reports on the whole account ("P"): it runs them on the vehicles. */
export const scheduleSource = (source: DataSource = 'V') => (source === 'P' ? 'V' : source);

const FORM = 'MailReport';

export const listMailReports = async () => rows(await askForm(FORM, { task: 'list' })).map(readMailReport);

export async function listReportTypes(): Promise<ReportType[]> {
  return rows(accepted(await ask({ sys: 'GetReportTypes' }))).map(readReportType);
}

export const createMailReport = (report: Partial<MailReport>) => postForm(FORM, { task: 'new', ...payload(report) });

/** The server replaces the whole record: give it a listed one with the changes laid over it. */
export const updateMailReport = (report: Partial<MailReport> & { id: number }) =>
  postForm(FORM, { task: 'update', id: report.id, ...payload(report) });

export async function deleteMailReport(id: number): Promise<void> {
  await askForm(FORM, { task: 'delete', id });
}

function payload(report: Partial<MailReport>): Fields {
  const time = report.time || SCHEDULE_DEFAULTS.time;
  const extras = splitList(report.extrafields).map((name, place) => [name, report.extraParams?.[place] ?? '']);
  return {
    class: report.class,
    name: report.name,
    repeated: report.repeated ?? SCHEDULE_DEFAULTS.repeated,
    format: report.format || SCHEDULE_DEFAULTS.format,
    time,
    maillist: report.maillist ?? '',
    last_date: today(),
    last_time: time,
    group_list: report.group_list ?? '',
    lang: report.lang || SCHEDULE_DEFAULTS.lang,
    datasource: report.datasource || 'V',
    active: switchText(report.active),
    speedagglo: report.speedagglo ?? 60,
    timeslot: switchText(report.timeslot),
    time1: report.time1 || '00:00:00',
    time2: report.time2 || '23:59:59',
    plugin: report.plugin ?? '',
    extrafields: report.extrafields ?? '',
    ...Object.fromEntries(extras),
  };
}
