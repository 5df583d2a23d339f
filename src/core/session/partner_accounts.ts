import { storage } from '@/platform/storage';

import { askPage } from '../server/plug_ins';
import { integer, isRecord, list, number, parseJson, text, type Row } from '../server/read';
import { untilNextTurn } from './auth_api';

export interface PartnerAccount {
  id: number;
  nm: string;
  /** The credential to switch with; a stored list lacks it. */
  tk?: string;
  /** The partner's sub-user to switch as; used above 0. */
  psu: number;
  /** 1 for a partner account. */
  ty: number;
  /** Below -1 when the account has expired. */
  expire: number;
  locked: number;
  /** Vehicles online, in all, and disconnected. */
  on: number;
  cnt: number;
  dis: number;
}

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

function readPartnerAccount(row: Row): PartnerAccount {
  return {
    id: integer(row.id),
    nm: text(row.nm),
    tk: text(row.tk) || undefined,
    psu: integer(row.psu),
    ty: integer(row.ty),
    expire: number(row.expire, -1),
    locked: integer(row.locked),
    on: integer(row.on),
    cnt: integer(row.cnt),
    dis: integer(row.dis),
  };
}
