import { fireEvent, screen } from '@testing-library/react-native';
import { createElement } from 'react';

import { CREDENTIAL_KEYS, tokenStorage } from '@/core/server/credentials';
import { authApi } from '@/core/session/auth_api';
import type { PartnerAccount } from '@/core/session/partner_accounts';
import { useDemoServer } from '@/core/testing';
import { settle, show } from '@/kit/testing';
import { storage } from '@/platform/storage';

import { findAccounts } from './account_list';
import { AccountSwitchScreen } from './account_switch_screen';

const server = useDemoServer();
const goBack = jest.fn();

async function open() {
  await show(createElement(AccountSwitchScreen, { navigation: { goBack, isFocused: () => true } } as never));
  await settle();
}

beforeEach(async () => {
  goBack.mockClear();
  await server.signIn('partner');
});

test('the list is fetched once in five minutes, kept without credentials, and a switch fetches the one it needs', async () => {
  await open();
  expect(server.asked('MultiLogin')).toHaveLength(1);
  expect(await storage.get('torvane_partner_accounts')).not.toContain('"tk"');
  screen.unmount();

  await open();
  expect(server.asked('MultiLogin')).toHaveLength(1);
  fireEvent.press(screen.getByRole('button', { name: /ID 1003/ }));
  fireEvent.press(screen.getByRole('button', { name: /ID 1005/ }));
  await settle();
  expect(server.asked('MultiLogin').length).toBeGreaterThan(1);
  const switches = server.asked(({ params }) => params.auth_u?.startsWith('xusw-') ?? false);
  expect(switches.map(({ params }) => [params.auth_u, params.auth_p === '-1'])).toEqual([
    [`xusw-${btoa('1003:50')}`, false],
  ]);
  expect(goBack).toHaveBeenCalledTimes(1);
});

test('the list can be asked for anew, also where no page can be pulled down', async () => {
  await open();
  fireEvent.press(screen.getByRole('button', { name: 'Refresh' }));
  await settle();
  expect(server.asked('MultiLogin')).toHaveLength(2);
});

test('a locked account cannot be entered, and an empty answer leaves what is shown', async () => {
  await open();
  fireEvent.press(screen.getByRole('button', { name: /ID 1013/ }));
  await settle();
  expect(server.asked(({ params }) => params.auth_u?.startsWith('xusw-') ?? false)).toHaveLength(0);
  const kept = await storage.get('torvane_partner_accounts');
  await storage.set('torvane_partner_accounts_ts', '0');
  screen.unmount();

  server.reply('MultiLogin', { success: true });
  await open();
  expect(screen.getByRole('button', { name: /ID 1003/ })).toBeTruthy();
  expect(await storage.get('torvane_partner_accounts')).toBe(kept);
});

test('a refused list is no empty one: what was fetched before stays, marked as old', async () => {
  await open();
  screen.unmount();
  await storage.set('torvane_partner_accounts_ts', '0');
  server.reply('MultiLogin', { success: false, msg: 'Busy' });
  await open();
  expect(screen.getByRole('button', { name: /ID 1003/ })).toBeTruthy();
  expect(screen.getByText('Busy')).toBeTruthy();
  screen.unmount();

  await storage.remove('torvane_partner_accounts');
  await open();
  expect(screen.getByText('Busy')).toBeTruthy();
  expect(screen.queryByText(/^0 accounts/)).toBeNull();
});

test('an answer that comes during the sign-out leaves nothing for the next partner', async () => {
  const release = server.hold('MultiLogin');
  await open();
  await authApi.forget();
  release();
  await settle();
  expect(await storage.get('torvane_partner_accounts')).toBeNull();
  expect(await storage.get('torvane_partner_accounts_ts')).toBeNull();
});

test.each([
  ['12', [12, 3, 7]],
  [' ', [12, 3, 7, 9]],
  ['GARAGE', [7]],
  ['nobody', []],
])('searching "%s"', (search, found) => {
  const accounts = [
    { id: 12, nm: 'Alpha' },
    { id: 3, nm: 'Bus 12' },
    { id: 7, nm: 'Garage 512' },
    { id: 9, nm: 'Zeta' },
  ] as PartnerAccount[];
  expect(findAccounts(accounts, search).map(({ id }) => id)).toEqual(found);
});

test('a refused switch is told, by the account that was meant', async () => {
  server.reply(({ params }) => params.auth_u?.startsWith('xusw-') ?? false, { success: false });
  await open();
  const row = screen.getByRole('button', { name: /ID 1003/ });
  fireEvent.press(row);
  await settle();
  expect(screen.getByText('Operation failed')).toBeTruthy();
  expect(row.props.accessibilityLabel).toContain(screen.getAllByRole('header').at(-1)!.props.children);
  expect(goBack).not.toHaveBeenCalled();
});

test('whoever leaves the list while a switch is out stays in the account', async () => {
  const release = server.hold(({ params }) => params.auth_u?.startsWith('xusw-') ?? false);
  await open();
  fireEvent.press(screen.getByRole('button', { name: /ID 1003/ }));
  await settle();
  screen.unmount();
  release();
  await settle();
  expect(tokenStorage.syncGet(CREDENTIAL_KEYS.ACC_ID)).toBe('50');
});
