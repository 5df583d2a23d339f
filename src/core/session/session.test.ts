import { push } from '@/platform/push/index.fake';
import { secureStore } from '@/platform/secure_store/index.fake';
import { storage } from '@/platform/storage/index.fake';

import { tokenStorage } from '../server/credentials';
import { registerCache } from '../state/caches';
import { useDemoServer } from '../testing';
import { authApi } from './auth_api';
import { listPartnerAccounts, type PartnerAccount } from './partner_accounts';
import { createSession, type SessionStore } from './session_store';

const PARTNER = 50;
const MINUTE = 60_000;

const server = useDemoServer();
let session: SessionStore;
let stop: () => void;

const user = () => session.state().user;
const pass = (milliseconds = 0) => jest.advanceTimersByTimeAsync(milliseconds);
const kept = () => JSON.stringify([...storage.entries, ...secureStore.secrets]);

/** The application starts, with whatever the device holds. */
function start() {
  stop?.();
  tokenStorage.clearCache();
  session = createSession();
  stop = session.start();
  return pass();
}

async function enterAsPartner() {
  await start();
  await session.login('partner', 'demo');
  const clients = await listPartnerAccounts();
  return clients as [PartnerAccount, PartnerAccount];
}

const enter = ({ id, nm, tk, psu }: PartnerAccount) => session.switchAccount(id, nm, tk, psu);

beforeEach(() => {
  jest.useFakeTimers({ now: new Date('2026-03-02T08:00:00') });
  push.reset();
});
afterEach(() => stop());

describe('signing in', () => {
  beforeEach(start);

  test('with a password', async () => {
    expect(session.state()).toMatchObject({ user: null, initialized: true });
    const signingIn = session.login('demo', 'demo');
    expect(session.state().loading).toBe(true);
    expect(await signingIn).toBe(true);
    expect(session.state()).toMatchObject({ loading: false, error: null, user: { accid: 100, company: 'Demo Fleet' } });
    expect(tokenStorage.syncGet('torvane_token')).toBe(user()!.token);
    expect(JSON.stringify([...storage.entries])).not.toContain(user()!.token);
  });

  test.each([
    [{ msg: 'captcha' }, 'Code de securite incorrect'],
    [{ msg: 'expired' }, 'Votre compte a expire'],
    [{ msg: 'login' }, 'Identifiant ou mot de passe incorrect'],
    [undefined, 'Identifiant ou mot de passe incorrect'],
  ])('a password refused for %j', async (errors, message) => {
    server.reply('CheckAuth', { success: false, errors });
    expect([await session.login('demo', 'no'), session.state().error]).toEqual([false, message]);
    expect(user()).toBeNull();
  });

  test('with a code by SMS', async () => {
    await authApi.requestOTP('690000100');
    expect([await session.loginWithOTP('690000100', '000000'), session.state().error]).toEqual([
      false,
      'Code incorrect',
    ]);
    expect(await session.loginWithOTP('690000100', '123456')).toBe(true);
    expect(session.state()).toMatchObject({ error: null, user: { accid: 100 } });
  });

  test.each([
    ['loginWithOTP', { message: 'PHONE_NOT_FOUND' }, 'Numéro non enregistré'],
    ['loginWithOTP', { message: 'CODE_EXPIRED' }, 'Code expiré, demandez un nouveau code'],
    ['loginWithOTP', { message: 'TOO_MANY_ATTEMPTS' }, 'Trop de tentatives, demandez un nouveau code'],
    ['loginWithOTP', {}, 'Code incorrect'],
    ['loginWithTaxiOTP', { msg: 'code_expired' }, 'Code expiré, redemandez-en un'],
    ['loginWithTaxiOTP', { msg: 'too_many_attempts' }, 'Trop de tentatives'],
    ['loginWithTaxiOTP', { msg: 'invalid_code' }, 'Code incorrect'],
    ['loginWithTaxiOTP', { msg: 'no_code_requested' }, "Demandez d'abord un code"],
    ['loginWithTaxiOTP', {}, 'Vérification échouée'],
  ] as const)('%s refused with %j', async (way, reply, message) => {
    server.reply('OTPVerify', { success: false, ...reply });
    expect([await session[way]('690000100', '1'), session.state().error]).toEqual([false, message]);
  });

  test.each([undefined, 0, -1, 'none'])('a success for the account %s signs nobody in, in any way', async (accid) => {
    const nobody = { success: true, token: 'of-nobody', accid };
    await session.login('partner', 'demo');
    const before = user();
    server.reply('CheckAuth', nobody);
    server.reply('OTPVerify', nobody);
    expect(await session.switchAccount(1001, 'Client')).toBe(false);
    await start();
    expect(user()).toEqual(before);
    await session.logout();
    for (const way of ['login', 'loginWithOTP', 'loginWithTaxiOTP'] as const) {
      expect(await session[way]('690000100', '123456')).toBe(false);
      expect(session.state()).toMatchObject({ user: null, loading: false, error: expect.any(String) });
    }
    expect(kept()).not.toContain(nobody.token);
  });

  test('without a network', async () => {
    server.offline = true;
    const signingIn = session.login('demo', 'demo');
    await pass(2000);
    expect(await signingIn).toBe(false);
    expect(session.state()).toMatchObject({ error: 'Erreur de connexion au serveur', loading: false });
  });

  test('behind a page that the network puts in the way', async () => {
    server.reply('CheckAuth', '<html>Accept the terms to go online</html>');
    expect(await session.login('demo', 'demo')).toBe(false);
    expect(session.state().error).toBe('Erreur de connexion au serveur');
  });
});

describe('a partner', () => {
  test('goes from client to client and back, always as itself', async () => {
    const [first, second] = await enterAsPartner();
    for (const client of [first, second]) {
      expect(await enter(client)).toBe(true);
      expect(user()).toMatchObject({ accid: client.id, company: client.nm, originalPartnerId: PARTNER });
    }
    const [, , last] = server.asked((request) => Boolean(request.params.auth_u));
    expect(last!.params).toMatchObject({ auth_u: `xusw-${btoa(`${second.id}:${PARTNER}`)}`, acc_id: `${first.id}` });
    expect(await session.switchAccount(PARTNER, 'Levant Partners')).toBe(true);
    expect(user()!.accid).toBe(PARTNER);
  });

  test('without a partner id switches by its account id', async () => {
    await start();
    server.reply('CheckAuth', { success: true, token: 'token', accid: 56, pid: -1 });
    await session.login('partner', 'demo');
    await session.switchAccount(1234, 'Client');
    const [, last] = server.asked((request) => Boolean(request.params.auth_u));
    expect(last!.params.auth_u).toBe(`xusw-${btoa('1234:56')}`);
  });

  test('stays where it is when the switch is refused', async () => {
    const [first] = await enterAsPartner();
    const before = user();
    expect(await session.switchAccount(first.id, first.nm, 'wrong')).toBe(false);
    expect(session.state()).toMatchObject({ user: before, loading: false, error: null });
  });

  test('leaves nothing of one account to the next', async () => {
    const clear = jest.fn();
    registerCache(clear);
    const [first] = await enterAsPartner();
    await pass();
    clear.mockClear();
    const [token, release] = [user()!.token, server.hold('SwitchJsLanguage')];
    server.reply('GetMenu', { menu: [{ na: 'Of whoever is signed in by then' }] });
    await enter(first);
    expect(clear).toHaveBeenCalledTimes(1);
    // The client's menu is asked for only after the partner has gone back.
    await session.switchAccount(PARTNER, 'Levant Partners');
    release();
    await pass();
    expect(storage.entries.has(`torvane_menu_raw_${PARTNER}_fr`)).toBe(true);
    expect(storage.entries.has(`torvane_menu_raw_${first.id}_fr`)).toBe(false);
    expect(kept()).not.toContain(token);
  });
});

describe('the start', () => {
  async function signedInBefore() {
    await start();
    await session.login('demo', 'demo');
    await pass();
    server.requests.length = 0;
  }

  test('shows the stored user at once, and keeps them without a network', async () => {
    await signedInBefore();
    const before = user();
    server.offline = true;
    await start();
    expect(session.state()).toMatchObject({ initialized: true, user: before });
    await pass(5 * MINUTE);
    expect(user()).toEqual(before);
  });

  test('with a token alone waits for the server', async () => {
    await signedInBefore();
    storage.entries.delete('torvane_user_session');
    const release = server.hold('CheckAuth');
    await start();
    expect(session.state()).toMatchObject({ initialized: false, user: null });
    release();
    await pass();
    expect(session.state()).toMatchObject({ initialized: true, user: { accid: 100 } });
    expect(storage.entries.has('torvane_user_session')).toBe(true);
  });

  test('without a token asks to sign in again', async () => {
    await signedInBefore();
    secureStore.reset();
    await start();
    expect(session.state()).toMatchObject({ initialized: true, user: null });
    expect(server.requests).toEqual([]);
  });

  test('with a record of no account asks the server who is signed in', async () => {
    await signedInBefore();
    storage.entries.set('torvane_user_session', JSON.stringify({ accid: -1 }));
    server.offline = true;
    await start();
    await pass(2000);
    expect(session.state()).toMatchObject({ initialized: true, user: null });
  });

  test.each([
    ['account', { accid: 1001, subid: -1 }],
    ['sub-user', { accid: 100, subid: 7 }],
  ])('shows the account of its token, though another window has stored another %s', async (_, other) => {
    await signedInBefore();
    const before = user();
    storage.entries.set('torvane_user_session', JSON.stringify({ ...other, company: 'Of the other window' }));
    const release = server.hold('GetLS');
    await start();
    expect(user()).toMatchObject({ accid: 100, subid: -1, company: '', token: before!.token });
    release();
    await pass();
    expect(user()).toEqual(before);
  });

  test('with broken storage still lets somebody sign in', async () => {
    storage.failing = true;
    await start();
    expect(session.state()).toMatchObject({ initialized: true, user: null });
  });

  test("takes over an earlier version's record", async () => {
    await signedInBefore();
    const { token, session: id } = user()!;
    const record = { accid: 100, subid: 0, username: 'demo', partnerId: 50, originalPartnerId: 0, token, session: id };
    storage.reset();
    secureStore.reset();
    storage.entries.set('torvane_user_session', JSON.stringify(record));
    server.offline = true;
    await start();
    expect(user()).toMatchObject({ accid: 100, originalPartnerId: 50, token, session: id });
    expect(JSON.stringify([...storage.entries])).not.toMatch(new RegExp(`${token}|${id}`));
  });

  test.each([
    ['a sign-out', () => session.logout(), null],
    ['a switch', () => session.switchAccount(1001, 'Client'), 1001],
  ])('its session check, answered after %s, brings nobody back', async (_, leave, account) => {
    await start();
    await session.login('partner', 'demo');
    const release = server.hold(({ params }) => params.sys === 'CheckAuth' && !params.auth_u);
    await start();
    expect(user()!.accid).toBe(PARTNER);
    const old = user()!.token;
    await leave();
    release();
    await pass();
    expect(user()?.accid ?? null).toBe(account);
    expect(tokenStorage.syncGet('torvane_accid')).toBe(account ? `${account}` : '');
    expect(kept()).not.toContain(old);
  });
});

test('the session is kept alive every 150 s, until the sign-out', async () => {
  await start();
  await session.login('demo', 'demo');
  await pass(301_000);
  expect(server.asked('GetLS')).toHaveLength(2);
  await session.logout();
  await pass(10 * MINUTE);
  expect(server.asked('GetLS')).toHaveLength(2);
});

describe('signing out', () => {
  test.each([
    ['without a network', () => (server.offline = true), 2000],
    ['over a network that hangs', () => server.hold('DoLogout'), 62_000],
  ])('%s forgets everything here', async (_, cut, time) => {
    await enterAsPartner();
    storage.entries.set('torvane_partner_accounts', '[]');
    const { token } = user()!;
    cut();
    const leaving = session.logout();
    await pass(time);
    await leaving;
    expect([user(), tokenStorage.syncGet('torvane_token'), secureStore.secrets.size]).toEqual([null, '', 0]);
    expect([...storage.entries.keys()].filter((key) => /accid|session|partner/.test(key))).toEqual([]);
    expect(kept()).not.toContain(token);
    await start();
    expect(user()).toBeNull();
  });

  test('twice at once does not end the session of whoever comes next', async () => {
    await start();
    await session.login('demo', 'demo');
    const release = server.hold('DoLogout');
    const both = Promise.all([session.logout(), session.logout()]);
    await pass();
    release();
    await both;
    await session.login('partner', 'demo');
    await pass(5 * MINUTE);
    expect([user()?.accid, server.asked('DoLogout').length]).toEqual([PARTNER, 1]);
  });

  test('leaves nothing for a restart to find while it waits, and still tells the server who leaves', async () => {
    await enterAsPartner();
    const { token } = user()!;
    let tokenDeleted = () => {};
    jest.spyOn(push, 'deleteToken').mockReturnValueOnce(new Promise((done) => (tokenDeleted = done)));
    const leaving = session.logout();
    await pass();
    const left = [secureStore.secrets.size, [...storage.entries.keys()].filter((key) => /accid|session/.test(key))];
    tokenDeleted();
    await leaving;
    expect(left).toEqual([0, []]);
    expect(server.asked('DoLogout')[0]!.params).toMatchObject({ acc_token: token, acc_id: `${PARTNER}` });
  });

  test('leaves the record of whoever another window signs in meanwhile', async () => {
    await enterAsPartner();
    const release = server.hold('DoLogout');
    const leaving = session.logout();
    await pass();
    storage.entries.set('torvane_user_session', 'theirs');
    release();
    await leaving;
    expect(storage.entries.get('torvane_user_session')).toBe('theirs');
  });

  test('with broken storage still tells the server and leaves the screen', async () => {
    await enterAsPartner();
    storage.failing = true;
    await expect(session.logout()).rejects.toThrow();
    expect([user(), tokenStorage.syncGet('torvane_token'), server.asked('DoLogout').length]).toEqual([null, '', 1]);
  });

  test('takes nothing from whoever signs in on a window that was opened anew meanwhile', async () => {
    await enterAsPartner();
    const release = server.hold('DoLogout');
    void session.logout();
    await pass();
    await start();
    const shown = user();
    const signingIn = session.login('demo', 'demo');
    await pass();
    release();
    expect([shown, await signingIn]).toEqual([null, true]);
    await pass();
    expect([await tokenStorage.get(), tokenStorage.syncGet('torvane_token')]).toEqual([user()!.token, user()!.token]);
    const { params, cookie } = server.asked('TaxiPush').at(-1)!;
    expect(cookie).toContain(user()!.token);
    expect(Object.values(params)).toContain(push.token);
  });

  test('lets no switch begin meanwhile', async () => {
    const [first] = await enterAsPartner();
    // The request hangs before it reaches the server.
    server.reply('DoLogout', '');
    const release = server.hold('DoLogout');
    const leaving = session.logout();
    await pass();
    const switching = enter(first);
    await pass();
    const stored = secureStore.secrets.size;
    release();
    await leaving;
    expect([await switching, stored, user()]).toEqual([false, 0, null]);
  });

  test('wins over a switch that was still out', async () => {
    const [first] = await enterAsPartner();
    const release = server.hold('CheckAuth');
    const switching = enter(first);
    await pass();
    await session.logout();
    release();
    expect(await switching).toBe(false);
    expect([user(), tokenStorage.syncGet('torvane_accid')]).toEqual([null, '']);
  });
});
