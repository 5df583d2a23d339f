/*
 * Checks what was typed for a report sent by email, and builds the record that stores it. The
 * draft gives the name, recipients and rhythm, the report its class and data source, and the
 * form's values the period. draftFault has to be asked first, as newSchedule doesn't check the
 * draft.
 */
import type { TextKey } from '@/core/i18n';
import { text } from '@/core/server/read';

import { scheduleSource, type MailReport } from '../api/mail_reports';
import type { ReportDefinition } from '../catalog/catalog';
import { addressesIn } from '../messaging/frame/recipients';
import type { ReportFormValues } from '../route_params';

export interface ScheduleDraft {
  name: string;
  recipients: string;
  /** Days between two sendings. */
  repeated: number;
  format: string;
  /** HH:MM. */
  time: string;
}

/** What keeps it from being saved. */
export function draftFault({ name, recipients }: ScheduleDraft): TextKey | undefined {
  // A name of spaces alone counts as none.
  if (!name.trim()) return 'Please enter a name.';
  const addresses = addressesIn(recipients);
  const isValid = addresses.length > 0 && addresses.every((address) => /.@.+\../.test(address));
  return isValid ? undefined : 'Please enter a valid email.';
}

/**
 * The draft's 08:00 is sent as 08:00:00. `satisfies` checks the fields against MailReport but
 * keeps the narrower type, so callers know which ones are there.
 */
export function newSchedule(report: ReportDefinition, params: ReportFormValues, draft: ScheduleDraft) {
  // Serves both as the start of the period and as last_time.
  const time1 = text(params.time1, '00:00:00');
  return {
    class: report.className,
    name: draft.name.trim(),
    repeated: draft.repeated,
    format: draft.format,
    time: `${draft.time}:00`,
    maillist: draft.recipients.trim(),
    last_date: text(params.date1),
    last_time: time1,
    // The server reads ids of groups here. Those of the selected vehicles would name other vehicles.
    group_list: '',
    datasource: scheduleSource(report.datasource),
    active: 1,
    time1,
    time2: text(params.time2, '23:59:59'),
    plugin: '',
  } satisfies Partial<MailReport>;
}
