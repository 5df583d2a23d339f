/** Mailing lists, and the reports that are mailed on a schedule. No mail leaves the demonstration. */
import { getReportByClass } from '../../../src/reports/catalog/catalog';
import { merge, type Context } from '../../context';
import { REPORTS } from '../../reports/definitions';
import { sayIn } from '../../reports/request';
import { OWNER } from '../../world/accounts';
import { dayText } from '../../world/clock';
import { DAY } from '../../world/days';
import { perAccount } from '../../world/kept';
import { idList, recordAnswers, switched } from './records';

/**
 * Named here because the schedules below refer to the lists by these ids.
 */
export const LISTS = { management: 11, dispatch: 12, workshop: 13 };

/**
 * Only the owner's account starts with lists; any other begins empty. The addresses are joined by
 * commas in some lists and by line breaks in another, so a reader of `to` must cope with both.
 */
const listsOf = perAccount(({ account }) => {
  if (account.id !== OWNER) return [];
  const at = (separator: string, ...names: string[]) => names.map((name) => `${name}@fleet.example`).join(separator);
  return [
    { id: LISTS.management, name: 'Management', to: at(', ', 'a.mbarga', 'c.fotso'), bcc: at(', ', 'accounts') },
    { id: LISTS.dispatch, name: 'Dispatch', to: at('\n', 'dispatch', 'night.desk', 'p.njoya'), bcc: '' },
    { id: LISTS.workshop, name: 'Workshop', to: at(', ', 'workshop'), bcc: '' },
  ];
});

/** A schedule from the fields of either writer. Its options come under their names, or as they were listed. */
function readSchedule(given: Record<string, string | undefined>) {
  const { extrafields = '' } = given;
  // Blank names are dropped before positions are counted, so "mode,,stperiod" puts stperiod in
  // second place and not in third.
  const options = extrafields.split(',').filter((name) => name.trim());
  const extraParams = Array.from({ length: 10 }, (_, place): [string, string] => {
    const key = `extraParam${place}`;
    // The value under the option's own name comes first, then the one under extraParamN, then an
    // empty text. With "mode,stperiod", mode 1 and stperiod 10, extraParam0 is "1", extraParam1 is
    // "10" and the other eight are empty.
    return [key, given[options[place]?.trim() ?? key] ?? given[key] ?? ''];
  });
  // Where || is used, an empty text or a number that is 0 or unreadable also falls back to the
  // default: repeated "0" becomes 1. Neither id nor name is read here; the schedules made below
  // add them themselves.
  return {
    class: given.class ?? '',
    repeated: Number(given.repeated) || 1,
    format: given.format || 'pdf',
    time: given.time || '04:00:00',
    lang: given.lang || 'fr',
    maillist: given.maillist ?? '',
    group_list: given.group_list ?? '',
    active: switched(given.active),
    speedagglo: Number(given.speedagglo) || 60,
    timeslot: switched(given.timeslot),
    time1: given.time1 || '00:00:00',
    time2: given.time2 || '23:59:59',
    datasource: given.datasource || 'V',
    plugin: given.plugin ?? '',
    last_date: given.last_date ?? '',
    last_time: given.last_time ?? '',
    extrafields,
    ...Object.fromEntries(extraParams),
  };
}

const schedulesOf = perAccount(({ account, groups, world }) => {
  if (account.id !== OWNER) return [];
  const schedule = (id: number, name: string, given: Record<string, string>) => {
    // Makes each schedule look as if it had last run on the day before the world began, at its own
    // time.
    const sent = { last_date: dayText(world.began - DAY), last_time: given.time };
    // What is given comes last and wins, which is how "Idling, rainy season" is switched off by
    // its active "0".
    return { id, name, ...readSchedule({ active: 'on', ...sent, ...given }) };
  };
  return [
    schedule(21, 'Trips of the day', {
      class: 'StartStopDaily',
      time: '06:00:00',
      maillist: idList([LISTS.management, LISTS.dispatch]),
      extrafields: 'mode,stperiod',
      mode: '1',
      stperiod: '10',
    }),
    schedule(22, 'Speeding, taxis and vans', {
      class: 'SpeedViolationSummary',
      repeated: '7',
      format: 'xls',
      time: '07:00:00',
      lang: 'en',
      maillist: idList([LISTS.management]),
      group_list: idList(groups.slice(0, 2).map(({ id }) => id)),
    }),
    // As a report's own screen writes it.
    schedule(23, 'Fuel for the accountant', {
      class: 'FuelSummary',
      repeated: '28',
      format: 'xlsx',
      time: '08:30:00',
      maillist: 'accounts@fleet.example, audit@kamdem.example',
    }),
    schedule(24, 'Idling, rainy season', {
      class: 'IdlingSummary',
      repeated: '30',
      format: 'csv',
      time: '05:00:00',
      maillist: idList([LISTS.dispatch]),
      active: '0',
    }),
    // Of a report that is no longer offered.
    schedule(25, 'Tachograph hours', {
      class: 'TachographHours',
      repeated: '7',
      time: '04:00:00',
      maillist: idList([LISTS.management]),
    }),
  ];
});

/** Nothing for a report that is not offered. */
function describe(className: string, language: string) {
  // The class of a stored schedule may be unknown to the catalogue, like TachographHours. It then
  // gets an empty description and no colour, and the schedule is still listed.
  const report = getReportByClass(className);
  if (!report) return { descript: '' };
  return {
    descript: sayIn(language)(report.labelKey, REPORTS[className]?.french ?? report.labelKey),
    color: report.color,
  };
}

/**
 * Addresses are sent only when the full lists are asked for; otherwise id and name are enough to
 * choose from.
 */
const listed = ({ fleet, params }: Context) => ({
  maillist: listsOf(fleet).map((list) => (params.full === '1' ? { ...list } : { id: list.id, name: list.name })),
});

/**
 * The two lists have answers of their own, while recordAnswers covers the changes to single
 * records. The function that reads a request returns either the fields to store or a code such as
 * "_NO_RECIPIENT_" for what is missing.
 */
export const mailAnswers = merge(
  {
    'frm/MailList/list': listed,
    'frm/MailReport/list': ({ fleet, params, session }) => {
      // Descriptions are added when listing and not stored, so they follow the language of the
      // session that asks.
      const all = schedulesOf(fleet).map((schedule) => ({
        ...schedule,
        ...describe(schedule.class, session.language),
      }));
      const start = Number(params.start) || 0;
      // Without a limit, or with 0, all from `start` on are returned. Of the five schedules, start
      // 2 and limit 2 give 23 and 24, and the total stays 5 so that the client knows there are
      // more.
      return { rows: all.slice(start, start + (Number(params.limit) || all.length)), total: all.length };
    },
  },
  recordAnswers(
    'frm/MailList',
    ({ fleet }) => listsOf(fleet),
    ({ params: { to = '', bcc = '' } }) => (`${to}${bcc}`.includes('@') ? { to, bcc } : '_NO_RECIPIENT_'),
    (context, list) => {
      const lists = listsOf(context.fleet);
      // A list that a schedule still mails to is kept, and the answer shows it still there. At the
      // start 11 and 12 are in use and 13 can go. Whole parts are compared, so 1 does not match
      // 11, and a schedule that holds plain addresses keeps no list.
      const isUsed = schedulesOf(context.fleet).some(({ maillist }) => maillist.split(',').includes(String(list.id)));
      if (!isUsed) lists.splice(lists.indexOf(list), 1);
      return listed(context);
    },
  ),
  recordAnswers(
    'frm/MailReport',
    ({ fleet }) => schedulesOf(fleet),
    ({ params }) => (params.class && params.maillist ? readSchedule(params) : '_MISSING_FIELD_'),
  ),
);
