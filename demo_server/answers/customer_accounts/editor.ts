/*
 * Shows, creates, changes, extends and deletes customers in the back office. A customer is spread
 * over three records: the client, its profile and the account that signs in, where client and
 * account share an id. Form handling first yields either a refusal text or a complete set of
 * values; after that the client is written, and a common last step stores the profile and copies
 * the relevant values to the account. Deletion also clears the sessions and the books.
 */
import { NO_RIGHT, refused, type Answers, type Context } from '../../context';
import { OPERATOR, type Account } from '../../world/accounts';
import { clientsOf, forgetPlaces, nameOf, type Client } from '../../world/clients';
import type { World } from '../../world/world';
import { ledgerOf } from '../invoicing/books';
import { DONE } from '../messaging/records';
import { administering, onCustomer } from './customers';
import { accountOf, isTaken, profileOf, setProfile, SWITCHES, TEXTS, type Profile } from './profiles';

/**
 * Uses the field names that readForm reads, so a fetched row can be changed and sent back whole.
 */
function editedRow(world: World, client: Client) {
  const { autoLock, discount, identifier, managers, switches, texts } = profileOf(world, client);
  return {
    id: client.id,
    acctype: Number(client.corporate),
    identifier,
    name: client.person,
    cmpname: client.company,
    email: client.email,
    mobiletel: client.phone,
    country: client.country,
    currency: client.currency,
    packageid: client.packageId,
    active: Number(client.active),
    locked: Number(client.locked),
    is_expire: client.until ? 1 : 0,
    expire: client.until,
    auto_lock: String(autoLock),
    discount,
    auto_billing: client.billPeriod ? 1 : 0,
    vat_reg: client.taxNumber,
    vat: String(client.vat),
    ...texts,
    ...switches,
    acc_managers: managers.join(','),
    acc_manager: Number(managers[0] ?? 0),
  };
}

/** What a form says of a customer, or why it is refused. */
function readForm({ params, world }: Context, client?: Client) {
  // Fields that are not sent read as empty text, so an update without them clears them.
  const text = (name: string) => params[name]?.trim() ?? '';
  const identifier = text('identifier');
  // The kind is fixed at creation: acctype counts only while there is no client yet.
  const corporate = client?.corporate ?? params.acctype === '1';
  if (!identifier || !text('name') || (corporate && !text('cmpname'))) return 'The login or the name is missing.';
  if (isTaken(world, identifier, client)) return '_ACCOUNT_EXISTS_';
  // Cuts a time off the end: "2031-01-01 00:00:00" becomes "2031-01-01".
  const until = params.is_expire === '1' ? text('expire').slice(0, 10) : '';
  if (params.is_expire === '1' && !until) return 'The deadline is missing.';
  const profile: Profile = {
    identifier,
    texts: Object.fromEntries(TEXTS.map((name) => [name, text(name)])) as Profile['texts'],
    switches: Object.fromEntries(SWITCHES.map((name) => [name, Number(params[name] === '1')])) as Profile['switches'],
    autoLock: Number(params.auto_lock) || 0,
    discount: Number(params.discount) || 0,
    managers: text('acc_managers').split(',').filter(Boolean),
  };
  // Locked, partner and vehicles are absent, so an update leaves them alone. Billing that is
  // already on keeps its period, billing newly switched on starts with 1, and switched off it is
  // 0.
  const fields = {
    corporate,
    company: text('cmpname'),
    person: text('name'),
    phone: text('mobiletel'),
    email: text('email'),
    country: text('country'),
    currency: text('currency'),
    packageId: Number(params.packageid) || 0,
    until,
    taxNumber: text('vat_reg'),
    vat: Number(params.vat) || 0,
    active: params.active === '1',
    billPeriod: params.auto_billing === '1' ? client?.billPeriod || 1 : 0,
  };
  return { profile, fields };
}

function create(context: Context) {
  const { account, now, params, world } = context;
  const form = readForm(context);
  // A string is the reason for refusal, an object the accepted form.
  if (typeof form === 'string') return refused(form);
  if (!params.password) return refused('The password is missing.');
  // One id for both records, as accountOf finds the account by the client's id.
  const id = world.nextId();
  const none = { locked: false, isPartner: false, vehicles: 0, silent: 0, opening: 0 };
  const client: Client = { ...none, ...form.fields, id, partner: account.id, since: now };
  clientsOf(world).push(client);
  // The blanks are filled by keep below, which looks the account up and so must run after this
  // push. An expire of -1 stands for no deadline.
  world.accounts.push({
    id,
    company: '',
    user: '',
    password: params.password,
    phone: '',
    phoneVerified: false,
    partner: false,
    partnerId: account.id === OPERATOR ? 0 : account.id,
    expire: -1,
    locked: false,
    vehicles: 0,
    subUsers: [],
  });
  keep(context, client, form.profile);
  return { ...DONE, id };
}

function update(client: Client, context: Context) {
  const form = readForm(context, client);
  if (typeof form === 'string') return refused(form);
  // Changes the client in place. Profiles, documents and payments refer to this object, so a
  // replacement would lose them.
  Object.assign(client, form.fields);
  keep(context, client, form.profile);
  return DONE;
}

/** Whoever signs in, and the names that others see, follow the back office. */
function keep({ sessions, world }: Context, client: Client, profile: Profile) {
  setProfile(world, client, profile);
  // The customer list is sorted by these remembered places, so they are dropped after each change.
  forgetPlaces(world);
  const account = accountOf(world, client);
  // A client without an account has nothing more to update.
  if (!account) return;
  // Keeps the digits and drops the country prefix only if exactly nine digits follow: "+237 612
  // 345 678" becomes "612345678", while a nine-digit number starting with 237 stays whole.
  const local = client.phone.replace(/\D/g, '').replace(/^237(?=\d{9}$)/, '');
  Object.assign(account, {
    user: profile.identifier,
    company: nameOf(client),
    phone: local,
    disabled: !client.active,
    expire: client.until || -1,
    locked: client.locked,
  } satisfies Partial<Account>);
  // Deactivation also ends the sessions that are already open.
  if (!client.active) sessions.closeAll(account);
}

/** Who was locked for a deadline that had passed is free again. */
function extend(client: Client, context: Context) {
  const until = context.params.expire ?? '';
  if (!/^\d{4}-\d\d-\d\d$/.test(until)) return refused('This is not a day.');
  // Must come before keep, which copies both the deadline and the lock to the account.
  Object.assign(client, { until, locked: false });
  keep(context, client, profileOf(context.world, client));
  return DONE;
}

function remove(client: Client, { account, sessions, world }: Context) {
  // A partner gets past onCustomer for his own customers, but deleting is left to the operator.
  if (account.id !== OPERATOR) return NO_RIGHT;
  const clients = clientsOf(world);
  const theirs = clients.filter(({ partner }) => partner === client.id).length;
  // Checked before anything is removed, so that no customer is left pointing to a partner that is
  // gone.
  if (theirs) return refused(`${nameOf(client)} still has ${theirs} customers.`);
  const behind = accountOf(world, client);
  if (behind) {
    sessions.closeAll(behind);
    world.accounts.splice(world.accounts.indexOf(behind), 1);
  }
  clients.splice(clients.indexOf(client), 1);
  forgetPlaces(world);
  const books = ledgerOf(world);
  const stays = (one: { client: Client }) => one.client !== client;
  // The filtered lists are put on the same ledger object, so whoever holds that object sees them
  // too.
  Object.assign(books, { documents: books.documents.filter(stays), payments: books.payments.filter(stays) });
  return DONE;
}

export const editorAnswers: Answers = {
  'plug/customers.Customers/extend_deadline': onCustomer(extend),
  'plug/customers.Customers/delete': onCustomer(remove),
  'plug/CustomerEdit/get': onCustomer((client, { world }) => ({ rows: [editedRow(world, client)] })),
  'plug/CustomerEdit/new': administering(create),
  'plug/CustomerEdit/update': onCustomer(update),
};
