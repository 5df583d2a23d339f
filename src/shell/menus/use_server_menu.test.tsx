import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { I18nProvider } from '@/core/i18n';
import { networkStatus } from '@/core/server/network_status';
import { setCachedMenu } from '@/core/server/server_menu';
import { AuthContext, type Session } from '@/core/session/session_context';
import { useDemoServer } from '@/core/testing';
import { network } from '@/platform/network/index.fake';
import { storage } from '@/platform/storage/index.fake';

import { useServerMenu } from './use_server_menu';

const server = useDemoServer();
/** Long enough for a request to be sent again and to fail again. */
async function settled() {
  for (let second = 0; second < 10; second++) await act(() => jest.advanceTimersByTimeAsync(1000));
}

beforeEach(async () => {
  jest.useFakeTimers();
  await storage.set('torvane_lang', 'en');
});
afterEach(() => jest.useRealTimers());

/** The menu of an account, as the rows that it shows; the account can change while the screen stays. */
async function openMenu(accid: number) {
  let user = { accid, subid: -1 };
  const wrapper = ({ children }: { children: ReactNode }) => (
    <I18nProvider>
      <AuthContext value={{ user } as Session}>{children}</AuthContext>
    </I18nProvider>
  );
  const { result, rerender } = renderHook(useServerMenu, { wrapper });
  await settled();
  return {
    rows: () => result.current.sections.flatMap(({ items }) => items.map(({ label }) => label)),
    async change(next: number) {
      user = { accid: next, subid: -1 };
      rerender(undefined);
      await settled();
    },
  };
}

test('without a network the kept menu stays, until there is a network again', async () => {
  await server.signIn();
  await setCachedMenu(100, 'en', [{ na: 'Kept' }]);
  server.offline = true;
  networkStatus.start();
  await act(async () => network.report({ connected: false, internetReachable: false }));
  const { rows } = await openMenu(100);
  expect(rows()).toEqual(['Kept']);

  server.offline = false;
  await act(async () => network.report({ connected: true, internetReachable: true }));
  await settled();
  expect(rows()).toContain('Reporting');
  networkStatus.stop();
});

test('a general menu is shown when there is none of the account, until the server gives it', async () => {
  await server.signIn();
  server.offline = true;
  const { rows } = await openMenu(100);
  expect(rows()).toContain('Parametres');
  server.offline = false;
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  expect(rows()).toContain('Settings');
});

test('another account sees nothing of the former one, whose late answer is dropped', async () => {
  await server.signIn();
  const { rows, change } = await openMenu(100);
  expect(rows()).toContain('Reporting');

  let slow = true;
  const release = server.hold(({ params }) => slow && params.sys === 'GetMenu');
  await change(1001);
  expect(rows()).toEqual([]);
  slow = false;
  server.reply('GetMenu', { menu: [{ na: 'Of 1002' }] });
  await change(1002);
  release();
  await settled();
  expect(rows()).toEqual(['Of 1002']);
});
