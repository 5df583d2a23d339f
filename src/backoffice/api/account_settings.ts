/** What the platform does for one customer's account. */
import { askOne, askPage, sendForm } from '@/core/server/plug_ins';
import { fields, optionalNumber, text } from '@/core/server/read';
import { carriedOut } from '@/core/server/replies';

import { readIds, readNamed } from './customer_accounts';

const SETTINGS = { plug: 'AccountSetting', package: 'customers' };

const knownIds = (ids: unknown): readonly string[] | undefined =>
  ids === undefined || ids === null ? undefined : readIds(ids);

/** What the server doesn't say stands undefined, and a save leaves it as it is. */
export type AccountSettings = ReturnType<typeof readSettings> & { id: number };
const readSettings = fields({
  acctype: optionalNumber,
  name: text,
  cmpname: text,
  /** The skin of its web pages, by name; "" for the usual one. */
  host: text,
  /** Ids of what it may use. */
  modules: knownIds,
  /** How many months its positions are kept: with fewer, the older ones are deleted. */
  purge: optionalNumber,
  /** Ids of the accounts that see its fleet. */
  sharing: knownIds,
  /** 0 for the platform's own. */
  gateway_id: optionalNumber,
});

export const USUAL_SKIN = 'torvane';

/** Months; what holds where nobody has chosen. */
export const USUAL_RETENTION = 3;

/** Null when there are none. */
export const getAccountSettings = (id: number) =>
  askOne({ ...SETTINGS, task: 'request', id }, (row): AccountSettings => ({ id, ...readSettings(row) }));

export async function saveAccountSettings({ name: _, cmpname: __, ...settings }: AccountSettings): Promise<void> {
  const { host, modules, sharing } = settings;
  const form = { ...settings, host: host || USUAL_SKIN, modules: modules?.join(','), sharing: sharing?.join(',') };
  carriedOut(await sendForm(SETTINGS, { task: 'update', ...form }));
}

export const listHosts = async () => (await askPage({ ...SETTINGS, task: 'hosts' }, readNamed)).rows;

export const listModules = async () => (await askPage({ ...SETTINGS, task: 'modules' }, readNamed)).rows;
