import { use, useEffect } from 'react';

import { storage } from '@/platform/storage';

import { parseJson } from '../server/read';
import { AuthContext, type SessionUser } from '../session/session_context';
import { again } from './again';
import { createStore, useStore, type Store } from './store';

export interface StoredRecord<T> extends Pick<Store<T>, 'get' | 'subscribe'> {
  /** Reads the device once in a run; after a failure the next use tries again. Never fails. */
  load(): Promise<T>;
  /** What it gives is what the device has kept, not what stands in for that while the device can't be read. */
  isRead(): boolean;
  /** The first read has ended, well or not. */
  answered: Store<boolean>;
  /**
   * Gives whether it is stored. Where the device refuses, the change shows and is written as soon as the device takes
   * it. It is then made again on what a later read finds, as on what another window of the browser has written
   * meanwhile: `next` says what is wanted ("with this entry"), not a turn-about, and knows entries by what they hold.
   */
  change(next: (value: T) => T): Promise<boolean>;
}

interface Shape<T> {
  /** Reads the stored JSON with the readers of `read.ts`; undefined for a wrong shape, which counts as missing. */
  read: (stored: unknown) => T | undefined;
  missing: T;
  /** What can't be read is copied to the key with "_unreadable" behind it before anything is written over it. */
  keepsUnreadable?: boolean;
}

/** Something that the device keeps as JSON, whoever signs in. Make it once, beside its code. */
export function storedRecord<T>(key: string, { read, missing, keepsUnreadable }: Shape<T>): StoredRecord<T> {
  const value = createStore(missing);
  const answered = createStore(false);
  /** What the device holds, as far as this window knows; undefined until it has been read. */
  let known: string | null | undefined;
  /** Made in `value`, but not on the device; oldest first. */
  let unwritten: ((value: T) => T)[] = [];
  let reading: Promise<void> | undefined;
  let writing = Promise.resolve(true);
  let hasNext = false;

  const take = async (stored: string | null) => {
    if (stored === known) return;
    const parsed = parseJson(stored);
    const found = parsed === undefined ? undefined : read(parsed);
    if (keepsUnreadable && stored !== null && found === undefined) await storage.set(`${key}_unreadable`, stored);
    known = stored;
    value.set(unwritten.reduce((last, next) => next(last), found ?? missing));
  };
  const look = () => {
    reading ??= storage
      .get(key)
      .then(take)
      .finally(() => {
        reading = undefined;
        answered.set(true);
      });
    return reading;
  };
  const store = async () => {
    try {
      // Another window of the browser may have written since.
      await look();
    } finally {
      hasNext = false;
    }
    const text = JSON.stringify(value.get());
    const told = unwritten;
    unwritten = [];
    try {
      await storage.set(key, text);
      known = text;
    } catch (failure) {
      unwritten = [...told, ...unwritten];
      throw failure;
    }
  };
  /** What changes while the device writes is written together, so that the last letter typed waits for no other. */
  const write = () => {
    if (hasNext) return;
    hasNext = true;
    writing = writing.then(store).then(yes, no);
    void writing.then((isWritten) => retry(!isWritten));
  };
  const retry = again(write);
  const isRead = () => known !== undefined;

  return {
    get: value.get,
    subscribe: value.subscribe,
    async load() {
      if (isRead()) return value.get();
      await look().catch(no);
      if (isRead() && unwritten.length) write();
      return value.get();
    },
    isRead,
    answered,
    async change(next) {
      value.set(next(value.get()));
      unwritten.push(next);
      write();
      return writing;
    },
  };
}

const yes = () => true;
const no = () => false;

type Owner = Pick<SessionUser, 'accid' | 'subid'>;

/** One record for each key that is asked for. */
export function storedByKey<T>(shape: Shape<T>) {
  const records = new Map<string, StoredRecord<T>>();
  return (key: string) => {
    const record = records.get(key) ?? storedRecord(key, shape);
    records.set(key, record);
    return record;
  };
}

/** One record for each account or sub-user, as `keyOf` tells them apart. */
export function storedPerAccount<T>(keyOf: (owner: Owner) => string, shape: Shape<T>) {
  const recordOf = storedByKey(shape);
  return (owner: Owner) => recordOf(keyOf(owner));
}

const NOBODY: Owner = { accid: 0, subid: 0 };

/**
 * The record as it is, how to change it, and whether the device has answered: a request that depends on it waits for
 * that. Of one per account, that of who is signed in.
 */
export function useStored<T>(stored: StoredRecord<T> | ((owner: Owner) => StoredRecord<T>)) {
  const user = use(AuthContext)?.user;
  const record = typeof stored === 'function' ? stored(user ?? NOBODY) : stored;
  useEffect(() => void record.load(), [record]);
  return [useStore(record), record.change, useStore(record.answered)] as const;
}
