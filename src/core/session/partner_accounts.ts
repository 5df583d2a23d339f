import { storage } from '@/platform/storage';

import { askPage } from '../server/plug_ins';
import { fields, givenText, integer, isRecord, list, number, parseJson, text } from '../server/read';
import { untilNextTurn } from './auth_api';

export type PartnerAccount = ReturnType<typeof readPartnerAccount>;
const readPartnerAccount = fields({
  id: integer,
  nm: text,
  /** The credential to switch with; a stored list lacks it. */
  tk: givenText,
  /** The partner's sub-user to switch as; used above 0. */
  psu: integer,
  /** 1 for a partner account. */
  ty: integer,
  /** Below -1 when the account has expired. */
  expire: (value) => number(value, -1),
  locked: integer,
  /** Vehicles online, in all, and disconnected. */
  on: integer,
  cnt: integer,
  dis: integer,
});

/** A sign-out removes it. */
const KEPT_AS = 'torvane_partner_accounts';

/** The partner's client accounts as they were read last, without the credentials to switch to them. */
export async function keptPartnerAccounts(): Promise<PartnerAccount[]> {
  const stored = parseJson(await storage.get(KEPT_AS).catch(() => null));
  return list(stored).filter(isRecord).map(readPartnerAccount);
}

/** Asks the server, and keeps the answer for the next time. None for whoever has signed out meanwhile. */
export async function listPartnerAccounts(): Promise<PartnerAccount[]> {
  const isSignedIn = untilNextTurn();
  const { rows: accounts } = await askPage({ sys: 'MultiLogin', task: 'list' }, readPartnerAccount);
  if (!isSignedIn()) return [];
  if (accounts.length) {
    const stored = JSON.stringify(accounts.map((account) => ({ ...account, tk: undefined })));
    void storage.set(KEPT_AS, stored).catch(() => {});
  }
  return accounts;
}
