/*
 * Tests the rows that messageItems builds and the labels of days and times. The helper shown
 * shortens rows to a date for a heading, 'named' for a message under its writer's name and '-' for
 * one without.
 */
import { loadTexts } from '@/i18n/tables';

import type { ChatMessage } from '../chat/records';
import { dayLabel, messageItems, timeLabel } from './items';

/**
 * Runs on through all tests, so no two messages made by from share an id or a key.
 */
let made = 0;
const from = (senderName: string, time: string, fromMe = false): ChatMessage => ({
  id: ++made,
  localId: `m${made}`,
  key: 'g:1',
  fromMe,
  senderName,
  time,
  message: 'ok',
  status: 'sent',
  reactions: [],
});
const shown = (messages: ChatMessage[], isGroup = true) =>
  messageItems(messages, isGroup).map((item) => (item.kind === 'day' ? item.day : item.named ? 'named' : '-'));

afterEach(() => jest.useRealTimers());

test('a day has its heading, and in a group a writer is named once in a row', () => {
  const messages = [
    from('Awa', '2027-01-04 08:00:00'),
    from('Awa', '2027-01-04 08:01:00'),
    from('Awa', ''),
    from('Awa', '0000-00-00 00:00:00'),
    from('Awa', 'on 2027-01-05 at 7'),
    from('Me', '2027-01-05 08:00:00', true),
    from('Awa', '2027-01-05 08:01:00'),
    from('Issa', '2027-01-05 08:02:00'),
  ];
  // The two messages without a date stay under 4 January, and the fifth has its date found within
  // the text. The new day names Awa again, and so does the user's own message in between.
  const days = ['2027-01-04', 'named', '-', '-', '-', '2027-01-05', 'named', '-', 'named', 'named'];
  expect(shown(messages)).toEqual(days);
  expect(shown(messages, false)).toEqual(days.map((one) => (one === 'named' ? '-' : one)));
});

test('only what has changed gets a new item, also when midnight passes', () => {
  jest.useFakeTimers({ now: new Date(2027, 0, 5, 23, 59) });
  const messages = [from('Awa', '2027-01-04 08:00:00'), from('Issa', '2027-01-05 08:00:00'), from('Issa', '')];
  const before = messageItems(messages, true);
  // Compares by identity: true marks a row that was made anew.
  const isNew = (next: ChatMessage[]) => messageItems(next, true).map((item) => !before.includes(item));
  expect(isNew([...messages, from('Issa', '')])).toEqual([false, false, false, false, false, true]);
  // A changed message is a new object, so its row and the heading made for it are both new.
  expect(isNew([messages[0]!, { ...messages[1]!, status: 'read' }, messages[2]!])).toEqual([
    ...[false, false, true, true],
    false,
  ]);
  // Headings remember the day on which they are read, so midnight renews these two and leaves the
  // three messages alone.
  jest.setSystemTime(new Date(2027, 0, 6, 0, 1));
  expect(isNew(messages)).toEqual([true, false, true, false, false]);
});

test('a day and a time are written as people say them', async () => {
  const t = await loadTexts('en');
  const day = (text: string) => dayLabel(text, '2027-03-01', t);
  // The text function is English, yet the date is French: dayLabel takes only the two near days
  // from it.
  expect(['2027-03-01', '2027-02-28', '2027-02-27', 'soon'].map(day)).toEqual([
    ...['Today', 'Yesterday', 'samedi 27 février', 'soon'],
  ]);
  expect(['2027-03-01 15:07:15', 'soon', '0000-00-00 00:00:00'].map(timeLabel)).toEqual(['15:07', 'soon', '']);
});
