/*
 * Draws message rows from made-up chat messages and checks what a reader can see and press in
 * them. `wrote` makes a message from defaults, and `rowsOf` sends a list through `messageItems`
 * before it gives each item a row, so the making of items is tested together with the drawing.
 * Presses end in two mock functions that all the rows share.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { useDemoServer } from '@/core/testing';
import { show } from '@/kit/testing';
import { device } from '@/platform/device/index.fake';

import type { ChatMessage } from '../chat/records';
import { messageItems } from './items';
import { MessageRow } from './message_row';

useDemoServer();

const onSelect = jest.fn();
const onShowReactions = jest.fn();
let made = 0;
/**
 * Each call raises the counter, so no two messages share an id or a localId. `change` is spread
 * last and wins over the defaults, which describe the user's own message, already sent, in a
 * conversation with one person.
 */
const wrote = (message: string, change: Partial<ChatMessage> = {}): ChatMessage => ({
  id: ++made,
  localId: `m${made}`,
  key: '100:8',
  fromMe: true,
  message,
  time: '2027-01-05 08:00:00',
  status: 'sent',
  reactions: [],
  ...change,
});
const rowsOf = (messages: readonly ChatMessage[]) =>
  messageItems(messages, false).map((item) => (
    <MessageRow key={item.key} item={item} onSelect={onSelect} onShowReactions={onShowReactions} />
  ));

test('one message that comes into a long conversation draws at most two rows', async () => {
  let drawn = new Set<number>();
  // The text becomes a getter, so that drawing a row leaves its index in `drawn`. A Set keeps an
  // index once, however often the text is read: it counts rows, not reads.
  const watched = (at: number): ChatMessage => {
    const message = wrote('');
    return Object.defineProperty(message, 'message', { get: () => (drawn.add(at), `Text ${at}`) });
  };
  const messages = Array.from({ length: 100 }, (_, at) => watched(at));
  // Each drawing of `Conversation` puts a new function here, so the test adds to the list as it
  // was last drawn.
  let add = (_: ChatMessage) => {};
  function Conversation() {
    const [held, hold] = useState(messages);
    add = (message) => hold([...held, message]);
    return rowsOf(held);
  }
  await show(<Conversation />);
  expect(drawn.size).toBe(100);
  // The getters read the variable `drawn`, not the Set it first held, so the same messages now
  // report to the new, empty one.
  drawn = new Set();
  act(() => add(watched(100)));
  expect(screen.getByText('Text 100')).toBeVisible();
  // Of 101 rows, at least 99 must be passed over: only the new one and one more may read their
  // text.
  expect(drawn.size).toBeLessThanOrEqual(2);
});

test.each<[string, string, Partial<ChatMessage>]>([
  ['Read', 'a text that was read', { status: 'read' }],
  ['Sent', 'one that has reached the server', {}],
  ['Waiting for a connection', 'one written without a connection', { status: 'pending' }],
  ['Not sent. Send again', 'one that the server refused', { status: 'failed' }],
])('"%s" stands at %s', async (mark, _, change) => {
  await show(rowsOf([wrote('ok', change)]));
  expect(screen.getByLabelText(mark)).toBeVisible();
});

test('a group tells nobody who has read, and others have no mark', async () => {
  // Both messages have the status 'sent' by default, so it is the group key in the first and the
  // other writer in the second that keep the mark away.
  await show(rowsOf([wrote('ok', { key: 'g:1' }), wrote('ok', { fromMe: false })]));
  expect(screen.queryByLabelText('Sent')).toBeNull();
});

test.each([
  ['[image:/Helper?app=Commands&task=stop:stop.jpg]', 'stop.jpg'],
  ['[audio:https://stranger.example/a.mp4:a.mp4]', 'a.mp4'],
  ['[document:/chat/1.pdf:bill.pdf]', 'bill.pdf'],
])('%s loads nothing', async (message, name) => {
  // A picture carries its name as a label and a voice note has a Play button. The name as bare
  // text, with neither of these, shows that no picture or player was made.
  await show(rowsOf([wrote(message)]));
  expect(screen.getByText(name)).toBeVisible();
  expect(screen.queryByLabelText(name)).toBeNull();
  expect(screen.queryByLabelText('Play')).toBeNull();
});

test('a picture that cannot be had shows its name', async () => {
  await show(rowsOf([wrote('[image:/chat/1.jpg:garden.jpg]')]));
  fireEvent(screen.getByLabelText('garden.jpg'), 'error');
  expect(screen.getByText('garden.jpg')).toBeVisible();
});

test('links open, and a message offers its actions and its reactions', async () => {
  const reactions = [{ emoji: '👍', count: 2, users: 'Awa, Issa' }];
  const message = wrote('See https://torvane.example/a. And HTTP://b.example', { reactions });
  await show(rowsOf([message]));
  for (const link of screen.getAllByRole('link')) fireEvent.press(link);
  // The full stop behind the first address belongs to the link, and a scheme in capitals is
  // recognised and handed on unchanged.
  expect(device.opened).toEqual(['https://torvane.example/a.', 'HTTP://b.example']);
  fireEvent.press(screen.getByRole('button', { name: /^Actions: See/ }));
  fireEvent(screen.getByText(/^See/), 'longPress');
  // One call comes from the button beside the message and one from the long press on its text.
  expect(onSelect.mock.calls).toEqual([[message], [message]]);
  fireEvent.press(screen.getByText('👍'));
  expect(onShowReactions).toHaveBeenCalledWith(reactions);
});
