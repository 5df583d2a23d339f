import { screen } from '@testing-library/react-native';

import { authApi } from '@/core/session/auth_api';
import type { PartnerAccount } from '@/core/session/partner_accounts';
import { useDemoServer } from '@/core/testing';
import { asRoute, press, settle, show, wait } from '@/kit/testing';
import { storage } from '@/platform/storage';

import { figuresOf, topClients } from './client_figures';
import { PartnerDashboardScreen } from './partner_dashboard_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const KEPT_AS = 'torvane_partner_accounts';
const client = (id: number, more: Partial<PartnerAccount> = {}): PartnerAccount => ({
  id,
  nm: `Client ${id}`,
  psu: 0,
  ty: 0,
  expire: -1,
  locked: 0,
  on: 0,
  cnt: 0,
  dis: 0,
  ...more,
});

test('a client that has expired and is locked is missing once among the active ones', () => {
  const clients = [client(1), client(2, { expire: -2, locked: 1 }), client(3, { expire: -2 })];
  expect(figuresOf(clients)).toMatchObject({ active: 1, expired: 2, locked: 1 });
});

test('the largest clients come first, equal ones in the order of the list', () => {
  const clients = [3, 5, 5, 0, 9, 1].map((cnt, at) => client(at, { cnt }));
  expect(topClients(clients).map(({ id }) => id)).toEqual([4, 1, 2, 0, 5]);
});

test('the clients of the last time show at once; what is kept of the new ones has no credentials', async () => {
  await server.signIn('partner');
  await storage.set(KEPT_AS, JSON.stringify([client(1, { nm: 'Kept client', cnt: 4, on: 1 })]));
  const release = server.hold('MultiLogin/list');
  await show(asRoute(PartnerDashboardScreen));
  expect(screen.getByText('1. Kept client')).toBeTruthy();
  expect(screen.getByText('25%')).toBeTruthy();
  release();
  await wait(0);
  expect(screen.queryByText('1. Kept client')).toBeNull();
  const kept = await storage.get(KEPT_AS);
  expect(kept).toContain('Demo Fleet');
  expect(kept).not.toContain('"tk"');
  expect(await storage.get(`${KEPT_AS}_ts`)).toBeNull();
});

test('an empty answer does not take the clients away that an earlier one has told of', async () => {
  await server.signIn('partner');
  server.reply('MultiLogin/list', { rows: [client(1)] });
  await show(asRoute(PartnerDashboardScreen));
  server.reply('MultiLogin/list', { rows: [] });
  await press('Refresh');
  await wait(0);
  expect(server.asked('MultiLogin/list')).toHaveLength(2);
  expect(screen.getByText('1. Client 1')).toBeTruthy();
});

test('a refusal is no partner without clients', async () => {
  await server.signIn('partner');
  server.reply('MultiLogin/list', 'Busy');
  await show(asRoute(PartnerDashboardScreen));
  expect(screen.getByText('Loading failed')).toBeTruthy();
  expect(screen.getByText('Busy')).toBeTruthy();
});

test('an answer that comes after the sign-out leaves nothing for the next partner', async () => {
  await server.signIn('partner');
  const release = server.hold('MultiLogin/list');
  await show(asRoute(PartnerDashboardScreen));
  await authApi.forget();
  release();
  await settle();
  expect(await storage.get(KEPT_AS)).toBeNull();
});

test('anybody else is told that it is for partners', async () => {
  await server.signIn('demo');
  await show(asRoute(PartnerDashboardScreen));
  expect(screen.getByText('Partner account required.')).toBeTruthy();
  expect(server.asked('MultiLogin/list')).toEqual([]);
});
