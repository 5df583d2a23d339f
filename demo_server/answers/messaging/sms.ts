/** Alert rules, tracking by SMS, and the account's allowance. No SMS leaves the demonstration. */
import { partsOf } from '../../../src/messaging/shared/sms_parts';
import { merge, refused } from '../../context';
import { isOfDriverCamera } from '../../reports/facts';
import { OWNER } from '../../world/accounts';
import { alarmName, ALARMS } from '../../world/alarm_table';
import { perAccount } from '../../world/kept';
import { LISTS } from './mail';
import { DONE, idList, managing, recordAnswers, switched } from './records';

/**
 * Allows an optional "+" or "00" and then 9 to 15 digits, nothing else. Spaces fail here, so
 * SendSMS strips them before testing, while tracking numbers must arrive without them.
 */
const PHONE = /^(\+|00)?\d{9,15}$/;
const NUMBERS = ['n1', 'n2', 'n3', 'n4', 'n5'];

/**
 * Used for both seeded rules and form input. Names and ids fall into `given` and are dropped,
 * absent texts become '' and an absent `active` becomes 0, so an update that omits a field clears
 * it instead of keeping the old value.
 */
function readRule({ list = '', medialist = '', vlist = '', maillist = '', ...given }: Record<string, string>) {
  const { sms1 = '', sms2 = '', sms3 = '', active } = given;
  return { list, medialist, sms1, sms2, sms3, vlist, maillist, active: switched(active) };
}

/**
 * recordAnswers pushes to and splices the array returned here, so an edit lasts only as long as
 * rulesOf hands back that same array.
 */
const rulesOf = perAccount(({ account, vehicles, groups }) => {
  if (account.id !== OWNER) return [];
  const rule = (id: number, name: string, given: Record<string, string>) => ({ id, name, ...readRule(given) });
  const among = (some: typeof vehicles) => idList(some.map(({ vindex }) => vindex));
  // idList ends each id with a comma, so [307, 300] is stored as "307,300,". The battery rule
  // gives no `active` and therefore starts switched off.
  return [
    rule(31, 'Emergencies', {
      list: idList([307, 300]),
      sms1: '237690000100',
      sms2: '237677412058',
      vlist: among(vehicles),
      maillist: idList([LISTS.management, LISTS.dispatch]),
      active: 'on',
    }),
    rule(32, 'Driver attention', {
      list: idList([704, 705, 707, 719, 720, 721]),
      medialist: idList([704, 707]),
      vlist: among(vehicles.filter(({ cameras }) => cameras)),
      maillist: idList([LISTS.dispatch]),
      active: 'on',
    }),
    rule(33, 'Truck batteries', {
      list: idList([200]),
      sms1: '237699305471',
      vlist: among(vehicles.filter(({ group }) => group === groups[2]?.id)),
    }),
  ];
});

const trackingOf = perAccount(({ account }) =>
  account.id === OWNER
    ? { numbers: ['237690000100', '237677412058'], hasPassword: true }
    : { numbers: [] as string[], hasPassword: false },
);

/** The partner's first client has used all of it up; accounts without vehicles have none. */
const allowanceOf = perAccount(({ account }) => {
  if (!account.vehicles) return undefined;
  // With 50 of 50 used, even a one-part message gives 51 > 50 and is refused.
  if (account.user === 'client1') return { cur: 50, max: 50 };
  return account.id === OWNER ? { cur: 137, max: 500 } : { cur: 4, max: 50 };
});

export const smsAnswers = merge(
  recordAnswers(
    'frm/SMSAlert',
    ({ fleet }) => rulesOf(fleet),
    ({ params }) => (params.list ? readRule(params) : '_MISSING_FIELD_'),
  ),
  {
    'frm/SMSAlert/list': ({ fleet }) => ({ rows: rulesOf(fleet).map((rule) => ({ ...rule })) }),
    'frm/SMSAlert/alarms': ({ session }) => ({
      rows: ALARMS.map(([code]) => ({
        code,
        name: alarmName(code, session.language),
        dms: Number(isOfDriverCamera(code)),
      })),
    }),

    'frm/SMSTracking/get': ({ fleet, account }) => {
      const { numbers, hasPassword } = trackingOf(fleet);
      // Pads to five fields by position: two stored numbers fill n1 and n2, and n3 to n5 become
      // ''.
      const fields = Object.fromEntries(NUMBERS.map((field, place) => [field, numbers[place] ?? '']));
      return { rows: [{ id: account.id, ...fields, has_password: hasPassword }] };
    },
    'frm/SMSTracking/update': managing(({ fleet, params }) => {
      const numbers = NUMBERS.map((field) => params[field] ?? '');
      // Empty slots are accepted. The check comes before any assignment, so one bad number leaves
      // the stored tracking unchanged.
      if (numbers.some((number) => number && !PHONE.test(number))) return refused('Invalid phone number');
      const tracking = trackingOf(fleet);
      tracking.numbers = numbers;
      // Only the fact that a password was given is kept. Once true it stays true, even when a
      // later update sends none.
      tracking.hasPassword ||= Boolean(params.xpassw);
      return DONE;
    }),

    'frm/SendSMS/account': ({ fleet }) => {
      const allowance = allowanceOf(fleet);
      return { rows: allowance ? [{ ...allowance }] : [] };
    },
    'frm/SendSMS': managing(({ fleet, params: { to = '', vindex, msg }, vehicle }) => {
      const allowance = allowanceOf(fleet);
      if (!allowance) return refused('_NO_ACCOUNT_');
      if (!msg) return refused('_MISSING_FIELD_');
      // A missing or non-numeric `vindex` becomes NaN, which is not above 0, so the message then
      // needs a valid number in `to`.
      const toDriver = Number(vindex) > 0;
      if (toDriver && !fleet.drivers.has(vehicle('vindex')?.driver ?? 0)) return refused('This vehicle has no driver');
      if (!toDriver && !PHONE.test(to.replaceAll(' ', ''))) return refused('Invalid phone number');
      const parts = partsOf(msg);
      // `cur` counts parts already used, not messages. A three-part text takes 137 to 140 of 500;
      // one that would pass `max` is refused whole, with nothing deducted.
      if (allowance.cur + parts > allowance.max) return refused('_NO_CREDIT_');
      allowance.cur += parts;
      return DONE;
    }),
  },
);
