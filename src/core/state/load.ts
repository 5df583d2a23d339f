import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { report } from '../report';
import { useKeyName, whileCurrent, type LoadKey } from './current';
import { isOld, useFresh } from './fresh';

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

export interface LoadOptions<T> {
  /**
   * For what must not change by itself, or costs much: it is read again only when the screen asks. A function tells it by
   * what was read: with `Boolean`, something is looked for until it is found.
   */
  once?: boolean | ((shown: T) => boolean);
}

interface Answer<T> {
  data?: T;
  askedAt: number;
  failed?: Error;
}

interface Held<T> extends Answer<T> {
  name: string;
  turn: number;
}

/**
 * Reads something for a screen, again when the account, the sub-user or the key changes. An answer for an earlier one
 * is dropped, and nothing of it is shown. Nothing is read while the key is null. A quiet read is given what shows.
 *
 * What is no longer fresh is read again quietly while the user has it before them, but for the screen of an open form. That
 * it failed is told only once what shows is old.
 */
export function useLoad<T>(
  key: LoadKey,
  load: (shown: NoInfer<T> | undefined) => Promise<T>,
  { once = false }: LoadOptions<NoInfer<T>> = {},
): Loaded<T> {
  const name = useKeyName(key);
  const [{ turn, awaited }, setTurns] = useState({ turn: 0, awaited: 0 });
  const [held, setHeld] = useState<Held<T>>();
  const mine = held?.name === name ? held : undefined;
  if (held && !mine) setHeld(undefined);
  const loading = name !== null && (!mine || mine.turn < awaited);
  const ask = useEffectEvent(() => load(loading ? undefined : mine?.data));
  const changes = useRef(0);
  /** The next read comes by itself. */
  const unasked = useRef(false);

  useEffect(() => {
    if (name === null) return;
    let open = true;
    const current = whileCurrent();
    const changesBefore = changes.current;
    const isUnasked = unasked.current;
    unasked.current = false;
    const askedAt = Date.now();
    const take = (answer: (before: Answer<T> | undefined) => Answer<T>) => {
      if (!open || !current()) return;
      // The server may have answered before it knew of the change, which would then be undone.
      if (changes.current !== changesBefore) setTurns(quietTurn);
      else setHeld((last) => ({ ...answer(last?.name === name ? last : undefined), name, turn }));
    };
    ask().then(
      (data) => take(() => ({ data, askedAt })),
      (error: unknown) => {
        report('load', error);
        take((before = { askedAt: 0 }) =>
          isUnasked && !isOld(before.askedAt) ? before : { ...before, failed: asError(error) },
        );
      },
    );
    return () => {
      open = false;
    };
  }, [name, turn]);

  const reading = name !== null && mine?.turn !== turn;
  const reloadQuietly = () => setTurns(quietTurn);
  const isKept = typeof once === 'function' ? mine?.data !== undefined && once(mine.data) : once;
  // What could not be read again is old, however young it is.
  useFresh(mine?.failed ? 0 : (mine?.askedAt ?? 0), () => {
    if (name === null || reading || isKept) return;
    unasked.current = true;
    reloadQuietly();
  });

  return {
    data: mine?.data,
    loading,
    reading,
    failed: mine?.failed,
    reload: () => setTurns((last) => ({ turn: last.turn + 1, awaited: last.turn + 1 })),
    reloadQuietly,
    change(next) {
      changes.current += 1;
      setHeld((last) => (last?.name === name && last.data !== undefined ? { ...last, data: next(last.data) } : last));
    },
  };
}

const quietTurn = (last: { turn: number; awaited: number }) => ({ ...last, turn: last.turn + 1 });

function asError(error: unknown) {
  return error instanceof Error ? error : new Error(String(error));
}
