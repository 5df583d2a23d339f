import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { living, newest, useFakeSockets } from '@/core/socket/fake_socket';
import { AuthContext, type Session, type SessionUser } from '@/core/session/session_context';
import { useDemoServer } from '@/core/testing';
import { fakeNavigation, settle } from '@/kit/testing';

import { useAdminMonitoring } from './use_admin_monitoring';

const server = useDemoServer();
let user: SessionUser;

beforeEach(() => {
  jest.useFakeTimers();
  useFakeSockets();
  signInAs(56);
});
afterEach(() => {
  jest.advanceTimersByTime(1000);
  jest.useRealTimers();
});

function signInAs(accid: number, subid = -1) {
  user = { accid, subid, session: `login-${accid}`, token: `token-${accid}` } as SessionUser;
}

function open(accountId?: number) {
  const place = fakeNavigation();
  const wrapper = ({ children }: { children: ReactNode }) => (
    <AuthContext value={{ user } as unknown as Session}>
      <place.Provider>{children}</place.Provider>
    </AuthContext>
  );
  const hook = renderHook((id: number | undefined) => useAdminMonitoring(id), { wrapper, initialProps: accountId });
  return { ...hook, setFocused: (isFocused: boolean) => act(() => place.setFocused(isFocused)) };
}

function welcome() {
  const socket = newest();
  act(() => {
    socket.open();
    socket.say('Password for user', '+OK Welcome');
    jest.advanceTimersByTime(100);
  });
  return socket;
}

const listed = (sent: readonly string[]) => sent.filter((line) => line.startsWith('MLIST'));

test('a screen that closes before the web session is known neither holds nor releases', async () => {
  server.reply('TopBarAccount', { rows: [{ sessionid: 'live' }] });
  const console = open(301);
  await settle();
  const socket = welcome();
  expect(socket.sent[0]).toBe('jsession:live|56|-1|token-56');
  expect(listed(socket.sent)).toEqual(['MLIST;301']);

  const release = server.hold('TopBarAccount');
  open().unmount();
  release();
  await settle();
  expect(living()).toEqual([socket]);

  const second = open();
  await settle();
  console.unmount();
  expect(living()).toEqual([socket]);
  second.unmount();
  expect(living()).toEqual([]);
});

test('without an answer the session of the sign-in serves after ten seconds, once', async () => {
  const release = server.hold('TopBarAccount');
  const console = open();
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  expect(welcome().sent[0]).toBe('jsession:login-56|56|-1|token-56');
  release();
  await settle();
  console.unmount();
  expect(living()).toEqual([]);
});

test('when the web session has ended, the next attempt signs in with the one that the server knows by now', async () => {
  server.reply('TopBarAccount', { rows: [{ sessionid: 'morning' }] });
  const console = open();
  await settle();
  welcome().drop();
  server.reply('TopBarAccount', { rows: [{ sessionid: 'afternoon' }] });
  const attempt = async () => {
    await act(() => jest.advanceTimersByTimeAsync(10_000));
    const socket = newest();
    socket.open();
    socket.say('Password for user');
    return socket;
  };
  const refused = await attempt();
  refused.say('+ERROR Access denied');
  refused.drop();
  const next = await attempt();
  expect([refused, next].map(({ sent }) => sent[0])).toEqual([
    'jsession:morning|56|-1|token-56',
    'jsession:afternoon|56|-1|token-56',
  ]);
  expect(next.options).toEqual({ headers: { Cookie: 'JSESSIONID=afternoon' } });
  console.unmount();
});

test('another client account is asked for at once, over the same connection', async () => {
  const console = open(301);
  await settle();
  const socket = welcome();
  socket.say('--*;861;;56;T1;One;Ann;Douala;1;;5001;;7');
  await act(() => jest.advanceTimersByTimeAsync(100));
  const { locate } = console.result.current;
  expect(console.result.current.vehicles).toHaveLength(1);
  console.rerender(302);
  await act(() => jest.advanceTimersByTimeAsync(100));
  expect(console.result.current.vehicles).toEqual([]);
  expect(console.result.current.locate).toBe(locate);
  expect(listed(socket.sent)).toEqual(['MLIST;301', 'MLIST;302']);
  expect(living()).toEqual([socket]);
  console.unmount();
});

test('a console that was covered draws nothing meanwhile, and has its own account listed again afterwards', async () => {
  const covered = open(301);
  await settle();
  const socket = welcome();
  covered.setFocused(false);
  const before = covered.result.current;
  const above = open(302);
  await settle();
  act(() => {
    socket.say('--*;861;;302;T1;One;Ann;Douala;1;;5001;;7');
    jest.advanceTimersByTime(100);
  });
  expect(above.result.current.vehicles).toHaveLength(1);
  expect(covered.result.current).toBe(before);
  above.unmount();
  covered.setFocused(true);
  expect(listed(socket.sent)).toEqual(['MLIST;301', 'MLIST;302', 'MLIST;301']);
  covered.unmount();
});

test('after a change of user the socket signs in anew and forgets what the other one watched', async () => {
  const console = open();
  await settle();
  const before = welcome();
  act(() => console.result.current.requestVehicles(301));
  signInAs(57);
  console.rerender(undefined);
  expect(living()).toEqual([]);
  await settle();
  const socket = welcome();
  expect(socket).not.toBe(before);
  expect(listed(socket.sent)).toEqual(['MLIST;57']);
  console.unmount();
});

test('what a new user watches is kept when another screen opens before the socket does', async () => {
  const before = open(301);
  await settle();
  welcome();
  before.unmount();
  signInAs(57);
  const release = server.hold('TopBarAccount');
  const console = open(302);
  const above = open();
  release();
  await settle();
  expect(listed(welcome().sent)).toEqual(['MLIST;302']);
  above.unmount();
  console.unmount();
});
