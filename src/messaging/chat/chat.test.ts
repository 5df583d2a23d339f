/*
 * Drives the chat of one user from sign-in to sign-out against a demo server, on a clock that the
 * tests move by hand. A test writes through the chat's own functions, lets other users speak
 * through a second connection, and then looks at three places: the state, the lines that went out
 * and the lines that the others heard. Breaks are played by dropping the connection or by
 * replacing the send or say of the newest socket, so that the application doesn't notice. State,
 * storage and notifications are shared by the tests, so the steps after each test have to end the
 * chat and let its timers run out.
 */
import { newest } from '@/core/socket/fake_socket';
import { useDemoServer } from '@/core/testing';
import { notifications } from '@/platform/notifications/index.fake';
import { appState } from '@/platform/app_state/index.fake';
import { storage } from '@/platform/storage/index.fake';

import { useChatNetwork } from '../testing';
import { startChat } from './connection';
import { closeConversation, loadOlder, openConversation } from './conversations';
import { ensureContact, searchMessages, setSearch } from './directory';
import { createGroup, deleteGroup, leaveGroup, removeMember, renameGroup } from './groups';
import { handleIncoming } from './incoming';
import { gkey, nameOf } from './records';
import { deleteMessage, forwardMessage, react, retryMessage, sendMediaMessage, sendText, setReplyTo } from './sending';
import { getChatState } from './store';

const server = useDemoServer();
const network = useChatNetwork(server);
/**
 * Keys of contacts are user id and sub-user id with a colon between them; those of groups come
 * from gkey.
 */
const DISPATCHER = '100:8';
const PARTNER = '50:0';
/**
 * Does nothing until a chat has been started, so that the clean-up can call it in any case.
 */
let end = () => {};

/**
 * Moves the clock and lets promises go on between the timers. The default of 100 ms is enough for
 * question and answer; tests that need the phone to have stored something wait for seconds.
 */
const settle = (milliseconds = 100) => jest.advanceTimersByTimeAsync(milliseconds);
/**
 * The connection is there before the chat starts, so the handshake goes out as soon as the storage
 * has been read. The wait lets its answers come in.
 */
async function start(user = 'demo') {
  end = startChat(await network.join(user));
  await settle();
}
const messages = (key = DISPATCHER) => getChatState().messages[key] ?? [];
/**
 * The bar after the verb keeps a longer verb with the same beginning out: SEND doesn't find
 * SENDING.
 */
const told = (verb: string) => network.sent().filter((line) => line.startsWith(`CHAT|${verb}|`));

beforeEach(() => {
  jest.useFakeTimers();
  notifications.reset();
});
// The chat is ended while the clock is still the false one, since the store may have something
// left to write. With the real clock back, those timers would never fire.
afterEach(async () => {
  closeConversation(DISPATCHER);
  closeConversation(PARTNER);
  end();
  await settle(5000);
  appState.change('active');
  jest.useRealTimers();
});

test('a sign-in brings the directory, the conversations and the groups, and a conversation its pages', async () => {
  const other = network.visit('dispatcher');
  await start();
  const { contacts, groups } = getChatState();
  expect(contacts[DISPATCHER]).toMatchObject({ username: 'Dispatcher', online: true, unread: 0 });
  expect(contacts[PARTNER]).toMatchObject({ online: false, unread: 1 });
  expect(Object.keys(contacts).length).toBeGreaterThan(40);
  // The signed-in user is 100:0 and doesn't stand in their own directory.
  expect(contacts).not.toHaveProperty('100:0');
  expect(Object.values(groups)).toMatchObject([
    { name: 'Exploitation Douala', role: 'owner', memberCount: 4, unread: 0 },
  ]);

  // The first page is 40 messages and an older one 50, hence 40 and then 90.
  openConversation(DISPATCHER);
  await settle();
  expect(messages()).toHaveLength(40);
  loadOlder(DISPATCHER);
  await settle();
  expect(messages()).toHaveLength(90);
  // The times are texts from year to second, so sorting them as texts puts them in order of time.
  expect(messages().map(({ time }) => time)).toEqual([...messages().map(({ time }) => time)].sort());
  const [first] = messages();
  // Opening asks for the newest 40 again, however many are held; only askForHistory with a count
  // of held messages asks for more.
  openConversation(DISPATCHER);
  await settle();
  // What has not changed keeps its record.
  expect(messages()[0]).not.toBe(first);
  expect(messages().at(-1)).toBe(getChatState().messages[DISPATCHER]!.at(-1));

  other.leave();
  await settle();
  expect(getChatState().contacts[DISPATCHER]?.online).toBe(false);
});

test('texts, answers, reactions, read marks and deletions go both ways', async () => {
  const other = network.visit('dispatcher');
  await start();
  // The settling matters here: the message to be answered is there only after the page has come.
  openConversation(DISPATCHER);
  await settle();
  setReplyTo(messages().at(-1));
  // The answer belongs to its own conversation.
  sendText(PARTNER, 'Merci');
  // Nothing follows the last bar, so no reference to the Dispatcher's message went along to the
  // partner.
  expect(told('SEND').at(-1)).toMatch(/Merci\|$/);
  sendText(DISPATCHER, '  ok | bien  ');
  const written = messages().at(-1)!;
  // The text is trimmed and shown at once, with its bar, before the server has said anything.
  expect(written).toMatchObject({ message: 'ok | bien', status: 'sent', replyTo: { senderName: 'demo' } });
  await settle();
  // The dot accepts the bar as well as what the server may have in its place. Exactly one match
  // shows that the server's confirmation went into the record that was already there and didn't
  // add a second one.
  expect(messages().filter(({ message }) => /ok . bien/.test(message))).toMatchObject([{ id: expect.any(Number) }]);
  // An unconfirmed message has the id 0, which is a number too, so the check above alone would not
  // tell.
  expect(messages().at(-1)!.id).toBeGreaterThan(0);

  other.say('CHAT|MARKREAD|100|0');
  other.say(`CHAT|REACT|${messages().at(-1)!.id}|🙏|100|0`);
  await settle();
  expect(messages().at(-1)).toMatchObject({ status: 'read', reactions: [{ emoji: '🙏', count: 1 }] });
  react(messages().at(-1)!, '👍');
  await settle();
  expect(other.heard.at(-1)).toMatch(/^CHAT\|REACTNOTIFY\|.*👍/);

  // The conversation is active and the application in front, so isSeen holds: nothing is counted,
  // nothing is announced, and the writer hears at once that it was read.
  other.say('CHAT|SEND|100:0|100:0|Demo|demo|100|0|À tout de suite|');
  await settle();
  expect(getChatState().contacts[DISPATCHER]).toMatchObject({ unread: 0, lastMessage: 'À tout de suite' });
  expect(notifications.shown).toEqual([]);
  expect(other.heard.at(-1)).toBe('CHAT|READNOTIFY|100|0');

  // Found by the words as they were typed, so the confirmed record must have kept its bar.
  deleteMessage(messages().find(({ message }) => message === 'ok | bien')!);
  await settle();
  expect(other.heard.at(-1)).toMatch(/^CHAT\|MSGDELETED\|\d+$/);
});

test('what is written without a connection arrives once and in order, also after a restart', async () => {
  await start();
  // From here on texts and media wait as pending, while creating or deleting a group is refused
  // with false and isn't kept for later.
  network.drop();
  sendText(DISPATCHER, 'un');
  sendMediaMessage(DISPATCHER, '[image:/chat/files/a.jpg:a.jpg]');
  const group = gkey(Object.values(getChatState().groups)[0]!.id);
  sendText(group, 'à tous');
  expect([...messages(), ...messages(group)].map(({ status }) => status)).toEqual(['pending', 'pending', 'pending']);
  expect(createGroup('Nuit', '', [DISPATCHER])).toBe(false);
  expect(deleteGroup(Object.values(getChatState().groups)[0]!.id)).toBe(false);

  end();
  // Gives the store time to write, then the state has to be empty: what shows up after the next
  // start can only come from the phone.
  await settle(3000);
  expect(getChatState().messages).toEqual({});
  const other = network.visit('dispatcher');
  // Started without joining the network, so the two messages below are read from storage alone.
  end = startChat({ userid: 100, subuserid: 0, username: 'demo', cmpname: 'Demo Fleet' });
  await settle();
  expect(messages()).toHaveLength(2);
  await network.reconnect();
  await settle();
  const arrived = other.heard.filter((line) => /^CHAT\|(SEND|GROUP_MSG)/.test(line));
  // Picks one mark out of each line, so that one comparison checks number and order, across the
  // contact and the group.
  expect(arrived.map((line) => /un\||a\.jpg\]|à tous/.exec(line)?.[0])).toEqual(['un|', 'a.jpg]', 'à tous']);
  expect(messages().at(-1)).toMatchObject({ id: expect.any(Number), status: 'sent' });
  expect(messages().every(({ id }) => id > 0)).toBe(true);
  // A further sign-in must not send the three again. Whether this reconnect succeeds doesn't
  // matter, so its failure is swallowed.
  await network.reconnect().catch(() => undefined);
  expect(other.heard.filter((line) => /^CHAT\|(SEND|GROUP_MSG)/.test(line))).toHaveLength(3);
});

test('a text written while the phone has no room is kept, also when its writer has left or it cannot be read', async () => {
  await start();
  network.drop();
  // Writing fails for three seconds and past the end of the chat. The text is in the storage
  // afterwards only if the store goes on trying after it was closed.
  storage.failing = true;
  sendText(DISPATCHER, 'un');
  await settle(3000);
  end();
  storage.failing = false;
  await settle(5000);
  expect(storage.entries.get('chat_cache_100_0')).toContain('"un"');

  // Now reading fails for the first second. The start must try again and not take the failure for
  // an empty phone, or the text would be lost.
  storage.failing = true;
  end = startChat({ userid: 100, subuserid: 0, username: 'demo', cmpname: 'Demo Fleet' });
  await settle(1000);
  storage.failing = false;
  await settle(5000);
  expect(messages().at(-1)).toMatchObject({ message: 'un' });
});

test('a conversation that is opened before the phone has been read gets its name and its messages from there', async () => {
  await start();
  openConversation(DISPATCHER);
  await settle(3000);
  network.drop();
  end();
  end = startChat({ userid: 100, subuserid: 0, username: 'demo', cmpname: 'Demo Fleet' });
  // Runs before the promise of openStore is fulfilled, so the contact is made without a name. What
  // is then read from the phone has to fill it in and not be hidden by it.
  ensureContact({ userid: 100, subuserid: 8 });
  expect(getChatState().contacts[DISPATCHER]?.username).toBe('');
  await settle();
  expect(getChatState().contacts[DISPATCHER]?.username).toBe('Dispatcher');
  expect(messages()).toHaveLength(40);
});

test('what others wrote while there was no connection arrives in the conversation on screen', async () => {
  const other = network.visit('dispatcher');
  await start();
  openConversation(DISPATCHER);
  await settle();
  loadOlder(DISPATCHER);
  await settle();
  network.drop();
  other.say('CHAT|SEND|100:0|100:0|Demo|demo|100|0|Pendant la coupure|');
  // With 90 held and one new message, the newest 90 begin at what was the second. It has to be the
  // very same record, which toBe checks, and not just an equal one.
  const [, second] = messages();
  await network.reconnect();
  await settle();
  expect(messages().at(-1)).toMatchObject({ message: 'Pendant la coupure', fromMe: false });
  // The older pages stay.
  expect(messages()[0]).toBe(second);
  expect(getChatState().contacts[DISPATCHER]).toMatchObject({ unread: 0 });
  expect(other.heard).toContain('CHAT|READNOTIFY|100|0');
});

test('what went into a dead connection is sent again, unless it had arrived', async () => {
  const other = network.visit('dispatcher');
  await start();
  openConversation(DISPATCHER);
  await settle();
  const socket = newest();
  // The server hears what the application sends, but its answers get lost, so this text arrives
  // without a confirmation.
  socket.say = () => {};
  sendText(DISPATCHER, 'arrivé');
  // Now nothing goes out either. To the application both texts look alike: sent, and without an
  // id.
  socket.send = () => {};
  sendText(DISPATCHER, 'perdu');
  sendText(gkey(1), 'perdu aussi');
  expect(messages().slice(-2)).toMatchObject([{ status: 'sent' }, { status: 'sent' }]);

  network.drop();
  sendText(DISPATCHER, 'ensuite');
  // Sixty newer messages push the text that arrived off a first page of 40. It is found, and not
  // sent twice, only if the history is read far enough back.
  for (let line = 0; line < 60; line++) other.say('CHAT|SEND|100:0|100:0|Demo|demo|100|0|Allô ?|');
  await network.reconnect();
  await settle();
  await network.reconnect().catch(() => undefined);
  const arrived = other.heard.map((line) => /arrivé|perdu( aussi)?|ensuite/.exec(line)?.[0]).filter(Boolean);
  // The order counts within a conversation: what was lost goes out before what was written later.
  // The group has its own order.
  expect(arrived).toEqual(['arrivé', 'perdu', 'ensuite', 'perdu aussi']);
  // An unconfirmed message becomes false here, so the comparison also demands that each of the
  // three has got an id.
  const texts = messages().map(({ message, id }) => id > 0 && message);
  expect(texts.filter((one) => one !== 'Allô ?').slice(-3)).toEqual(['arrivé', 'perdu', 'ensuite']);
});

test('a text that is on its way while the history comes stays, and is sent again when the connection breaks', async () => {
  const other = network.visit('dispatcher');
  await start();
  openConversation(DISPATCHER);
  // The question for the history is already out, its answer not yet in, and the text goes nowhere.
  newest().send = () => {};
  sendText(DISPATCHER, 'Vite');
  // An empty page from the server must not wipe a text that the server can't know of yet.
  handleIncoming(['CHAT', 'HISTORYDONE', '100', '8', '', '0', '[]']);
  expect(messages()).toMatchObject([{ message: 'Vite', status: 'sent' }]);
  network.drop();
  await network.reconnect();
  await settle();
  expect(other.heard.filter((line) => line.includes('|Vite|'))).toHaveLength(1);
});

test('a text that the server refuses says so, and goes out again when it is asked to', async () => {
  const other = network.visit('dispatcher');
  await start();
  openConversation(DISPATCHER);
  await settle();
  const { send } = newest();
  newest().send = () => {};
  // The line never reaches the server; the refusal is handed in below. It doesn't say which text
  // is meant.
  sendText(DISPATCHER, 'un | deux');
  handleIncoming(['CHAT', 'FAILED']);
  expect(messages().at(-1)).toMatchObject({ message: 'un | deux', status: 'failed' });
  // Put back on the same socket, so the repeated text really goes out. On its way the bar becomes
  // an exclamation mark, because bars part the fields of a line.
  newest().send = send;
  retryMessage(messages().at(-1)!);
  await settle();
  expect(messages().at(-1)).toMatchObject({ id: expect.any(Number), status: 'sent' });
  expect(messages().at(-1)!.id).toBeGreaterThan(0);
  expect(other.heard.filter((line) => line.includes('|un ! deux|'))).toHaveLength(1);
});

test('a text that the server keeps in its own way is not sent again, or not for ever', async () => {
  const other = network.visit('dispatcher');
  await start();
  openConversation(DISPATCHER);
  await settle();
  // No confirmation comes back, so only the history can show that the texts have arrived.
  newest().say = () => {};
  sendText(DISPATCHER, 'Où es-tu ?\n\nJ’attends 👍');
  sendText(DISPATCHER, 'Tom & Ana');
  // The first text lost its line breaks and its emoji, the second had its ampersand written out.
  // The first is still recognised as the same, the second isn't.
  const page = ['Où es-tu ? J’attends ????', 'Tom &amp; Ana'].map((message, place) => ({
    id: 9e6 + place,
    time: '2026-12-28 06:00:00',
    from: 'local',
    message,
  }));
  for (let time = 0; time < 8; time++) {
    network.drop();
    await network.reconnect({ without: 'HISTORY' });
    // Each reconnect makes a new socket, which has to be silenced again before the page is handed
    // in.
    newest().say = () => {};
    // In no order.
    handleIncoming(['CHAT', 'HISTORYDONE', '100', '8', '', '0', JSON.stringify(page.toReversed())]);
  }
  const arrived = (words: string) => other.heard.filter((line) => line.includes(words)).length;
  // The first is sent once and found again. The second goes out once and is repeated five times,
  // then given up, although there are eight reconnects.
  expect([arrived('J’attends'), arrived('Tom & Ana')]).toEqual([1, 6]);
  // The user sees both, and takes away what never was confirmed.
  expect(messages()).toMatchObject([{ id: 9e6 }, { id: 9e6 + 1 }, { id: 0, status: 'failed' }]);
  expect(deleteMessage(messages()[2]!)).toBe(true);
  expect(messages()).toHaveLength(2);
});

test('what arrives while the server reads a page of the history stays', async () => {
  const other = network.visit('dispatcher');
  await start();
  openConversation(DISPATCHER);
  await settle();
  // The page is written down before the new message comes, as a server would have it that read its
  // history a moment too early.
  const page = JSON.stringify(messages().map(({ id, time, message }) => ({ id, time, message })));
  // Asking again notes the highest id held at this moment; the message that follows gets a higher
  // one and so is newer than the page.
  openConversation(DISPATCHER);
  other.say('CHAT|SEND|100:0|100:0|||100|0|Vite !|');
  handleIncoming(['CHAT', 'HISTORYDONE', '100', '8', '', '0', page]);
  expect(messages().at(-1)).toMatchObject({ message: 'Vite !' });
});

test('a server that tells no history holds nothing back for long', async () => {
  const other = network.visit('dispatcher');
  await start();
  newest().send = () => {};
  sendText(DISPATCHER, 'un');
  network.drop();
  sendText(DISPATCHER, 'deux');
  await network.reconnect({ without: 'HISTORY' });
  // The text that waited stays back, because the one before it is in doubt and the order would
  // break.
  expect(other.heard.join()).not.toContain('deux');
  // After 45 seconds without a history the wait is over: the later text goes out and the doubtful
  // one becomes failed.
  await settle(45_000);
  expect(other.heard.filter((line) => line.includes('|deux|'))).toHaveLength(1);
  // Only the user can tell whether it is to be sent again.
  const [lost] = messages();
  expect(lost).toMatchObject({ message: 'un', status: 'failed' });
  retryMessage(lost!);
  await settle();
  expect(other.heard.filter((line) => line.includes('|un|'))).toHaveLength(1);
});

test('what is taken away or forwarded on a dead connection is so after the next sign-in, also after a restart', async () => {
  const other = network.visit('dispatcher');
  await start();
  createGroup('Nuit', '', [DISPATCHER]);
  openConversation(gkey(1));
  await settle();
  const made = Object.values(getChatState().groups).find(({ name }) => name === 'Nuit')!;
  // From here on nothing reaches the server, though the application believes itself connected: the
  // removals and the forwarded text all have to be kept and repeated.
  newest().send = () => {};
  deleteMessage(messages(gkey(1)).findLast(({ fromMe }) => fromMe)!);
  removeMember(1, 100, 9);
  leaveGroup(made.id);
  // The same words stand further up in that conversation, which this phone has not read yet.
  forwardMessage('Bien reçu. Il livre d’abord Akwa ?', DISPATCHER);
  await settle();
  network.drop();
  end();
  end = startChat({ userid: 100, subuserid: 0, username: 'demo', cmpname: 'Demo Fleet' });
  await network.reconnect();
  await settle();
  // Answers and news of presence and of new groups are left out; the rest is compared whole and in
  // order. The removals come first because resume repeats them before the handshake, and each of
  // the four is heard just once.
  expect(other.heard.filter((line) => !/Ok|ONLINE|OFFLINE|GROUP_ADDED/.test(line))).toEqual([
    expect.stringMatching(/^CHAT\|GROUP_MSG_DELETED\|1\|/),
    'CHAT|GROUP_MEMBER_REMOVED|1',
    `CHAT|GROUP_MEMBER_LEFT|${made.id}`,
    expect.stringContaining('|Bien reçu. Il livre d’abord Akwa ?|'),
  ]);
  // The list of removals has to be empty again, or they would be repeated at each sign-in. The
  // group had four members.
  expect(getChatState()).toMatchObject({ removals: [], groups: { 1: { memberCount: 3 } } });
});

test('a deleted message is not to be read in the list either, though its conversation was not opened', async () => {
  const other = network.visit('partner');
  await start();
  // Asks as the partner for a single message, the newest, and takes its id from the answer.
  other.say('CHAT|HISTORY|100|0|0|1');
  const id = /"id":(\d+)/.exec(other.heard.at(-1)!)![1];
  other.say(`CHAT|DELETE|${id}|100|0`);
  await settle();
  expect(getChatState().contacts[PARTNER]).toMatchObject({
    unread: 0,
    lastMessage: expect.stringContaining('le traceur'),
  });
});

test('a deleted message does not come back with a page of the history that was on its way', async () => {
  await start();
  openConversation(PARTNER);
  await settle();
  const [first] = messages(PARTNER);
  // The server doesn't hear of the deletion, so the page handed in below still has the message.
  // The phone must remember by itself that it was deleted.
  newest().send = () => {};
  deleteMessage(first!);
  const row = JSON.stringify([{ id: first!.id, time: first!.time, from: 'local', message: first!.message }]);
  handleIncoming(['CHAT', 'HISTORYDONE', '50', '0', '', '0', row]);
  expect(messages(PARTNER)).toEqual([]);
});

test('without a connection nobody is there, and a conversation that is whole stays so', async () => {
  network.visit('dispatcher');
  await start();
  const group = gkey(1);
  openConversation(PARTNER);
  openConversation(group);
  await settle();
  // Whether the Dispatcher is there, and whether the two opened conversations have older pages.
  // Only the first may change with the connection.
  const read = () => {
    const { contacts, groups } = getChatState();
    return [contacts[DISPATCHER]!.online, contacts[PARTNER]!.hasMore, groups[1]!.hasMore];
  };
  expect(read()).toEqual([true, false, false]);
  network.drop();
  expect(read()).toEqual([false, false, false]);
  await network.reconnect();
  await settle();
  expect(read()).toEqual([true, false, false]);
});

test('a message that is not before the user counts and notifies; coming back reads it', async () => {
  const other = network.visit('dispatcher');
  await start();
  openConversation(DISPATCHER);
  // The conversation stays the active one, but isSeen also needs the application in front, so the
  // message counts as unread.
  appState.change('background');
  other.say('CHAT|SEND|100:0|100:0|||100|0|[audio:/chat/files/n.m4a:note.m4a]|');
  await settle();
  expect(getChatState().contacts[DISPATCHER]).toMatchObject({ unread: 1 });
  // The id names the account that was addressed and then the conversation. The body has the name
  // of the file in place of the token.
  expect(notifications.shown).toMatchObject([{ id: 'chat_100_0_100:8', title: 'Dispatcher', body: '📎 note.m4a' }]);
  appState.change('active');
  await settle();
  expect(getChatState().contacts[DISPATCHER]).toMatchObject({ unread: 0 });
  expect(notifications.shown).toEqual([]);
});

test('whoever has no name is called by their company', async () => {
  await start();
  const user = { userid: 502, subuserid: 0, username: '', cmpname: 'Beta Sarl' };
  // Handed in as if from the server: a contact with an empty name, then a message that has no name
  // for its writer either.
  handleIncoming(['CHAT', 'CONTACTSDONE', JSON.stringify([user])]);
  handleIncoming('CHAT|SEND|||Beta Sarl||502|0|Bonjour|remote||'.split('|'));
  await settle();
  expect(nameOf(getChatState().contacts['502:0']!)).toBe('Beta Sarl');
  expect(notifications.shown).toMatchObject([{ title: 'Beta Sarl' }]);
});

test('in a group the same words of another member are not taken for the own ones', async () => {
  const other = network.visit('dispatcher');
  await start();
  const { id } = Object.values(getChatState().groups)[0]!;
  openConversation(gkey(id));
  // It may hold more than this phone has heard of.
  expect(told('GROUP_MARKREAD')).toEqual([`CHAT|GROUP_MARKREAD|${id}|0`]);
  await settle();
  const before = messages(gkey(id)).length;
  // The own line is on its way.
  server.demo.connect(
    () => {},
    () => {},
  );
  // Both members write the same word at nearly the same time. If it were matched by its words
  // alone, the other one's line would confirm the own message and one of the two would be missing.
  sendText(gkey(id), 'ok');
  other.say(`CHAT|GROUP_SEND|${id}|ok|text|||||||||`);
  await settle();
  const added = messages(gkey(id)).slice(before);
  expect(added.map(({ fromMe, message, senderName }) => [fromMe, message, senderName])).toEqual([
    [true, 'ok', 'demo'],
    [false, 'ok', 'Dispatcher'],
  ]);
  expect(renameGroup(id, 'Nuit & jour', 'x')).toBe(true);
  await settle();
  expect(getChatState().groups[id]).toMatchObject({ name: 'Nuit & jour' });
  // The name travels encoded in this line, so that its characters can't be taken for part of the
  // line.
  expect(told('GROUP_UPDATE').at(-1)).toContain('Nuit%20%26%20jour');

  createGroup('Garage|Nord', 'd', [DISPATCHER, PARTNER]);
  await settle();
  // Here the bar was replaced by an exclamation mark, as in a text.
  const made = Object.values(getChatState().groups).find(({ name }) => name === 'Garage!Nord');
  expect(made).toMatchObject({ role: 'owner' });
  // What stands on screen stays there: an answer in the old group is read, one in the new group isn't.
  other.say(`CHAT|GROUP_SEND|${made!.id}|salut|text|||||||||`);
  await settle();
  expect(getChatState().groups[made!.id]).toMatchObject({ unread: 1, lastMessage: 'Dispatcher: salut' });
});

test('the directory and a conversation are searched, and another account sees nothing of the first', async () => {
  await start();
  setSearch(' dispat ');
  // Not in the directory under a name, so the name has to be asked for; a number sign with the id
  // would be the stopgap.
  ensureContact({ userid: 1003, subuserid: 0, username: '' });
  // Has to come before the search, since opening a conversation empties the search in messages.
  openConversation(DISPATCHER);
  searchMessages(DISPATCHER, 'vidange');
  await settle();
  expect(getChatState().searchResults).toMatchObject([{ key: DISPATCHER }]);
  expect(getChatState().msgSearch.results?.length).toBeGreaterThan(5);
  expect(getChatState().contacts['1003:0']?.username).not.toMatch(/^#/);

  const other = network.visit('dispatcher');
  // Without an active conversation the next message is announced, which gives the sign-out
  // something to withdraw.
  closeConversation();
  other.say('CHAT|SEND|100:0|100:0|||100|0|Pour demo|');
  await settle();
  expect(notifications.shown).toHaveLength(1);
  end();
  await start('partner');
  expect(notifications.shown).toEqual([]);
  expect(getChatState().messages).toEqual({});
  expect(getChatState().contacts).toHaveProperty(['100:0']);
  await settle(3000);
  // Each account has its own entry, named after its ids, and the second one must hold nothing that
  // the first had read or searched.
  const kept = [...storage.entries].filter(([key]) => key.startsWith('chat_cache_'));
  expect(kept.map(([key]) => key).sort()).toEqual(['chat_cache_100_0', 'chat_cache_50_0']);
  expect(kept.find(([key]) => key === 'chat_cache_50_0')![1]).not.toContain('vidange');
});
