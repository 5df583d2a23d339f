import { flag, integer, number, text, type Row } from '@/core/server/read';

import { isSeen } from '../conversations';
import { changeContact, filled, mergeDirectory } from '../directory';
import { rowsAt, sendLine } from '../lines';
import { previewOf } from '../media_token';
import { keyOf, type ChatContact, type ConversationKey } from '../records';
import { peek, self, set } from '../store';
import { userAt, type LineTable } from './line_table';

/** Who was told to be there since the last list ended. */
let present = new Set<ConversationKey>();

const idsOf = (row: Row) => ({ userid: number(row.userid), subuserid: Math.max(0, number(row.subuserid)) });
const isSelf = ({ userid, subuserid }: { userid: number; subuserid: number }) =>
  keyOf(userid, subuserid) === keyOf(self().userid, self().subuserid);

export const presenceLines: LineTable = {
  ONLINE(fields) {
    const [, , sessionId = '', cmpname = '', username = '', country = ''] = fields;
    const user = userAt(fields, 6);
    if (isSelf(user)) return;
    present.add(user.key);
    const unread = isSeen(user.key) ? 0 : integer(fields[8]) || undefined;
    changeContact(user.userid, user.subuserid, {
      ...filled({ sessionId, cmpname, username, country, unread }),
      online: true,
      partner: fields[9] === '1',
    });
  },

  /** The list of those who are there is whole: whoever left while this phone was away is not on it. */
  ONLINEDONE() {
    dropAbsent();
    sendLine('RECENT');
  },

  OFFLINE(fields) {
    const user = userAt(fields, 3);
    present.delete(user.key);
    if (peek().contacts[user.key]) changeContact(user.userid, user.subuserid, { online: false });
  },

  CONTACTSDONE(fields) {
    const users = (rowsAt(fields, 2) ?? []).map((row) => ({
      ...idsOf(row),
      username: text(row.username),
      cmpname: text(row.cmpname),
      country: text(row.country),
      partner: flag(row.partner),
    }));
    mergeDirectory(users.filter(({ userid }) => userid > 0));
  },

  RECENTDONE(fields) {
    for (const row of rowsAt(fields, 3) ?? []) {
      const { userid, subuserid } = idsOf(row);
      // What is read as it arrives may have been counted before the server knew.
      const unread = isSeen(keyOf(userid, subuserid)) ? 0 : row.unread;
      changeContact(userid, subuserid, {
        ...filled({ username: text(row.username), cmpname: text(row.cmpname), country: text(row.country) }),
        lastDate: text(row.lastDate),
        lastMessage: previewOf(text(row.lastMessage)),
        ...(unread === undefined || unread === null ? {} : { unread: number(unread) }),
      });
    }
  },

  SEARCHDONE(fields) {
    const rows = rowsAt(fields, 2);
    if (rows) set({ searchResults: rows.map(readHit).filter((hit) => !isSelf(hit)) });
  },
};

function dropAbsent() {
  for (const { key, online, userid, subuserid } of Object.values(peek().contacts)) {
    if (online && !present.has(key)) changeContact(userid, subuserid, { online: false });
  }
  present = new Set();
}

/** Without a connection nobody is known to be there. */
export function forgetPresence() {
  present = new Set();
  dropAbsent();
}

function readHit(row: Row): ChatContact {
  const { userid, subuserid } = idsOf(row);
  return {
    key: keyOf(userid, subuserid),
    userid,
    subuserid,
    username: text(row.username),
    cmpname: text(row.cmpname),
    country: text(row.country),
    online: flag(row.online),
    partner: false,
    unread: 0,
    lastDate: '',
    lastMessage: '',
    hasMore: true,
  };
}
