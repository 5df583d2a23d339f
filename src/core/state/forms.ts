import { useRef, useState } from 'react';

import { useKeyName, type LoadKey } from './current';
import { useLoad } from './load';
import { isSame } from './likeness';
import type { Merging } from './merging';
import { changeRecord } from './record_writes';

export interface Form<Fields extends object, Saved = Partial<Fields>> {
  /** What to show: the user's choices over what was read over the defaults. */
  values: Fields;
  set<Name extends keyof Fields>(name: Name, value: Fields[Name]): void;
  /** What the control of a field is given. */
  field<Name extends keyof Fields>(name: Name): { value: Fields[Name]; onChange: (value: Fields[Name]) => void };
  /** What the server holds, as far as it was read. */
  was: Partial<Fields>;
  /** What may go to the server: only fields that were read or chosen, never a default. */
  toSave: Partial<Fields>;
  /** The record was read. Forms that write whole records save only then. */
  read: boolean;
  /** The user chose something else than what was read. */
  changed: boolean;
  loading: boolean;
  failed: Error | undefined;
  reload(): void;
  /**
   * Sends a change of a record that is there. It is read again first, and only what the user has changed is laid over that
   * (`now`), so that nobody's work is undone. A lost answer is no failure if the record then is as it was sent. For
   * `theirs` see `changeRecord`.
   */
  store(
    send: (toSave: Saved, now: Partial<Fields>, theirs: Partial<Fields>) => Promise<unknown>,
    merging?: Merging<Partial<Fields>>,
  ): Promise<void>;
  /** After a save: what was sent, with what a colleague has changed, is now what the server holds. */
  saved(): void;
}

/**
 * A form over a record of the server. Everything in it belongs to the signed-in account and the key, and is gone when
 * one of them changes. For a new record `load` gives the blank one. Who calls `store` lets the key be the record's id alone:
 * by it a change waits for those from other places (see `inTurn`).
 */
export function useForm<Fields extends object>(
  key: LoadKey,
  load: () => Promise<Partial<Fields>>,
  defaults: Fields,
  reread: Reread<Fields> = load,
): Form<Fields> {
  const name = useKeyName(key);
  const loaded = useLoad(key, load, { once: true });
  const [choice, setChoice] = useState<{ name: string | null; fields: Partial<Fields> }>({ name, fields: {} });
  const sent = useRef({ name, fields: new Map<string, unknown[]>() });
  const stored = useRef<{ name: string | null; fields: Partial<Fields> }>(undefined);
  const chosen: Partial<Fields> = choice.name === name ? choice.fields : {};
  const was = known(loaded.data);
  const toSave = { ...was, ...chosen };
  const values = { ...defaults, ...toSave };
  const set: Form<Fields>['set'] = (field, value) =>
    setChoice((last) => ({ name, fields: { ...(last.name === name ? last.fields : {}), [field]: value } as never }));
  return {
    values,
    set,
    field: (field) => ({ value: values[field], onChange: (value) => set(field, value) }),
    was,
    toSave,
    read: loaded.data !== undefined,
    changed: (Object.keys(chosen) as (keyof Fields)[]).some((field) => !isSame(chosen[field], loaded.data?.[field])),
    loading: loaded.loading,
    failed: loaded.failed,
    reload: loaded.reload,
    async store(send, merging) {
      if (sent.current.name !== name) sent.current = { name, fields: new Map() };
      const read = async () => {
        const now = await reread();
        return now && known(now);
      };
      stored.current = undefined;
      if (!loaded.data) return void (await send(toSave, was, was));
      const change = { ...merging, of: String(key), was, edited: toSave, read, send, sent: sent.current.fields };
      stored.current = { name, fields: await changeRecord<Partial<Fields>>(change) };
    },
    saved: () => {
      const last = stored.current?.name === name ? stored.current.fields : undefined;
      loaded.change((data) => last ?? { ...data, ...chosen });
      setChoice((last) => (last.name === name ? { name, fields: without(last.fields, chosen) } : last));
    },
  };
}

/** Reads the record of a form once more; nothing where it is gone. */
type Reread<Fields> = () => Promise<Partial<Fields> | null | undefined>;

/** A form over a record that is at hand. To `store` what is on the server already, it needs to know how to read it. */
export const useDraft = <Fields extends object>(key: LoadKey, opened: Fields, reread?: Reread<Fields>) =>
  useForm(key, async () => opened, opened, reread) as Form<Fields, Fields>;

/** What was chosen during a save is still to be saved. */
function without<Fields extends object>(fields: Partial<Fields>, saved: Partial<Fields>): Partial<Fields> {
  const left = Object.entries(fields).filter(([name, value]) => value !== saved[name as keyof Fields]);
  return Object.fromEntries(left) as Partial<Fields>;
}

/** A field that the server's row lacked was not read. */
function known<Fields extends object>(fields: Partial<Fields> = {}): Partial<Fields> {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)) as Partial<Fields>;
}
