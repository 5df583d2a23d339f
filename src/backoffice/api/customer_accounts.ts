/** The accounts of the platform's customers. The invoices know the same customers by another plug-in of that name. */
import { splitList } from '@/core/server/form_calls';
import type { Fields } from '@/core/server/http';
import { askOne, askPage, sendForm } from '@/core/server/plug_ins';
import { fields, flag, isOne, integer, number, text, type Row } from '@/core/server/read';
import { carriedOut } from '@/core/server/replies';
import { readPages } from '@/core/state/pages';

const ACCOUNTS = { plug: 'Customers', package: 'customers' };
const EDITOR = { plug: 'CustomerEdit', package: 'customers' };

/** An account as the list has it. */
export type ListedAccount = ReturnType<typeof readListed>;
const readListed = (row: Row) => ({ ...readListedFields(row), isCompany: isOne(row.acctype) });
const readListedFields = fields({
  id: integer,
  /** The person, or whom to ask for at a company. */
  name: text,
  cmpname: text,
  email: text,
  mobile: text,
  vehicles: number,
  subusers: number,
  /** What it owes; below 0 when it has paid ahead. */
  balance: number,
  packagename: text,
  managers_names: text,
  active: flag,
  locked: flag,
  /** It ends on the day `expire`. */
  is_expire: flag,
  expire: text,
});

/** What an account is called, on its card and in questions about it. */
export const accountName = ({ id, cmpname, name }: { id: number; cmpname?: string; name?: string }) =>
  cmpname || name || `#${id}`;

export interface AccountQuery {
  /** 0 persons, 1 companies, 2 both. */
  acctype: number;
  /** 0 disabled, 1 active, 2 all, 3 locked. */
  enabled: number;
  /** Those of one partner; -1 for all. */
  partner: number;
  query: string;
  start: number;
  limit: number;
}

export const listCustomerAccounts = (query: AccountQuery) =>
  askPage({ ...ACCOUNTS, task: 'list', ...query, sort: 'cmpname', dir: 'ASC' }, readListed);

export const ACCOUNT_PAGES = { size: 300, keyOf: ({ id }: ListedAccount) => id };

/** Every account that a search finds, of any kind: hundreds may have a short name in theirs. */
export const findCustomerAccounts = (query: string) =>
  readPages(
    ({ start, limit }) => listCustomerAccounts({ acctype: 2, enabled: 2, partner: -1, query, start, limit }),
    ACCOUNT_PAGES,
  );

/** What a form or a filter offers. */
export const readNamed = fields({ id: integer, name: text });

export const listPartners = async () => (await askPage({ ...ACCOUNTS, task: 'partners' }, readNamed)).rows;

/** With all that the platform keeps of the customer. Sent again, it would be refused: he is gone. */
export async function deleteCustomerAccount(id: number): Promise<void> {
  carriedOut(await sendForm(ACCOUNTS, { task: 'delete', id }, true));
}

/** `expire` is the new last day, "YYYY-MM-DD". */
export async function extendDeadline(id: number, expire: string): Promise<void> {
  carriedOut(await sendForm(ACCOUNTS, { task: 'extend_deadline', id, expire }));
}

/** An account as it is edited. */
export type CustomerAccount = typeof BLANK_ACCOUNT;

/** Holds nothing yet. */
export const BLANK_ACCOUNT = {
  /** 0 for a new one. */
  id: 0,
  /** 1 for a company, 0 for a person. */
  acctype: 0,
  /** What it signs in with. */
  identifier: '',
  /** The person, or whom to ask for at a company. */
  name: '',
  email: '',
  mobiletel: '',
  proftel: '',
  cmpadress1: '',
  cmptown: '',
  cmpzip: '',
  /** A code, as `getCountries` has it. */
  country: '',
  currency: '',
  lang: '',
  /** 0 for none. */
  packageid: 0,
  /** Percent. */
  discount: 0,
  active: false,
  /** It ends on the day `expire`, and is locked `auto_lock` days later. */
  is_expire: false,
  expire: '',
  auto_lock: 0,
  /** Only `extendDeadline` unlocks it: a save doesn't send this. */
  locked: false,
  oversea: false,
  auto_billing: false,
  auto_billing_validation: false,
  bill_autosign: false,
  sms_bill: false,
  email_bill: false,
  whatsapp_bill: false,
  /** A person's alone: where his vehicles are, every Monday. */
  sms_location: false,
  /** Ids of the sub-users who look after it. */
  acc_managers: [] as readonly string[],
  /** Nobody changes it here, and a save must not lose it. */
  acc_manager: 0,
  /** The rest is a company's alone. */
  cmpname: '',
  cmpemail: '',
  cmptel1: '',
  vat_reg: '',
  /** A ratio, as on its invoices. */
  vat: 0,
  billing_contact: '',
  billing_email: '',
  billing_phone: '',
};

export const NEW_ACCOUNT: CustomerAccount = {
  ...BLANK_ACCOUNT,
  acctype: 1,
  currency: 'XAF',
  lang: 'fr',
  active: true,
  auto_lock: 45,
  bill_autosign: true,
};

/** An account without the fields that its record lacks. A save leaves those as they are on the server. */
export type KnownAccount = Pick<CustomerAccount, 'id'> & Partial<CustomerAccount>;

/** Null when there is no such account. */
export const getCustomerAccount = (id: number) =>
  askOne({ ...EDITOR, task: 'get', id }, (row): KnownAccount => ({ ...readKnown(row), id }));

function readKnown(row: Row): Partial<CustomerAccount> {
  const known = Object.entries(BLANK_ACCOUNT).map(([name, blank]) => [name, readLike(blank, row[name])]);
  return Object.fromEntries(known.filter(([, value]) => value !== undefined));
}

function readLike(blank: unknown, value: unknown) {
  if (value === undefined || value === null) return undefined;
  if (typeof blank === 'number') return number(value, undefined);
  if (typeof blank === 'boolean') return flag(value);
  return typeof blank === 'string' ? text(value, undefined) : readIds(value);
}

/** Ids come joined by commas, or as a list. */
export const readIds = (value: unknown): string[] =>
  Array.isArray(value) ? value.map((id) => text(id)).filter(Boolean) : splitList(text(value));

/** Only a new account is given a password here. */
export async function saveCustomerAccount({ locked: _, ...account }: KnownAccount, password = ''): Promise<void> {
  const isNew = !account.id;
  const form = { task: isNew ? 'new' : 'update', ...fieldsOf(account), password: (isNew && password) || undefined };
  carriedOut(await sendForm(EDITOR, form, isNew));
}

/** These go only for a company, and the weekly SMS only for a person, whatever was typed before the type was changed. */
const OF_COMPANIES: ReadonlySet<string> = new Set<keyof CustomerAccount>([
  ...(['cmpname', 'cmpemail', 'cmptel1', 'vat_reg', 'vat'] as const),
  ...(['billing_contact', 'billing_email', 'billing_phone'] as const),
]);

function fieldsOf(account: KnownAccount): Fields {
  const isCompany = account.acctype === 1;
  const own = Object.entries(account).filter(([name]) =>
    isCompany ? name !== 'sms_location' : !OF_COMPANIES.has(name),
  );
  return Object.fromEntries(own.map(([name, value]) => [name, sendable(value)]));
}

function sendable(value: CustomerAccount[keyof CustomerAccount]) {
  if (typeof value === 'object') return value.join(',');
  return typeof value === 'boolean' ? Number(value) : value;
}
