import { FakeSocket, living, newest, useFakeSockets } from '@/core/socket/fake_socket';
import { appState } from '@/platform/app_state/index.fake';

import { AdminSocket, type AdminSocketConfig } from './admin_socket';

const after = (milliseconds: number) => jest.advanceTimersByTime(milliseconds);

const user = (accid = 56, changes: Partial<AdminSocketConfig> = {}): AdminSocketConfig => ({
  accid,
  subid: -1,
  session: `session-${accid}`,
  token: `token-${accid}`,
  ...changes,
});

let admin: AdminSocket;

beforeEach(() => {
  jest.useFakeTimers();
  useFakeSockets();
  appState.reset();
  admin = new AdminSocket();
});

afterEach(() => {
  jest.useRealTimers();
});

/** What the screens see, once it has been published. */
function seen() {
  after(100);
  return admin.getSnapshot();
}

function signIn(socket = newest()) {
  socket.open();
  socket.say('login:', `Password for user 56:`, '+OK Welcome\r\n');
  return socket;
}

test('answers the prompts with the web session, then asks for what the screens show', () => {
  admin.retain(user(56, { subid: 7 }));
  expect(newest().url).toMatch(/^wss?:.*\/ws\/WebClient$/);
  expect(newest().options).toEqual({ headers: { Cookie: 'JSESSIONID=session-56' } });
  expect(seen().status).toBe('connecting');
  newest().open();
  expect(seen().status).toBe('authenticating');
  newest().say('login:', 'Password for user 56:', '+OK who', '+OK Welcome');
  expect(newest().sent).toEqual(['uid:56', 'jsession:session-56|56|7|token-56', 'MLIST;56', 'MFAILED', 'MAIRTIME']);
  expect(seen()).toMatchObject({ status: 'connected', isAdmin: false, console: [] });
});

test('the operator is shown the pool too; without a web session there is no cookie', () => {
  admin.retain(user(1, { session: '' }));
  expect(newest().options).toBeUndefined();
  expect(signIn().sent.slice(1)).toEqual(['jsession:|1|-1|token-1', 'MLIST;1', 'MFAILED', 'MAIRTIME', 'MPOOL']);
  expect(seen().isAdmin).toBe(true);
});

test('a refusal is for people to read, and whoever hangs at the door is let go', () => {
  admin.retain(user());
  newest().open();
  newest().say('login:', '+ERROR Access denied');
  expect(seen()).toMatchObject({ status: 'authenticating', console: ['+ERROR Access denied'] });
  after(30_000);
  expect(living()).toEqual([]);
  expect(seen().status).toBe('disconnected');
});

test('screens share one connection; the last to leave closes it, and nothing stays', () => {
  admin.retain(user());
  const socket = signIn();
  socket.say('+++SVR 10.0.0.5 Douala [Online]', '***CNT=10.0.0.5:12', '***FAILED=86|T1', 'free text');
  admin.retain(user(57));
  admin.release();
  expect(living()).toEqual([socket]);
  expect(seen()).toMatchObject({ status: 'connected', totalConnected: 12 });
  admin.release();
  admin.release();
  expect(living()).toEqual([]);
  const nothing = { status: 'idle', servers: [], totalConnected: 0, failedLogins: [], console: [], consoleBytes: 0 };
  expect(seen()).toMatchObject(nothing);

  socket.say('too late');
  socket.drop();
  after(600_000);
  expect(seen()).toMatchObject(nothing);
  expect(FakeSocket.made).toHaveLength(1);
  admin.retain(user());
  expect(living()).toHaveLength(1);
});

test('an unreachable server is tried thirty times more, ever more rarely; the user and a new screen try at once', () => {
  FakeSocket.trouble = 'unreachable';
  admin.retain(user());
  after(3_600_000);
  const { attempts } = FakeSocket;
  const waits = attempts.slice(1).map((moment, at) => Math.floor((moment - attempts[at]!) / 10) * 10);
  expect(waits).toHaveLength(30);
  expect(waits.slice(0, 3)).toEqual([5000, 7500, 11_250]);
  expect(waits.slice(7)).toEqual(Array(23).fill(60_000));

  admin.retry();
  expect(FakeSocket.attempts).toHaveLength(32);
  after(1000);

  FakeSocket.trouble = undefined;
  admin.retain(user(57));
  expect(FakeSocket.attempts).toHaveLength(33);
  expect(signIn().sent[0]).toBe('uid:57');
});

test('a dead connection is found out and replaced; what the old one reports later changes nothing', () => {
  admin.retain(user());
  const dead = signIn();
  admin.requestVehicles(301);
  after(30_000);
  dead.say('PONG 1');
  after(30_000);
  expect(dead.sent.filter((line) => line === 'PING')).toHaveLength(2);
  after(10_000);
  expect(seen().status).toBe('disconnected');
  after(5000);
  const next = signIn();
  dead.drop();
  dead.say('***FAILED=86|T1');
  expect(next.sent).toContain('MLIST;301');
  expect(seen()).toMatchObject({ status: 'connected', failedLogins: [] });
  expect(living()).toEqual([next]);
});

test('the heartbeat rests in the background and goes on afterwards, but never speaks before the sign-in', () => {
  admin.retain(user());
  newest().open();
  appState.change('background');
  appState.change('active');
  expect(newest().sent).toEqual([]);
  const socket = signIn();
  socket.sent.length = 0;
  appState.change('background');
  after(600_000);
  expect(socket.sent).toEqual([]);
  appState.change('active');
  expect(socket.sent).toEqual(['PING']);
  after(10_000);
  expect(living()).toEqual([]);
});

test('commands reach the server in its own form, and nowhere while nobody listens', () => {
  admin.locate(12);
  admin.retain(user());
  const { sent } = signIn();
  sent.length = 0;
  admin.sendDeviceCmd(12, 'AT;1;2');
  admin.sendDeviceSms(12, 'a;b|c');
  admin.sendUcm('LOCATE', 12, '');
  admin.sendUcm('OUTPUT_SET', 12, 'n=1;state=0');
  admin.ucmCapabilities(12);
  admin.ucmHelp();
  expect(sent).toEqual([
    'mcmd;12#AT@@1@@2',
    'msend;12|a;b|c',
    'MUCM;LOCATE;12',
    'MUCM;OUTPUT_SET;12;n=1;state=0',
    'MUCM;CAPJSON;12',
    'MUCM;HELP',
  ]);
});
