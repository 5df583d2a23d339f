import { useEffect, useEffectEvent, useState } from 'react';

import { useKeyName, whileCurrent, type LoadKey } from './current';

export interface Loaded<T> {
  /** What was read last for this account and key; it stays while it is read again. */
  data: T | undefined;
  /** The user waits: for the first read, or for one that `reload` began. */
  loading: boolean;
  /** A request is out, be it a quiet one. */
  reading: boolean;
  /** Why the last read failed. */
  failed: Error | undefined;
  reload(): void;
  /** Reads again and leaves `loading` as it is, so that no spinner comes and goes; see `usePoll`. */
  reloadQuietly(): void;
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
 * is dropped, and nothing of it is shown. Nothing is read while the key is null. `load` is given what shows by then.
 */
export function useLoad<T>(key: LoadKey, load: (shown: NoInfer<T> | undefined) => Promise<T>): Loaded<T> {
  const name = useKeyName(key);
  const [{ turn, awaited }, setTurns] = useState({ turn: 0, awaited: 0 });
  const [held, setHeld] = useState<Held<T>>();
  const mine = held?.name === name ? held : undefined;
  const ask = useEffectEvent(() => load(mine?.data));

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

  return {
    data: mine?.data,
    loading: name !== null && (!mine || mine.turn < awaited),
    reading: name !== null && mine?.turn !== turn,
    failed: mine?.failed,
    reload: () => setTurns((last) => ({ turn: last.turn + 1, awaited: last.turn + 1 })),
    reloadQuietly: () => setTurns((last) => ({ ...last, turn: last.turn + 1 })),
    change: (next) =>
      setHeld((last) => (last?.name === name && last.data !== undefined ? { ...last, data: next(last.data) } : last)),
  };
}

function asError(error: unknown) {
  return error instanceof Error ? error : new Error(String(error));
}
