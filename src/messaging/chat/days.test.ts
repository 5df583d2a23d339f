/**
 * Three people write, forward and delete, to each other and in a group, on connections that go dead at any moment and
 * phones that die at any moment. Whatever happens, each text arrives once and in order, and all have the same in the end.
 */
import { record, text } from '@/core/server/read';

import { createDemo } from '../../../demo_server/answer';
import { conversationsOf, groupsOf, pairOf } from '../../../demo_server/chat/seed';
import type { Demo, DemoSocket } from '../../../demo_server/types';
import { previewOf } from './media_token';
import type { ChatMessage } from './records';

const DAYS = 200;
const PEOPLE = { '100:0': 'demo', '100:8': 'dispatcher', '100:9': 'c.mbarga' };
const GROUP = 'g:1';
/**
 * Repeated entries give the weight: of eight turns three write and two forward on average.
 */
const DOINGS = ['write', 'write', 'write', 'forward', 'forward', 'takeBack', 'see', 'lose'] as const;

let seed = 1;
/**
 * Yields the same numbers for the same seed, so a day that fails can be lived again by its number.
 */
const random = () => (seed = (seed * 16807) % 2147483647) / 2147483647;
const any = <T>(all: readonly T[]) => all[Math.floor(random() * all.length)]!;

let demo: Demo;
const phones: Phone[] = [];

/** Late both ways, in order, and at some time into nothing, which the application has to notice. */
class BadSocket {
  static readonly OPEN = 1;
  readyState = 0;
  hears = true;
  speaks = true;
  onopen?: () => void;
  onclose?: () => void;
  onmessage?: (event: { data: string }) => void;
  private readonly phone: Phone;
  private server?: DemoSocket;
  /**
   * The flags are looked at when a line arrives, so closing the socket also loses the lines that
   * are under way.
   */
  private readonly toServer = slowLine((line) => this.speaks && this.phone.reaches(line, this.server));
  private readonly toPhone = slowLine((data) => this.hears && this.onmessage?.({ data }));

  constructor(url: string) {
    this.phone = phones[Number(url.slice(-1))]!;
    this.phone.socket = this;
    setTimeout(() => {
      // A socket that was closed within its first 100 ms stays closed.
      if (this.readyState === 0) this.open();
    }, 100);
  }
  private open() {
    this.readyState = 1;
    this.server = demo.connect(this.toPhone, () => this.close());
    this.onopen?.();
  }
  send(line: string) {
    // What a socket makes of half characters.
    this.toServer(Buffer.from(line).toString());
  }
  /**
   * Tells the server once, and the application nothing. Only break calls onclose, so after a mere
   * close the application has to find out by itself.
   */
  close() {
    if (this.readyState === 1) this.server?.left();
    this.readyState = 3;
    this.hears = this.speaks = false;
  }
  break() {
    this.close();
    this.onclose?.();
  }
}

function slowLine(pass: (line: string) => void) {
  let due = 0;
  return (line: string) => {
    // A line is never due before the one ahead of it, which keeps the order whatever the delays
    // are.
    due = Math.max(due, Date.now() + random() * 800);
    setTimeout(() => pass(line), due - Date.now());
  };
}

/**
 * Imported when called and not at the top, so that each phone gets modules, and with them state,
 * of its own.
 */
const loadApp = async () => ({
  ...(await import('./connection')),
  ...(await import('./conversations')),
  ...(await import('./directory')),
  ...(await import('./sending')),
  ...(await import('./store')),
  ...(await import('@/core/socket/socket')),
  ...(await import('@/platform/storage/index.fake')),
});

/** One person with an application of their own. */
class Phone {
  socket?: BadSocket;
  /** What the server heard has to be what the person wrote, but for what was taken back before it went out. */
  heard: { key: string; message: string }[] = [];
  written: Pick<ChatMessage, 'key' | 'message' | 'localId'>[] = [];
  deleted: number[] = [];
  isCalm = true;
  private isDead = false;
  private end = () => {};

  constructor(
    readonly key: string,
    private readonly url: string,
    readonly app: Awaited<ReturnType<typeof loadApp>>,
  ) {
    const { storage } = app;
    // A dead phone stores nothing. A live one dies in one of twenty writes, just after the value
    // was stored, which leaves the application between two steps.
    storage.set = async (name, value) => {
      if (this.isDead) return;
      storage.entries.set(name, value);
      if (!this.isCalm && random() < 0.05) this.die();
    };
  }

  begin() {
    this.app.storage.reset();
    Object.assign(this, { written: [], heard: [], deleted: [], isDead: false });
    this.start();
  }
  private start() {
    this.isDead = false;
    const params = {
      sys: 'CheckAuth',
      auth_u: PEOPLE[this.key as keyof typeof PEOPLE],
      auth_p: 'demo',
      remoteapp: '1',
    };
    // Signs in anew at each start, straight through the demo server's answer, without the bad
    // line.
    const { session, token, username } = record(demo.answer({ method: 'GET', path: '/Helper', params }).body);
    const [userId = 0, subId = 0] = this.key.split(':').map(Number);
    const address = { url: this.url, userId, subId, userLevel: subId ? 1 : 0 } as const;
    this.app.wsManager.connect({ ...address, sessionId: text(session), accToken: text(token) });
    this.end = this.app.startChat({ userid: userId, subuserid: subId, username: text(username), cmpname: '' });
  }
  /** From now on nothing is kept and nothing goes out; the application is started again a little later. */
  die() {
    if (this.isDead) return;
    this.isDead = true;
    this.socket?.close();
    // Put off because die can be called from within a write to the storage; the code that is
    // writing finishes first. What stopping still writes is dropped, since the phone already
    // counts as dead.
    setTimeout(() => this.stop(), 0);
    setTimeout(() => this.start(), 2000);
  }
  stop() {
    this.end();
    this.app.wsManager.disconnect();
  }

  /**
   * Noted on arrival, so a line that got lost doesn't count and one that was repeated counts
   * twice. In CHAT|SEND|100:0|100:0|Demo|demo|100|0|ok| the text is the sixth field after the
   * addressee, rest[5].
   */
  reaches(line: string, server: DemoSocket | undefined) {
    const [, verb, to = '', ...rest] = line.split('|');
    if (verb === 'SEND') this.heard.push({ key: to, message: rest[5]! });
    if (verb === 'GROUP_SEND') this.heard.push({ key: `g:${to}`, message: rest[0]! });
    server?.receive(line);
  }

  conversations = () => [...Object.keys(PEOPLE).filter((key) => key !== this.key), GROUP];
  held = (key: string) => this.app.peek().messages[key] ?? [];
  see(key: string) {
    const [userid = 0, subuserid = 0] = key.split(':').map(Number);
    // Without the contact, opening would ask for no history.
    if (key !== GROUP) this.app.ensureContact({ userid, subuserid });
    this.app.openConversation(key);
  }

  act() {
    if (!this.isDead) this[any(DOINGS)](any(this.conversations()));
  }
  write(key: string) {
    this.see(key);
    const own = `${this.written.length} of ${this.key}`;
    // Four of seven are the same word, so the application can't tell its texts apart by their
    // words alone. The others carry a bar or half of an emoji, which change on the way.
    this.app.sendText(key, any(['ok', 'ok', 'ok', 'ok', own, `${own} a|b`, `${own} \ud83d`]));
    this.note(key);
  }
  forward(key: string) {
    const [message] = this.anyOf(any(this.conversations()));
    if (message && this.app.forwardMessage(message.message, key)) this.note(key);
  }
  private note(key: string) {
    const { message, localId } = this.held(key).at(-1)!;
    // Noted as the server will hear it: "a|b" as "a!b", and the half character as the replacement
    // character. The localId finds the text again if it is taken back.
    this.written.push({ key, localId, message: message.replace('|', '!').replace('\ud83d', '\ufffd') });
  }
  takeBack(key: string) {
    // A doubtful message may or may not have arrived, so nobody could say whether it belongs in
    // the list of what was written.
    const [message] = this.anyOf(key, ({ fromMe, isDoubtful }) => fromMe && !isDoubtful);
    if (!message || !this.app.deleteMessage(message)) return;
    // With an id it has arrived: it stays in the list of what was written, and its id must be gone
    // from the server in the end. Without one it must never arrive.
    if (message.id) this.deleted.push(message.id);
    else this.written = this.written.filter(({ localId }) => localId !== message.localId);
  }
  private anyOf(key: string, isMeant = (_message: ChatMessage) => true) {
    const last = this.held(key).slice(-9).filter(isMeant);
    return last.length ? [any(last)] : [];
  }
  lose() {
    const socket = this.socket!;
    // Only the break is told to the application. After the others it goes on with a socket that
    // says nothing, or into which its lines vanish.
    any([
      () => this.die(),
      () => socket.break(),
      () => (socket.hears = false),
      () => (socket.speaks = false),
      () => (socket.hears = socket.speaks = false),
    ])();
  }
}

async function pass(milliseconds: number) {
  for (let left = milliseconds; left > 0; left -= 250) {
    jest.advanceTimersByTime(Math.min(left, 250));
    // Advancing the clock runs timers but no promises, so a few turns are given to them after each
    // step. One big step would run later timers before the code that waits for earlier ones.
    for (let turn = 0; turn < 5; turn++) await null;
  }
}

beforeAll(async () => {
  jest.useFakeTimers();
  // Has to be in place before the applications are loaded and connect.
  Object.assign(globalThis, { WebSocket: BadSocket });
  for (const key of Object.keys(PEOPLE))
    await jest.isolateModulesAsync(async () => {
      // The address is made before the phone joins the list, so its number is the place the phone
      // will get. One is loaded after the other, which keeps the numbers apart.
      phones.push(new Phone(key, `ws://demo/${phones.length}`, await loadApp()));
    });
});
afterAll(() => jest.useRealTimers());

async function live(day: number) {
  seed = day * 7919;
  jest.setSystemTime(new Date(2026, 11, 28, 5));
  demo = createDemo();
  // The conversations of two begin empty; the group keeps what the demo has in it.
  conversationsOf(demo.world).clear();
  phones.forEach((phone) => phone.begin());
  await pass(5000);
  for (const phone of phones) phone.isCalm = false;
  for (let step = 0; step < 50; step++) {
    any(phones).act();
    await pass(100 + random() * 3000);
  }
  for (const phone of phones) phone.isCalm = true;
  // Nothing dies of a write any more, and the time is long enough for waits and repeats to come to
  // an end.
  await pass(70_000);
}

function compare(day: number, phone: Phone, key: string) {
  const { messages } = phone.app.peek();
  const shown = (messages[key] ?? []).map(({ id }) => id);
  // No entry as long as the two have not written to each other.
  const pair = conversationsOf(demo.world).get(pairOf(phone.key, key)) ?? [];
  const there = key === GROUP ? groupsOf(demo.world).get(1)!.messages : pair;
  const textsOf = (all: Phone['heard']) => all.filter((one) => one.key === key).map(({ message }) => message);
  const told = { day, who: phone.key, with: key };
  expect({
    ...told,
    arrived: textsOf(phone.heard),
    shown,
    inList: phone.app.peek().contacts[key]?.lastMessage,
    notDeleted: there.filter(({ id }) => phone.deleted.includes(id)),
  }).toEqual({
    ...told,
    arrived: textsOf(phone.written),
    shown: there.slice(-shown.length).map(({ id }) => id),
    inList: key === GROUP ? undefined : previewOf(there.at(-1)?.text ?? ''),
    notDeleted: [],
  });
}

// Each day has a fresh server and emptied phones. Before comparing, each conversation is opened
// once more, so that what the phones show has just been asked for; the phones are stopped before
// the next day begins.
test('whatever breaks, each text arrives once and in order, and what was deleted is gone', async () => {
  for (let day = 1; day <= DAYS; day++) {
    await live(day);
    for (const phone of phones) phone.conversations().forEach((key) => phone.see(key));
    await pass(5000);
    for (const phone of phones) for (const key of phone.conversations()) compare(day, phone, key);
    phones.forEach((phone) => phone.stop());
    await pass(100);
  }
}, 120_000);
