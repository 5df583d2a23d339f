/** From a schedule to what its form holds, and back. */
import type { TextKey, Translate } from '@/core/i18n';

import {
  readMailReport,
  repeatLabel,
  SCHEDULE_DEFAULTS,
  scheduleSource,
  type MailReport,
  type ReportType,
} from '../../api/mail_reports';
import { joinIdList, parseIdList } from '../../api/messaging';
import { getReportByClass } from '../../catalog/catalog';

export interface ScheduleDraft extends Pick<MailReport, 'name' | 'repeated' | 'format' | 'time' | 'lang'> {
  cls: string;
  lists: readonly number[];
  groups: readonly number[];
  active: boolean;
}

export function draftOf(listed?: MailReport): ScheduleDraft {
  return {
    name: listed?.name ?? '',
    cls: listed?.class ?? '',
    repeated: listed?.repeated ?? SCHEDULE_DEFAULTS.repeated,
    format: listed?.format || SCHEDULE_DEFAULTS.format,
    time: listed?.time || SCHEDULE_DEFAULTS.time,
    lang: listed?.lang || SCHEDULE_DEFAULTS.lang,
    lists: parseIdList(listed?.maillist),
    groups: parseIdList(listed?.group_list),
    active: !listed || listed.active === 1,
  };
}

/** A schedule that was made on a report's own screen has addresses where the others have mailing lists. */
export const typedAddresses = (listed?: MailReport) => (listed?.maillist.includes('@') ? listed.maillist : '');

/** Why it can't be saved yet. */
export function lackOf({ name, cls, lists }: ScheduleDraft, listed?: MailReport): TextKey | undefined {
  if (!name.trim()) return 'A name is required.';
  if (!cls) return 'Pick a report type.';
  if (lists.length || typedAddresses(listed)) return undefined;
  return 'Pick at least one mailing list, otherwise the report is sent to nobody.';
}

/** What the form does not show stays as it was listed, unless it belonged to another report. */
export function scheduleOf(
  draft: ScheduleDraft,
  types: readonly ReportType[],
  listed?: MailReport,
): Partial<MailReport> {
  const { name, cls, lists, groups, active, ...asChosen } = draft;
  return {
    ...listed,
    ...(cls !== listed?.class && ofReport(cls, types)),
    ...asChosen,
    name: name.trim(),
    class: cls,
    maillist: joinIdList(lists) || typedAddresses(listed),
    group_list: joinIdList(groups),
    active: Number(active),
  };
}

function ofReport(cls: string, types: readonly ReportType[]): Partial<MailReport> {
  return {
    datasource: scheduleSource(getReportByClass(cls)?.datasource),
    plugin: '',
    extrafields: types.find((type) => type.class === cls)?.extrafields ?? '',
    extraParams: readMailReport({}).extraParams,
  };
}

export function frequencyLabel(days: number, t: Translate) {
  const known = repeatLabel(days);
  return known ? t(known) : `${days} ${t('d')}`;
}
