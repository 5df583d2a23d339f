/*
 * Checks the order and the filter of the chat list, the labels of its dates and the colours of
 * names. The list tests share one small state whose contacts and search results overlap, and
 * compare rows by their keys.
 */
import { locale } from '@/platform/locale/index.fake';

import { keyOf, type ChatContact, type ChatGroup } from '../chat/records';
import { colorOf } from '../shared/chat_avatar';
import { chatRows, keyOfRow, whenLabel } from './rows';

const contact = (userid: number, fields: Partial<ChatContact> = {}): ChatContact => ({
  key: keyOf(userid, 0),
  userid,
  subuserid: 0,
  username: `User ${userid}`,
  cmpname: '',
  country: '',
  online: false,
  partner: false,
  unread: 0,
  lastDate: '',
  lastMessage: '',
  hasMore: true,
  ...fields,
});
const group = (id: number, fields: Partial<ChatGroup> = {}): ChatGroup => ({
  id,
  name: `Group ${id}`,
  description: '',
  role: 'member',
  memberCount: 3,
  unread: 0,
  lastDate: '',
  lastMessage: '',
  hasMore: true,
  ...fields,
});

const at = (time: string) => ({ lastDate: `2026-12-26 ${time}` });
const held = [
  contact(1),
  contact(2, { ...at('09:00:00'), cmpname: 'Transports Njoya' }),
  contact(3, at('10:00:00')),
  contact(4, { username: 'Njoya Paul' }),
];
/**
 * Contacts 4 and 2 are also among the search results and must not appear twice; only 5 is new from
 * the directory.
 */
const state = {
  contacts: Object.fromEntries(held.map((one) => [one.key, one])),
  groups: { 7: group(7, at('09:00:00')), 8: group(8), 9: group(9, { ...at('11:00:00'), name: 'Équipe de nuit' }) },
  searchResults: [contact(4), contact(5), contact(2)],
};

// For " N" the directory's hit 5 is left out, because one letter after trimming is too short for a
// search, while "njo" lets it in. For "group", 7 leads because it has a date and 8 has none; 9
// bears another name.
test.each([
  ['', ['g:9', '3:0', '2:0', 'g:7', 'g:8', '1:0', '4:0']],
  [' N', ['g:9', '2:0', '4:0']],
  ['njo', ['2:0', '4:0', '5:0']],
  ['group', ['g:7', 'g:8', '5:0']],
  ['nobody', ['5:0']],
])('"%s" shows the newest conversation first, then who can be written to', (typed, keys) => {
  expect(chatRows(state, typed).map(keyOfRow)).toEqual(keys);
});

test('a row is the record of the store, which stays while its conversation does', () => {
  expect(chatRows(state, '')[1]).toBe(state.contacts['3:0']);
});

test('a time is written whole, in every locale', () => {
  const label = (language: string, date: string) => {
    locale.phone = language;
    // Some locales put a no-break space before "PM"; here any white space counts as a plain one.
    return whenLabel(date, '2026-12-26').replace(/\s/g, ' ');
  };
  expect(label('en-US', '2026-12-26 15:07:15')).toBe('03:07 PM');
  expect(label('fr-FR', '2026-12-26 15:07:15')).toBe('15:07');
  expect(label('fr-FR', '2026-12-25 15:07:15')).toBe('25/12/2026');
  // An empty or all-zero date gives nothing; other text that is no date is shown as it came.
  expect(['', '0000-00-00 00:00:00', 'hier'].map((date) => label('fr-FR', date))).toEqual(['', '', 'hier']);
});

test('everybody has the colour of their name', () => {
  expect([colorOf('abc'), colorOf('#12')]).toEqual(['#7c2d12', '#16a34a']);
});
