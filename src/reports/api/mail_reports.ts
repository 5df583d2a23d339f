import { ask } from '@/core/server/ask';
import { askForm, postForm, splitList } from '@/core/server/form_calls';
import type { Fields } from '@/core/server/http';
import { flag, number, rows, text, type Row } from '@/core/server/read';
import { accepted } from '@/core/server/replies';
import { today } from '@/core/time/days';

import type { DataSource } from '../catalog/catalog';
import { switchText } from './messaging';

/** A report that the server mails on a schedule. A report's own screen writes such records too, in a form of its own. */
export interface MailReport {
  id: number;
  name: string;
  /** The report's `className`. */
  class: string;
  /** What the server calls that report. */
  descript: string;
  /** A hash sign and six digits, or empty. */
  color: string;
  /** Days from one sending to the next; a month is 30 here and 28 there. */
  repeated: number;
  /** "pdf", "csv", and "xls" here or "xlsx" there. */
  format: string;
  /** HH:MM:SS, as are the other times. */
  time: string;
  lang: string;
  /** An id list of mailing lists here, typed addresses there. */
  maillist: string;
  /** An id list of vehicle groups; empty for the whole fleet. */
  group_list: string;
  /** 1 or 0, as is `timeslot`. */
  active: number;
  speedagglo: number;
  timeslot: number;
  time1: string;
  time2: string;
  datasource: string;
  plugin: string;
  /** Names of the report's own options, joined by commas; `extraParams` has their values, by position. */
  extrafields: string;
  extraParams: readonly string[];
  last_date: string;
  last_time: string;
  /** The server no longer offers its report. */
  orphan: boolean;
}

export interface ReportType {
  class: string;
  name: string;
  extrafields: string;
  glyph: number;
}

/** The labels are texts for `t`. */
export const REPORT_REPEAT = [
  { value: 1, label: 'Daily' },
  { value: 7, label: 'Weekly' },
  { value: 30, label: 'Monthly' },
] as const;

export const REPORT_FORMATS = ['pdf', 'xls', 'csv'] as const;

/** Of a schedule that does not say otherwise. */
export const SCHEDULE_DEFAULTS = { repeated: 1, format: 'pdf', time: '04:00:00', lang: 'fr' };

/** A schedule knows no reports on the whole account ("P"): it runs them on the vehicles. */
export const scheduleSource = (source: DataSource = 'V') => (source === 'P' ? 'V' : source);

const FORM = 'MailReport';
const EXTRA_PARAMS = 10;

export function readMailReport(row: Row): MailReport {
  return {
    id: number(row.id),
    name: text(row.name),
    class: text(row.class),
    descript: text(row.descript),
    color: /^#[0-9a-f]{6}$/i.exec(text(row.color))?.[0] ?? '',
    repeated: number(row.repeated) || 1,
    format: text(row.format),
    time: text(row.time),
    lang: text(row.lang),
    maillist: text(row.maillist),
    group_list: text(row.group_list),
    active: Number(flag(row.active)),
    speedagglo: number(row.speedagglo) || 60,
    timeslot: Number(flag(row.timeslot)),
    time1: text(row.time1),
    time2: text(row.time2),
    datasource: text(row.datasource),
    plugin: text(row.plugin),
    extrafields: text(row.extrafields),
    extraParams: Array.from({ length: EXTRA_PARAMS }, (_, place) => text(row[`extraParam${place}`])),
    last_date: text(row.last_date),
    last_time: text(row.last_time),
    orphan: !text(row.descript),
  };
}

export const listMailReports = async () => rows(await askForm(FORM, { task: 'list' })).map(readMailReport);

export async function listReportTypes(): Promise<ReportType[]> {
  return rows(accepted(await ask({ sys: 'GetReportTypes' }))).map((row) => ({
    class: text(row.class),
    name: text(row.name),
    extrafields: text(row.extrafields),
    glyph: number(row.glyph),
  }));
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
