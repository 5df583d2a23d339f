/** What the platform does for one customer's account. */
import { askOne, askPage, sendForm } from '@/core/server/plug_ins';
import { number, text, type Row } from '@/core/server/read';
import { accepted } from '@/core/server/replies';

import { readIds, readNamed } from './customer_accounts';

const SETTINGS = { plug: 'AccountSetting', package: 'customers' };

/** What the server doesn't say stands undefined, and a save leaves it as it is. */
export interface AccountSettings {
  id: number;
  acctype: number | undefined;
  name: string;
  cmpname: string;
  /** The skin of its web pages, by name; "" for the usual one. */
  host: string;
  /** Ids of what it may use. */
  modules: readonly string[] | undefined;
  /** How many months its positions are kept: with fewer, the older ones are deleted. */
  purge: number | undefined;
  /** Ids of the accounts that see its fleet. */
  sharing: readonly string[] | undefined;
  /** 0 for the platform's own. */
  gateway_id: number | undefined;
}

export const USUAL_SKIN = 'torvane';

/** Months; what holds where nobody has chosen. */
export const USUAL_RETENTION = 3;

/** Null when there are none. */
export const getAccountSettings = (id: number) =>
  askOne({ ...SETTINGS, task: 'request', id }, (row) => readSettings(id, row));

const readSettings = (id: number, row: Row): AccountSettings => ({
  id,
  acctype: number(row.acctype, undefined),
  name: text(row.name),
  cmpname: text(row.cmpname),
  host: text(row.host),
  modules: knownIds(row.modules),
  purge: number(row.purge, undefined),
  sharing: knownIds(row.sharing),
  gateway_id: number(row.gateway_id, undefined),
});

const knownIds = (ids: unknown) => (ids === undefined || ids === null ? undefined : readIds(ids));

export async function saveAccountSettings({ name: _, cmpname: __, ...settings }: AccountSettings): Promise<void> {
  const { host, modules, sharing } = settings;
  const fields = { ...settings, host: host || USUAL_SKIN, modules: modules?.join(','), sharing: sharing?.join(',') };
  accepted(await sendForm(SETTINGS, { task: 'update', ...fields }));
}

export const listHosts = async () => (await askPage({ ...SETTINGS, task: 'hosts' }, readNamed)).rows;

export const listModules = async () => (await askPage({ ...SETTINGS, task: 'modules' }, readNamed)).rows;
