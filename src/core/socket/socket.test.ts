/*
 * Runs the socket manager and its connection against fake sockets and a fake clock, so that hours
 * of outage pass at once. A test connects, lets the newest fake open, speak or drop, moves the
 * clock, and then counts the sockets made, those still living and the lines sent. Nothing opens or
 * closes by itself unless `trouble` is set, so each test decides when the server answers. The last
 * test puts the demonstration server behind a fake instead.
 */
import { appState } from '@/platform/app_state/index.fake';
import { notifications } from '@/platform/notifications/index.fake';
import * as page from '@/platform/page';

import { createDemo } from '../../../demo_server/answer';
import { integer, record, text } from '../server/read';
import { FakeSocket, living, newest, useFakeSockets } from './fake_socket';
import { WebSocketManager, type SocketSettings } from './socket';

const after = (milliseconds: number) => jest.advanceTimersByTime(milliseconds);

const settings = (userId = 56, changes: Partial<SocketSettings> = {}): SocketSettings => ({
  url: `wss://main/ws/${userId}`,
  userId,
  userLevel: 0,
  sessionId: `session-${userId}`,
  accToken: `token-${userId}`,
  ...changes,
});

let manager: WebSocketManager;

beforeEach(() => {
  jest.useFakeTimers();
  useFakeSockets();
  appState.reset();
  manager = new WebSocketManager();
});

afterEach(() => {
  jest.restoreAllMocks();
  // Clears the manager's timers while the fake clock that made them still runs.
  manager.destroy();
  jest.useRealTimers();
});

function connectAndOpen() {
  manager.connect(settings());
  newest().open();
  return newest();
}

test('signs in and answers the server', () => {
  manager.connect(settings(56, { userLevel: 1, subId: 7 }));
  manager.send('too early');
  newest().open();
  // The sign-in line goes out 3000 ms after the opening. 'too early' was sent before that and is
  // dropped, not queued.
  after(2999);
  expect(newest().sent).toEqual([]);
  after(1);
  newest().say('+Ok', 'ACNT|please');
  expect(newest().sent).toEqual(['ACNT|56|1|session-56|token-56|7', 'ACNT|56|1|session-56']);
});

test('a connection that answers stays; a dead one is left at once, whatever it reports later', () => {
  const heard: string[] = [];
  manager.onRaw((verb) => heard.push(verb));
  const socket = connectAndOpen();
  // Pings leave at 30, 60 and 90 seconds. The first two are answered; the third is not, so the
  // socket is given up at 100.
  after(30_000);
  socket.say('PONG 1');
  after(30_000);
  socket.say('PONG');
  after(30_000);
  expect(socket.sent.filter((line) => line === 'PING')).toHaveLength(3);
  expect(manager.isConnected).toBe(true);

  // Other lines are no answer to a ping: this one is heard, yet the pong timer runs on.
  socket.say('ALARM|301');
  after(10_000);
  expect(manager.isConnected).toBe(false);
  // An opened socket resets the attempts to 0, so the first wait is 5000 × 1.5^-1, about 3333.3
  // ms.
  after(3334);
  newest().open();
  socket.say('ALARM|302');
  socket.drop();
  after(30_000);
  newest().say('PONG');
  after(29_000);
  expect(heard).toEqual(['ALARM']);
  expect(living()).toEqual([newest()]);
  expect(FakeSocket.made).toHaveLength(2);
  expect(newest().sent.filter((line) => line === 'PING')).toHaveLength(1);
});

test('a server that drops the connection thirty times gets one new socket each time, and no line is heard twice', () => {
  const heard: string[] = [];
  manager.onAlarm((alarm) => heard.push(alarm.alarmType));
  connectAndOpen();
  const expected: string[] = [];
  for (let turn = 0; turn < 30; turn++) {
    const left = newest();
    left.say(`ALARM|${turn}`);
    expected.push(String(turn));
    left.drop();
    after(3334);
    expect(living()).toHaveLength(1);
    newest().open();
    // The old fake still has its handlers; the connection ignores them because it holds another
    // socket by now.
    left.say('ALARM|late');
    left.drop();
  }
  after(3000);
  expect(heard).toEqual(expected);
  expect(FakeSocket.made).toHaveLength(31);
  expect(newest().sent).toEqual(['ACNT|56|0|session-56|token-56|0']);
});

test.each(['unreachable', 'refused'] as const)(
  'a server that is %s is tried until it is back, ever more rarely',
  (trouble) => {
    FakeSocket.trouble = trouble;
    manager.connect(settings());
    after(5 * 3_600_000);
    const { attempts } = FakeSocket;
    // Rounds down to tens of milliseconds, since a failure that comes by a timer can add a little
    // to the wait.
    const waits = attempts.slice(1).map((moment, at) => Math.floor((moment - attempts[at]!) / 10) * 10);
    expect(waits.slice(0, 3)).toEqual([5000, 7500, 11_250]);
    expect(waits.length).toBeGreaterThan(300);
    // The waits grow by half, 5000 × 1.5^n: the seventh is about 56 953 ms, and from the eighth on
    // the limit of 60 000 holds.
    expect(new Set(waits.slice(8))).toEqual(new Set([60_000]));

    appState.change('background');
    appState.change('active');
    // There is one attempt more than there are waits; the return to the foreground adds another at
    // once and starts the waits again at 5000 ms.
    expect(FakeSocket.attempts).toHaveLength(waits.length + 2);
    after(5000);
    expect(FakeSocket.attempts).toHaveLength(waits.length + 3);
  },
);

test('an attempt that hangs is given up for a new one', () => {
  manager.connect(settings());
  const [hanging] = FakeSocket.made;
  // After 30 seconds without opening the attempt is given up, and its successor follows 5000 ms
  // later.
  after(30_000);
  after(5000);
  expect(FakeSocket.made).toHaveLength(2);
  // Opens although already closed, as on Android; the connection must close it again, or two
  // sockets would live.
  hanging?.open();
  expect(living()).toEqual([newest()]);
});

test('in the background the heartbeat rests; from the return on a connection that died is found out', () => {
  const socket = connectAndOpen();
  appState.change('background');
  after(600_000);
  expect(socket.sent).not.toContain('PING');
  // The return pings at once instead of waiting 30 seconds, and starts the heartbeat anew.
  appState.change('active');
  expect(socket.sent).toContain('PING');
  socket.say('PONG');
  after(30_000);
  expect(manager.isConnected).toBe(true);
  after(10_000);
  expect(manager.isConnected).toBe(false);
  after(3334);
  expect(living()).toEqual([newest()]);
  expect(newest()).not.toBe(socket);
});

test('a connection lost in the background is opened on return, once', () => {
  // The drop has already set a reconnect timer. Opening on return clears it, or the 20 seconds
  // below would bring a third socket.
  connectAndOpen().drop();
  appState.change('background');
  appState.change('active');
  expect(living()).toHaveLength(1);
  newest().open();
  after(20_000);
  expect(FakeSocket.made).toHaveLength(2);

  appState.change('background');
  // Lost while in the background, the socket gets no reconnect timer; only the return opens a new
  // one.
  newest().drop();
  after(600_000);
  expect(living()).toHaveLength(0);
  appState.change('active');
  expect(living()).toHaveLength(1);
});

test('a hidden browser window, which no push reaches, opens a lost connection by itself', () => {
  // With a page origin the connection never rests, so the ping at 30 seconds, the timeout at 40
  // and the reconnect all happen while hidden.
  jest.spyOn(page, 'pageOrigin').mockReturnValue('https://fleet.example');
  connectAndOpen();
  appState.change('background');
  after(30_000);
  expect(newest().sent).toContain('PING');
  after(10_000 + 3334);
  expect(FakeSocket.made).toHaveLength(2);
  expect(living()).toEqual([newest()]);
});

test('a switch of account in the middle of a reconnect leaves nothing of the old account', () => {
  connectAndOpen().drop();
  after(3334);
  const opening = newest();
  manager.disconnect();
  manager.connect(settings(789));
  const current = newest();
  opening.open();
  current.open();
  opening.drop();
  // Long enough for the sign-in at 3 seconds and the ping at 30, but short of the pong timeout at
  // 40.
  after(33_000);
  current.say('PONG');
  expect(living()).toEqual([current]);
  expect(opening.sent).toEqual([]);
  expect(current.sent).toEqual(['ACNT|789|0|session-789|token-789|0', 'PING']);
  expect(FakeSocket.made).toHaveLength(3);

  // Without a `disconnect` before it, `connect` must let go of the old socket itself.
  manager.connect(settings(1234));
  expect(living()).toEqual([newest()]);
});

test('after a sign-out nothing opens a socket', () => {
  const socket = connectAndOpen();
  manager.disconnect();
  socket.drop();
  appState.change('background');
  appState.change('active');
  after(600_000);
  expect(living()).toEqual([]);
  expect(FakeSocket.made).toHaveLength(1);
});

test('only a socket that the server has let in takes what must not be lost', () => {
  const told: boolean[] = [];
  manager.onSignIn(() => told.push(manager.isSignedIn));
  const socket = connectAndOpen();
  expect([manager.isConnected, manager.isSignedIn]).toEqual([true, false]);
  // The manager marks itself signed in before it passes '+Ok' on, so a listener may send at once.
  manager.onRaw((verb) => verb === '+Ok' && manager.isSignedIn && manager.send('HELLO'));
  socket.say('+Ok');
  expect(socket.sent).toContain('HELLO');
  socket.drop();
  // The successor is never opened and is given up too, but listeners hear only of changes, so
  // `told` gets no second false.
  after(60_000);
  newest().open();
  expect([manager.isConnected, manager.isSignedIn]).toEqual([true, false]);
  expect(told).toEqual([true, false]);
});

test('a ride message notifies as it was written, once', async () => {
  notifications.reset();
  const socket = connectAndOpen();
  const line = 'RIDE|CHAT|44|1|2|Driver|See you 12/05|MID:9';
  socket.say(line, line);
  // Lets the promises behind the notification settle; a second notification would fail the match,
  // which compares the array's length too.
  await jest.advanceTimersByTimeAsync(0);
  expect(notifications.shown).toMatchObject([{ id: 'chat_44', title: 'Driver', body: 'See you 12/05' }]);
});

test('speaks with the demonstration server', () => {
  const demo = createDemo();
  const params = { sys: 'CheckAuth', auth_u: 'demo', auth_p: 'demo', remoteapp: '1' };
  const account = record(demo.answer({ method: 'GET', path: '/Helper', params }).body);
  const heard = new Set<string>();
  manager.onRaw((verb) => heard.add(verb));
  const userId = integer(account.accid);
  manager.connect(settings(userId, { sessionId: text(account.session), accToken: text(account.token) }));
  const socket = newest();
  const line = demo.connect(
    (said) => socket.say(said),
    () => socket.drop(),
  );
  // From here on, what the manager sends reaches the demonstration server, whose answers come back
  // through `say`.
  socket.send = (said) => line.receive(said);
  socket.open();
  for (let second = 0; second < 120; second++) {
    after(1000);
    demo.advance();
  }
  expect(manager.isConnected).toBe(true);
  expect([...heard]).toEqual(expect.arrayContaining(['+Ok', 'POSITION']));
  // Had a ping gone unanswered for 10 seconds, a second socket would have been made within these
  // two minutes.
  expect(FakeSocket.made).toHaveLength(1);
});
