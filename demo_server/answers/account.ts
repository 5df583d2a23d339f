import type { Answers, OpenAnswers, OpenContext } from '../context';
import { findUser, subId, type Session } from '../sessions';
import { SMS_CODE, type Account } from '../world/accounts';
import { dayText } from '../world/clock';
import { lastHeard } from '../world/days';
import { perWorld } from '../world/kept';
import { chance } from '../world/random';

const PUBLIC_ACCOUNTS = 600;

/** Codes asked for and not yet used: by phone, with the wrong tries so far. */
const codesOf = perWorld(() => new Map<string, number>());

function signedIn({ headers }: OpenContext, session: Session) {
  const { account, user, partnerId } = session;
  headers['Set-Cookie'] = `demosession=${session.token}; Path=/; HttpOnly; SameSite=Lax`;
  return {
    success: true,
    token: session.token,
    accid: account.id,
    subid: subId(session),
    username: user?.name ?? account.user,
    company: account.company,
    partner: partnerId ? 1 : 0,
    sessionpartner: partnerId,
    pid: partnerId,
    psi: -1,
    session: session.id,
    expire: account.expire,
  };
}

const expired = ({ expire }: Account, now: number) =>
  typeof expire === 'number' ? expire < -1 : new Date(expire).getTime() < now;

const notIn = (reason: string) => ({ success: false, errors: { msg: reason } });

/** What a partner proves its claim to a client's account with. */
export const switchKey = (partner: number, client: number) =>
  Math.floor(chance(partner, client, 77) * 1e12).toString(36);

function switchAccount(context: OpenContext, name: string, password: string) {
  const [, code = '', sub] = name.split('-');
  const [client, partner] = Buffer.from(code, 'base64').toString().split(':').map(Number);
  const { session, sessions, world } = context;
  const account = world.accounts.find((one) => one.id === client);
  // The name alone proves nothing: the session that is left must be the partner's own.
  if (!session || !partner || session.partnerId !== partner || !account) return notIn('login');
  if (account.id !== partner && account.partnerId !== partner) return notIn('login');
  if (password !== '-1' && password !== switchKey(partner, account.id)) return notIn('login');
  if (account.locked || account.disabled) return notIn('locked');
  const own = account.id === partner ? session.partnerUser : undefined;
  const user = own ?? account.subUsers.find((one) => one.id === Number(sub));
  if (sub && !user) return notIn('login');
  return signedIn(context, sessions.open(account, user, partner, session.partnerUser));
}

function checkAuth(context: OpenContext) {
  const { params, session, sessions, world, now } = context;
  const { auth_u: name, auth_p: password = '' } = params;
  if (name === undefined) return session ? signedIn(context, session) : notIn('session');
  if (name.startsWith('xusw-')) return switchAccount(context, name, password);
  const found = findUser(world, name.trim());
  if (!found || found.password !== password) return notIn('login');
  const { account, user } = found;
  if (account.locked || account.disabled || (user && !user.active)) return notIn('locked');
  if (expired(account, now) || (user?.until && user.until < dayText(now))) return notIn('expired');
  return signedIn(context, sessions.open(account, user, account.partner ? account.id : 0));
}

const byPhone = ({ world }: OpenContext, phone: string) =>
  world.accounts.find((account) => account.phone === phone.replace(/\D/g, '').replace(/^237(?=\d{9}$)/, ''));

function requestCode(context: OpenContext) {
  const { phone = '', scope, country = 'CM' } = context.params;
  const digits = phone.replace(/\D/g, '');
  const taxi = scope === 'taxi';
  if (digits.length < 9 || digits.length > 15)
    return { success: false, message: 'INVALID_PHONE', msg: 'invalid_phone' };
  if (!byPhone(context, phone)) {
    if (!taxi) return { success: false, message: 'PHONE_NOT_FOUND', msg: 'phone_not_found' };
    const id = PUBLIC_ACCOUNTS + context.world.accounts.length;
    const local = digits.replace(/^237(?=\d{9}$)/, '');
    context.world.accounts.push({
      id,
      company: '',
      user: `public${id}`,
      password: '',
      phone: local,
      phoneVerified: true,
      partner: false,
      partnerId: 0,
      expire: -1,
      locked: false,
      vehicles: 0,
      subUsers: [],
    });
  }
  codesOf(context.world).set(digits.slice(-9), 0);
  return { success: true, channel: 'sms', country };
}

function verifyCode(context: OpenContext) {
  const { phone = '', code } = context.params;
  const key = phone.replace(/\D/g, '').slice(-9);
  const no = (message: string, msg = message.toLowerCase()) => ({ success: false, message, msg });
  const account = byPhone(context, phone);
  if (!account) return no('PHONE_NOT_FOUND');
  const codes = codesOf(context.world);
  const tries = codes.get(key);
  if (tries === undefined) return no('CODE_EXPIRED', 'no_code_requested');
  if (tries >= 5) return no('TOO_MANY_ATTEMPTS');
  if (code !== SMS_CODE) {
    codes.set(key, tries + 1);
    return no('INVALID_CODE');
  }
  codes.delete(key);
  return signedIn(context, context.sessions.open(account, undefined, account.partner ? account.id : 0));
}

export const openAnswers: OpenAnswers = {
  'sys/CheckAuth': checkAuth,
  'sys/OTPRequest': requestCode,
  'sys/OTPVerify': verifyCode,
  'sys/GetLS': ({ session, now }) => (session ? [[1, Math.floor(now / 1000)]] : [[0]]),
  'sys/DoLogout': ({ session, sessions, headers }) => {
    if (session) sessions.close(session);
    headers['Set-Cookie'] = 'demosession=; Path=/; Max-Age=0';
    return { success: true };
  },
};

export const answers: Answers = {
  'sys/TopBarAccount': ({ session }) => ({ rows: [{ sessionid: session.id }] }),

  'sys/MultiLogin/list': ({ session, world, now }) => {
    const { partnerId } = session;
    const clients = world.accounts.filter((account) => account.partnerId === partnerId);
    // The partner's own account among them is the way back.
    const own = world.accounts.filter((account) => account.id === partnerId);
    return {
      rows: (partnerId ? [...clients, ...own] : []).map((account) => {
        const { vehicles } = world.fleet(account);
        const on = vehicles.filter((vehicle) => lastHeard(vehicle, now) === now).length;
        return {
          id: account.id,
          nm: account.company,
          tk: switchKey(partnerId, account.id),
          psu: 0,
          ty: account.partner ? 1 : 0,
          expire: typeof account.expire === 'number' ? account.expire : -1,
          locked: account.locked ? 1 : 0,
          on,
          cnt: vehicles.length,
          dis: vehicles.length - on,
        };
      }),
    };
  },

  'frm/Password/password/store': ({ params, account, user }) => {
    const owner = user ?? account;
    const { xopassw, xpassw = '', xpassw2 } = params;
    if (xopassw !== owner.password) return { success: false, msg: 'Old password incorrect' };
    if (xpassw.length < 6 || xpassw !== xpassw2) return { success: false, msg: 'The new password was refused' };
    owner.password = xpassw;
    return { success: true, msg: '_OK_' };
  },

  'sys/PhoneVerify/status': ({ account }) => ({
    success: true,
    phone: account.phoneVerified ? account.phone : '',
    verified: account.phoneVerified,
  }),
  'sys/PhoneVerify/request': (context) => {
    const phone = (context.params.phone ?? '').replace(/\D/g, '');
    if (phone.length < 9) return { success: false, message: 'INVALID_PHONE' };
    const holder = byPhone(context, phone);
    if (holder && holder !== context.account) return { success: false, message: 'PHONE_IN_USE' };
    codesOf(context.world).set(phone.slice(-9), 0);
    return { success: true, message: '', channel: 'sms' };
  },
  'sys/PhoneVerify/verify': (context) => {
    const phone = (context.params.phone ?? '').replace(/\D/g, '').slice(-9);
    const codes = codesOf(context.world);
    const tries = codes.get(phone);
    if (tries === undefined) return { success: false, message: 'NO_CODE_REQUESTED' };
    if (tries >= 5) return { success: false, message: 'TOO_MANY_ATTEMPTS' };
    if (context.params.code !== SMS_CODE) {
      codes.set(phone, tries + 1);
      return { success: false, message: 'INVALID_CODE' };
    }
    codes.delete(phone);
    Object.assign(context.account, { phone, phoneVerified: true });
    return { success: true, message: '' };
  },
};
