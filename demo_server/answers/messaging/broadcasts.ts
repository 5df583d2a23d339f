/*
 * Keeps the announcements shown to an account and answers requests to search, delete and mark them
 * as read. messagesOf makes the list from ANNOUNCED, dated back from the day the world began.
 * Deleting and marking change that kept list in place, and both are wrapped in `managing`, while
 * searching is not.
 */
import type { Answers, Context } from '../../context';
import { dateText, midnight } from '../../world/clock';
import { DAY, HOUR, MINUTE } from '../../world/days';
import { perAccount } from '../../world/kept';
import { DONE, managing } from './records';

/**
 * Newest first. The position also sets the id and the time of day, so moving a message changes
 * both.
 */
const ANNOUNCED: readonly (readonly [daysAgo: number, validity: string, isRead: boolean, content: string])[] = [
  [
    1,
    '7',
    false,
    '<p><b>Planned maintenance</b></p><p>Our servers will be upgraded on Sunday from 01:00 to 03:00. Trackers keep ' +
      'their positions meanwhile and send them afterwards, so no trip is lost.</p><p>Alerts by SMS may come late.</p>',
  ],
  [4, '30', false, '<div>New: the <i>Driving Score Bulletin</i> can now be sent by email every month.</div>'],
  [
    12,
    '3',
    true,
    '<p>The mobile network is disturbed around the port &amp; the fish market.<br>Some vehicles may show as ' +
      'disconnected there.</p>',
  ],
  [
    33,
    '',
    true,
    '<p>Our help desk has new hours:</p><ul><li>Monday to Friday, 07:30 to 18:00</li><li>Saturday, 08:00 to 13:00</li></ul>',
  ],
];

const messagesOf = perAccount(({ world }) =>
  ANNOUNCED.map(([daysAgo, validity, isRead, content], place) => {
    // Each message comes 35 minutes later in the day than the one before it in the list. The
    // third, at place 2, was sent 12 days before at 09:00 + 70 minutes = 10:10 and, being read,
    // was read at 12:10. Its id is 44 - 2 = 42, so newer messages have higher ids.
    const at = midnight(world.began) - daysAgo * DAY + 9 * HOUR + place * 35 * MINUTE;
    const readed_date = isRead ? dateText(at + 2 * HOUR) : '';
    return { id: 44 - place, msg_date: dateText(at), readed_date, validity, content };
  }),
);

/**
 * Without a query every message is found, since any text includes the empty one. Rows are copies,
 * so the kept messages change only through the answers below.
 */
function listed({ fleet, params: { query = '' } }: Context) {
  const found = messagesOf(fleet).filter(({ content }) => content.toLowerCase().includes(query.toLowerCase()));
  return { rows: found.map((message) => ({ ...message })) };
}

export const broadcastAnswers: Answers = {
  'frm/PopMessages/list': listed,
  'frm/PopMessages/delete': managing((context) => {
    const messages = messagesOf(context.fleet);
    const place = messages.findIndex(({ id }) => id === Number(context.params.id));
    // An id that is not there gives -1, with which splice would remove the last message. The
    // answer is the remaining list either way.
    if (place >= 0) messages.splice(place, 1);
    return listed(context);
  }),
  // The mark is the whole account's: a message must not look read to its owner because an assistant opened it.
  'frm/PopMessage': managing(({ fleet, params, now }) => {
    const message = messagesOf(fleet).find(({ id }) => id === Number(params.msgid));
    // The first reading counts: a date already set is kept when the message is opened again. An
    // unknown message is passed over and still answered with DONE.
    if (message && params.readed === 'on') message.readed_date ||= dateText(now);
    return DONE;
  }),
};
