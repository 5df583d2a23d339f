import { screen } from '@testing-library/react-native';

import { tokenStorage } from '@/core/server/credentials';
import { living, newest, useFakeSockets } from '@/core/socket/fake_socket';
import { wsManager } from '@/core/socket/socket';
import { useDemoServer } from '@/core/testing';
import { asRoute, press, show, type, wait } from '@/kit/testing';

import { identitySummary } from './identity';
import { createLog } from './log';
import { WsDebugScreen } from './ws_debug_screen';

useDemoServer();
beforeEach(() => {
  jest.useFakeTimers();
  useFakeSockets();
});
afterEach(() => {
  wsManager.disconnect();
  jest.useRealTimers();
});

const CREDENTIALS = { token: 'token-of-twenty-char', session: 'session-0123456789', accountId: 100, subId: -1 };

async function open() {
  await tokenStorage.set(CREDENTIALS);
  wsManager.connect({ url: 'wss://main', userId: 100, userLevel: 0, sessionId: 's', accToken: 't' });
  newest().open();
  await show(asRoute(WsDebugScreen));
  await wait(200);
}

test('the log holds the newest 200 lines, goes on counting when it is cleared, and tells many at once', () => {
  const log = createLog();
  const told = jest.fn();
  log.subscribe(told);
  for (let line = 1; line <= 201; line++) log.add('in', `line ${line}`);
  jest.advanceTimersByTime(200);
  expect(told).toHaveBeenCalledTimes(1);
  expect([log.get().length, log.get()[0]?.text]).toEqual([200, 'line 2']);
  log.clear();
  jest.advanceTimersByTime(200);
  expect(log.get()).toMatchObject([{ key: 202, text: 'Log effacé' }]);
});

test('the login line is sent whole, and shown without its secrets', async () => {
  await open();
  await press('ACNT');
  expect(newest().sent.at(-1)).toBe('ACNT|100|0|session-0123456789|token-of-twenty-char|-1');
  expect(screen.getByText('ACNT|100|0|session-01…|token-of-twe…(20c)|-1')).toBeTruthy();
  expect(screen.queryByText(/0123456789|twenty/)).toBeNull();
  await tokenStorage.clear();
  expect(await identitySummary()).toBe('acc=0 sub=-1 partner=0 pti=0 token=VIDE sess=VIDE');
});

test('a reconnection opens another socket, whose lines come in as before; without one nothing is sent', async () => {
  await open();
  const first = newest();
  first.say('HELLO|1');
  await press('RECO', 'OK');
  expect(living()).toEqual([]);
  type('Custom message (e.g. CHAT|GETLIST)', ' CHAT|GETLIST');
  await press('Send');
  expect(screen.getByText('WS pas connecté, send ignoré:  CHAT|GETLIST')).toBeTruthy();
  await wait(8000);
  expect(newest()).not.toBe(first);
  newest().open();
  newest().say('HELLO|2');
  type('Custom message (e.g. CHAT|GETLIST)', ' CHAT|GETLIST');
  await press('Send');
  expect(newest().sent).toContain(' CHAT|GETLIST');
  for (const line of ['HELLO|1', 'HELLO|2']) expect(screen.getByText(line)).toBeTruthy();
  expect(screen.getByText('Compteurs: ◀ 2 reçus · ▶ 1 envoyés · ✗ 1 err')).toBeTruthy();
});
