import { useContext, useEffect, useEffectEvent, useState } from 'react';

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

export interface Loaded<T> {
  /** What was read last for this account and key; it stays while it is read again. */
  data: T | undefined;
  loading: boolean;
  /** Why the last read failed. */
  failed: Error | undefined;
  reload(): void;
  /** Changes what was read, after the same change on the server. */
  change(next: (data: T) => T): void;
}

interface Held<T> {
  name: string;
  turn: number;
  data?: T;
  failed?: Error;
}

/**
 * Reads something for a screen, again when the account, the sub-user or the key changes. An answer for an earlier one
 * is dropped, and nothing of it is shown. Nothing is read while the key is null.
 */
export function useLoad<T>(key: LoadKey, load: () => Promise<T>): Loaded<T> {
  const name = useKeyName(key);
  const [turn, setTurn] = useState(0);
  const [held, setHeld] = useState<Held<T>>();
  const ask = useEffectEvent(load);

  useEffect(() => {
    if (name === null) return;
    let open = true;
    const current = whileCurrent();
    const take = (answer: (before: Held<T> | undefined) => Omit<Held<T>, 'name' | 'turn'>) => {
      if (open && current()) setHeld((last) => ({ name, turn, ...answer(last?.name === name ? last : undefined) }));
    };
    ask().then(
      (data) => take(() => ({ data })),
      (error: unknown) => take((before) => ({ data: before?.data, failed: asError(error) })),
    );
    return () => {
      open = false;
    };
  }, [name, turn]);

  const mine = held?.name === name ? held : undefined;
  return {
    data: mine?.data,
    loading: name !== null && mine?.turn !== turn,
    failed: mine?.failed,
    reload: () => setTurn((last) => last + 1),
    change: (next) =>
      setHeld((last) => (last?.name === name && last.data !== undefined ? { ...last, data: next(last.data) } : last)),
  };
}

/** One text for the signed-in account, its sub-user and the key; null for the key null. */
export function useKeyName(key: LoadKey): string | null {
  const user = useContext(AuthContext)?.user;
  return key === null ? null : JSON.stringify([user?.accid, user?.subid, key]);
}

function asError(error: unknown) {
  return error instanceof Error ? error : new Error(String(error));
}
