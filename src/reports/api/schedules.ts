/** The records of `mail_reports.ts` as the reports' own screens write them: with no field added or changed. */
import { askForm, sendForm } from '@/core/server/form_calls';
import type { Fields } from '@/core/server/http';
import { rows, text } from '@/core/server/read';

import { readMailReport, type MailReport } from './mail_reports';

export interface ScheduledReport extends MailReport {
  /** Every field of its row, also those that we don't know: an update replaces the whole record. */
  listed: Fields;
}

const FORM = 'MailReport';

export async function listScheduledReports(): Promise<ScheduledReport[]> {
  const reply = await askForm(FORM, { task: 'list', start: 0, limit: 500 });
  return rows(reply).map((row) => ({
    ...readMailReport(row),
    listed: Object.fromEntries(Object.entries(row).map(([name, value]) => [name, fieldText(value)])),
  }));
}

const fieldText = (value: unknown) => (Array.isArray(value) ? value.join(',') : text(value, undefined));

/** With an id it is an update. */
export async function saveScheduledReport(record: Fields): Promise<void> {
  const isListed = record.id && record.id !== '0';
  await sendForm(FORM, { task: isListed ? 'update' : 'new', ...record });
}

export { deleteMailReport as deleteScheduledReport } from './mail_reports';
