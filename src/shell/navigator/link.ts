import { number, record, text } from '@/core/server/read';
import { table } from '@/core/text/table';
import { readDate } from '@/core/time/days';

type Reader = (value: unknown) => string | number | boolean | undefined;

const shaped = (shape: RegExp) => (value: unknown) => (shape.test(text(value)) ? text(value) : undefined);
const whole: Reader = (value) => number(shaped(/^-?\d{1,15}$/)(value), undefined);
const day: Reader = (value) => (readDate(text(value)) ? shaped(/^\d{4}-\d\d-\d\d$/)(value) : undefined);
const time = shaped(/^([01]\d|2[0-3]):[0-5]\d$/);
const word = shaped(/^[\w.-]{1,64}$/);
const truth: Reader = (value) => (typeof value === 'boolean' ? value : undefined);

/**
 * All that a link may say: which record, and which period. Whatever a screen would show or believe as it is given (a
 * name, a title, an amount, a right, a record, a second key of the same vehicle) doesn't belong here.
 */
const READERS = table<Reader>({
  vindex: whole,
  id: whole,
  accountId: whole,
  bankid: whole,
  customerId: whole,
  customerid: whole,
  feedbackId: whole,
  gid: whole,
  groupId: whole,
  guideid: whole,
  projectId: whole,
  subuserid: whole,
  tank_profile_id: whole,
  userid: whole,
  // Of a manual's entry, whose id alone doesn't tell it.
  level: shaped(/^(chapter|title|subtitle)$/),
  key: word,
  reportId: word,
  tripIndex: whole,
  alarmType: whole,
  fromNotif: truth,
  date: day,
  date1: day,
  date2: day,
  time1: time,
  time2: time,
});

/**
 * The parameters that a route gets when it is asked for from outside. Anybody can write an address, and any application
 * on a phone can feign the press on a notification.
 */
export function readLink(route: string, params: unknown): object {
  const given = record(params);
  // Here a model is the record that is asked for; other screens show it as they are told.
  if (route === 'IotModel') return { model: word(given.model) };
  if (route !== 'MainTabs') return readParams(given);
  return { screen: word(given.screen), params: readParams(record(given.params)) };
}

function readParams(given: Readonly<Record<string, unknown>>) {
  const read = Object.entries(READERS).map(([name, reader]) => [name, reader(given[name])] as const);
  return Object.fromEntries(read.filter(([, value]) => value !== undefined));
}
