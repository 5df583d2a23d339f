/*
 * Runs the calls for mailing lists, mail schedules, alert rules, broadcasts and SMS against a demo
 * server, and checks both what they send and what they make of odd replies. Each test starts
 * signed in. Some plant a reply with `server.reply`, which takes the place of the demo server's
 * own answer to matching requests; the others rely on records that server holds, such as list 13.
 */
import { Refused } from '@/core/server/replies';
import { RequestFailed } from '@/core/server/wire';
import { useDemoServer } from '@/core/testing';
import { today } from '@/core/time/days';

import { createMailReport, deleteMailReport, listMailReports, updateMailReport } from './mail_reports';
import { createMailingList, deleteMailingList, listMailingLists, updateMailingList } from './mailing_lists';
import { joinIdList, parseIdList } from './messaging';
import { deletePopMessage, listPopMessages, markPopMessageRead } from './pop_messages';
import { getSmsQuota, getSmsTracking, saveSmsTracking, sendDirectSms } from './sms';
import { createSmsAlert, deleteSmsAlert, listSmsAlerts, updateSmsAlert } from './sms_alerts';

const server = useDemoServer();
beforeEach(() => server.signIn());
afterEach(() => jest.useRealTimers());

const LIST = { id: 13, name: 'Night', to: 'night@fleet.example', bcc: '' };
const RULE = {
  id: 31,
  name: 'SOS',
  list: '307,',
  medialist: '',
  sms1: '237600000001',
  sms2: '',
  sms3: '',
  vlist: '',
  maillist: '',
  active: 1,
};
const SMS = { to: '237600000001', msg: 'Call the office' };

const lastSent = () => server.requests.at(-1)!;
/**
 * Matches the delete call only, so the list read that `deleteMailingList` makes first still gets
 * the demo server's own answer.
 */
const deletion = ({ params }: { params: Record<string, string> }) => params.task === 'delete';

test('id lists end in a comma, and only ids are read from them', () => {
  expect([[], [7], ['12', '34']].map(joinIdList)).toEqual(['', '7,', '12,34,']);
  expect(['', '3,5,', '0, word,-2, 7'].map(parseIdList)).toEqual([[], [3, 5], [7]]);
});

test('a new schedule gets the defaults, and its options by position', async () => {
  // The blank name is dropped before positions are counted: `a` takes '5', and `b`, at place 1,
  // has no value and is sent empty. `extrafields` itself goes out as given.
  await createMailReport({ class: 'Summary', name: 'Day', maillist: '11,', extrafields: 'a, ,b', extraParams: ['5'] });
  expect(lastSent().body).toContain(
    `task=new&class=Summary&name=Day&repeated=1&format=pdf&time=04%3A00%3A00&maillist=11%2C&last_date=${today()}` +
      '&last_time=04%3A00%3A00&group_list=&lang=fr&datasource=V&active=0&speedagglo=60&timeslot=0' +
      '&time1=00%3A00%3A00&time2=23%3A59%3A59&plugin=&extrafields=a%2C%20%2Cb&a=5&b=&acc_token=',
  );
});

test('a listed schedule that is sent back stays as it was', async () => {
  // Saving writes today's date into `last_date` whatever the record held, so it is blanked on both
  // sides of the comparison.
  const withoutDay = async () => (await listMailReports()).map((schedule) => ({ ...schedule, last_date: '' }));
  const before = await withoutDay();
  // Without options that hold values, losing them on the way back would go unnoticed.
  expect(before[0]?.extraParams.slice(0, 3)).toEqual(['1', '10', '']);
  for (const schedule of before) await updateMailReport(schedule);
  expect(await withoutDay()).toEqual(before);
});

// A boolean `deleted` decides alone, even when the list still stands in the reply. Without it the
// remaining lists decide, and an id sent as the text '13' counts as 13.
test.each([
  [{ deleted: true, maillist: [LIST] }, false],
  [{ deleted: false, success: false, maillist: [] }, true],
  [{ maillist: [{ id: '13' }] }, true],
  [{ maillist: [{ id: 11 }] }, false],
])('the deletion of a list that is answered %j is refused: %s', async (reply, refused) => {
  server.reply(deletion, reply);
  expect(await deleteMailingList(13)).toEqual({ refused });
});

test('a list that is gone already is not said to be in use', async () => {
  await deleteMailingList(13);
  expect(await deleteMailingList(13)).toEqual({ refused: false });
});

test('a list is not taken for gone because the lists could not be read', async () => {
  // `{}` has no `maillist` array, so the list is not taken for gone and the deletion is still
  // sent.
  server.reply(({ params }) => params.task === 'list', {});
  expect(await deleteMailingList(11)).toEqual({ refused: true });
});

test('a message that is still among those left was not deleted', async () => {
  server.reply(deletion, { rows: [{ id: '44' }] });
  await expect(deletePopMessage(44)).rejects.toThrow(Refused);
});

test.each([
  ['MailList', () => listMailingLists()],
  ['MailReport', listMailReports],
  ['SMSAlert', listSmsAlerts],
  ['PopMessages', () => listPopMessages()],
  ['SMSTracking', getSmsTracking],
  ['SendSMS', getSmsQuota],
])('a refused read of %s fails, and so does one that is answered with nothing', async (form, read) => {
  // A bare mark and a record carrying it must end as the same `Refused`; the empty reply further
  // down is another kind of error.
  for (const reply of ['_NO_RIGHT_', { success: false, msg: '_NO_RIGHT_' }]) {
    server.reply(form, reply);
    await expect(read()).rejects.toEqual(new Refused('_NO_RIGHT_'));
  }
  server.reply(form, '');
  await expect(read()).rejects.toThrow(RequestFailed);
});

test('a message is marked as read, and an SMS sent, though the server says nothing of it', async () => {
  server.reply('PopMessage', '');
  await expect(markPopMessageRead(44)).resolves.toBeUndefined();
  server.reply('SendSMS', '');
  await expect(sendDirectSms(SMS)).resolves.toBeUndefined();
});

test.each([['Bad gateway'], [{}], [{ rows: 'x' }], [{ rows: [null] }], ['{"rows":[{"n1":"2376']])(
  'tracking settings answered with %j are not taken for empty ones',
  async (reply) => {
    server.reply('SMSTracking', reply);
    await expect(getSmsTracking()).rejects.toThrow();
  },
);

// A reply without rows counts as empty settings only when it reports success; the bare `{}` above
// fails.
test.each([{ rows: [] }, { success: 1 }])(
  'tracking settings answered with %j are five empty numbers',
  async (reply) => {
    server.reply('SMSTracking', reply);
    expect(await getSmsTracking()).toEqual({ id: 0, numbers: ['', '', '', '', ''], hasPassword: false });
  },
);

test.each([
  ['an SMS', () => sendDirectSms(SMS)],
  ['a new list', () => createMailingList(LIST)],
  ['a new schedule', () => createMailReport({ class: 'Summary', name: 'Day', maillist: '11,' })],
  ['a new rule', () => createSmsAlert(RULE)],
])('%s is not sent again after a time-out', async (_, send) => {
  // Has to come before `send`, so that the time-out runs on the fake clock.
  jest.useFakeTimers();
  server.hold(() => true);
  // Caught at once, because the rejection comes while the clock is being advanced, before anything
  // awaits it.
  const failure = send().catch((error: unknown) => error);
  await jest.advanceTimersByTimeAsync(120_000);
  expect(await failure).toEqual(expect.objectContaining({ name: 'RequestFailed' }));
  expect(server.asked(({ params }) => Boolean(params.frm))).toHaveLength(1);
});

test('every write of somebody without the right fails', async () => {
  await server.signIn('assistant');
  // The calls all start here, without waiting for one another. `deleteMailingList` must fail too,
  // not answer `refused: true`, which would mean a list in use.
  const writes = [
    createMailingList(LIST),
    updateMailingList(LIST),
    deleteMailingList(13),
    updateMailReport({ id: 21, class: 'Summary', name: 'Day', maillist: '11,' }),
    deleteMailReport(21),
    updateSmsAlert(RULE),
    deleteSmsAlert(31),
    deletePopMessage(44),
    saveSmsTracking({ numbers: [] }),
    sendDirectSms(SMS),
  ];
  const outcomes = await Promise.allSettled(writes);
  expect(outcomes).toEqual(writes.map(() => ({ status: 'rejected', reason: new Refused('_NO_RIGHT_') })));
});
