/*
 * Tries the message sheet and the forwarding window on a running chat with the demo server, over a
 * network that the tests can cut and restore. Every test starts with the chat joined and one
 * conversation open, under fake timers. Presses are made on the screen, and their effect is mostly
 * read from the chat store.
 */
import { act, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { press, show, wait } from '@/kit/testing';
import { device } from '@/platform/device/index.fake';

import { startChat } from '../chat/connection';
import { openConversation } from '../chat/conversations';
import { sendText } from '../chat/sending';
import { getChatState } from '../chat/store';
import { useChatNetwork } from '../testing';
import { ForwardModal } from './forward_modal';
import { MessageSheet } from './message_sheet';

const server = useDemoServer();
const network = useChatNetwork(server);
const DISPATCHER = '100:8';
let end = () => {};
const actions = { onClose: jest.fn(), onReactOther: jest.fn(), onForward: jest.fn() };
/**
 * A function, so that each check reads the list as it stands at that moment.
 */
const messages = () => getChatState().messages[DISPATCHER] ?? [];

// The fake clock has to be there before the chat starts, or the chat's timers would run on the
// real one. The wait gives the server time to answer.
beforeEach(async () => {
  jest.useFakeTimers();
  end = startChat(await network.join('demo'));
  openConversation(DISPATCHER);
  await wait(250);
});
// The chat ends while the fake clock is still in place, so that it can clear the timers it set on
// it.
afterEach(() => {
  end();
  jest.useRealTimers();
});

test('a message is answered, copied, and taken back after a question', async () => {
  sendText(DISPATCHER, 'Départ à 6 h');
  // It has no number yet: the sheet knows it once the server has answered.
  await show(<MessageSheet message={messages().at(-1)} {...actions} />);
  await wait(250);
  await press('👍');
  expect(messages().at(-1)?.reactions).toMatchObject([{ emoji: '👍' }]);
  await press('Reply', 'Copy', 'Forward');
  // `toBe` asks for the very object now in the store, though the sheet was given the message
  // before the server had answered.
  expect(getChatState().replyTo).toBe(messages().at(-1));
  expect(device.copied).toEqual(['Départ à 6 h']);
  expect(actions.onForward).toHaveBeenCalledWith('Départ à 6 h');

  const count = messages().length;
  await press('Delete', 'Cancel');
  expect(messages()).toHaveLength(count);
  // The first press is the action in the sheet, the second the button of the question that
  // follows.
  await press('Delete', 'Delete');
  expect(messages()).toHaveLength(count - 1);
});

test("others' messages stay", async () => {
  await show(<MessageSheet message={messages().find(({ fromMe }) => !fromMe)} {...actions} />);
  expect(screen.queryByRole('button', { name: 'Delete' })).toBeNull();
});

test('a message goes on to one conversation; without a connection the choice stays open', async () => {
  const onClose = jest.fn();
  await show(<ForwardModal content="[image:/chat/1.jpg:a.jpg]" onClose={onClose} />);
  // With the connection cut, a choice brings up the notice and must not close the window. After
  // the reconnection, OK puts the notice away and the same choice goes through, closing the window
  // once.
  act(() => network.drop());
  await press(/Dispatcher/);
  expect(screen.getByText('Cannot contact server.')).toBeOnTheScreen();
  expect(onClose).not.toHaveBeenCalled();
  await act(() => network.reconnect());
  await press('OK', /Dispatcher/);
  expect(onClose).toHaveBeenCalledTimes(1);
  expect(messages().at(-1)?.message).toBe('[image:/chat/1.jpg:a.jpg]');
});
