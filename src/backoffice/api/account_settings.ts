/** What the platform does for one customer's account. */
import { askOne, askPage, sendForm } from '@/core/server/plug_ins';
import { integer, number, text, type Row } from '@/core/server/read';
import { accepted } from '@/core/server/replies';

import { readIds, readNamed } from './customer_accounts';

const SETTINGS = { plug: 'AccountSetting', package: 'customers' };

export interface AccountSettings {
  id: number;
  acctype: number;
  name: string;
  cmpname: string;
  /** The skin of its web pages, by name; "" for the usual one. */
  host: string;
  /** Ids of what it may use. */
  modules: readonly string[];
  /** How many months its positions are kept; undefined where the server doesn't say. */
  purge: number | undefined;
  /** Ids of the accounts that see its fleet, joined by commas. */
  sharing: string;
  /** 0 for the platform's own. */
  gateway_id: number;
}

export const USUAL_SKIN = 'torvane';

/** Null when there are none. */
export const getAccountSettings = (id: number) => askOne({ ...SETTINGS, task: 'request', id }, readSettings);

const readSettings = (row: Row): AccountSettings => ({
  id: integer(row.id),
  acctype: number(row.acctype),
  name: text(row.name),
  cmpname: text(row.cmpname),
  host: text(row.host),
  modules: readIds(row.modules),
  purge: number(row.purge, undefined),
  sharing: readIds(row.sharing).join(','),
  gateway_id: number(row.gateway_id),
});

/** Without a `purge` the server goes on as it did: a shorter one deletes positions. */
export async function saveAccountSettings({ name: _, cmpname: __, ...settings }: AccountSettings): Promise<void> {
  const { host, modules } = settings;
  const fields = { ...settings, host: host || USUAL_SKIN, modules: modules.join(',') };
  accepted(await sendForm(SETTINGS, { task: 'update', ...fields }));
}

export const listHosts = async () => (await askPage({ ...SETTINGS, task: 'hosts' }, readNamed)).rows;

export const listModules = async () => (await askPage({ ...SETTINGS, task: 'modules' }, readNamed)).rows;
