import { useContext } from 'react';

import { accountGeneration } from '../server/credentials';
import { AuthContext } from '../session/session_context';

type KeyPart = string | number | boolean | null | undefined;
/** What is asked for: a vehicle, a period, a customer. Null while there is nothing to ask for. */
export type LoadKey = KeyPart | readonly KeyPart[];

/**
 * For plain code: taken before a request, it tells after it whether the answer still belongs to the account and
 * sub-user who are signed in, and to the key that `key` reads.
 *
 *   const current = whileCurrent(() => this.vehicle);
 *   const trips = await listTrips(this.vehicle);
 *   if (!current()) return;
 */
export function whileCurrent(key?: () => unknown): () => boolean {
  const account = accountGeneration();
  const asked = key?.();
  return () => account === accountGeneration() && Object.is(asked, key?.());
}

/** One text for the signed-in account, its sub-user and the key; null for the key null. */
export function useKeyName(key: LoadKey): string | null {
  const user = useContext(AuthContext)?.user;
  return key === null ? null : JSON.stringify([user?.accid, user?.subid, key]);
}
