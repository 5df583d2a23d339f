import { storage } from '@/platform/storage';

import { isRecord, list, parseJson } from '../server/read';
import { authApi, readPartnerAccount, untilNextTurn, type PartnerAccount } from './auth_api';

/** A sign-out removes it. */
const KEPT_AS = 'torvane_partner_accounts';

/** The partner's client accounts as they were read last, without the credentials to switch to them. */
export async function keptPartnerAccounts(): Promise<PartnerAccount[]> {
  const stored = parseJson(await storage.get(KEPT_AS).catch(() => null));
  return list(stored).filter(isRecord).map(readPartnerAccount);
}

/** Asks the server, and keeps the answer for the next time. None for whoever has signed out meanwhile. */
export async function fetchPartnerAccounts(): Promise<PartnerAccount[]> {
  const isSignedIn = untilNextTurn();
  const accounts = await authApi.listPartnerAccounts();
  if (!isSignedIn()) return [];
  if (accounts.length) {
    const stored = JSON.stringify(accounts.map((account) => ({ ...account, tk: undefined })));
    void storage.set(KEPT_AS, stored).catch(() => {});
  }
  return accounts;
}
