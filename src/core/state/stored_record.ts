import { use, useEffect } from 'react';

import { storage } from '@/platform/storage';

import { parseJson } from '../server/read';
import { AuthContext, type SessionUser } from '../session/session_context';
import { createStore, useStore, type Store } from './store';

export interface StoredRecord<T> extends Pick<Store<T>, 'get' | 'subscribe'> {
  /** Reads the device once in a run; after a failure the next use tries again. Never fails. */
  load(): Promise<T>;
  /** What it gives is what the device has kept, not what stands in for that while the device can't be read. */
  isRead(): boolean;
  /** The first read has ended, well or not. */
  answered: Store<boolean>;
  /**
   * Gives whether it is stored. Where the device could not be read, the change shows but is not written, and is made
   * again on what a later read finds: `next` says what is wanted ("with this entry"), not a turn-about.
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
  let isRead = false;
  let waiting: ((value: T) => T)[] = [];
  let reading: Promise<void> | undefined;
  let writing = Promise.resolve(true);
  let hasNext = false;

  /** What changes while the device writes is written together, so that the last letter typed waits for no other. */
  const write = () => {
    if (hasNext) return;
    hasNext = true;
    const next = () => {
      hasNext = false;
      return storage.set(key, JSON.stringify(value.get()));
    };
    writing = writing.then(next).then(yes, no);
  };
  const take = async (stored: string | null) => {
    const parsed = parseJson(stored);
    const found = parsed === undefined ? undefined : read(parsed);
    if (keepsUnreadable && stored !== null && found === undefined) await storage.set(`${key}_unreadable`, stored);
    isRead = true;
    value.set(waiting.reduce((last, next) => next(last), found ?? missing));
    if (waiting.length) write();
    waiting = [];
  };
  const load = async () => {
    reading ??= storage
      .get(key)
      .then(take)
      .catch(() => (reading = undefined));
    await reading;
    answered.set(true);
    return value.get();
  };

  return {
    get: value.get,
    subscribe: value.subscribe,
    load,
    isRead: () => isRead,
    answered,
    async change(next) {
      value.set(next(value.get()));
      if (isRead) write();
      else {
        waiting.push(next);
        await load();
      }
      return isRead && writing;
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
