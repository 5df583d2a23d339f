import { useState } from 'react';

import { useLoad, type Loaded } from '@/core/state/load';

import { listSubUsers, type TaskContact } from '../api/tasks';
import {
  entriesOf,
  recipientsOf,
  tidied,
  withNewNumbers,
  withPeople,
  type Entries,
  type TaskRecipients,
} from './recipients';

export interface Recipients {
  contacts: Loaded<TaskContact[]>;
  entries: Entries;
  change(entries: Partial<Entries>): void;
  /** Others than the stored ones would be told. */
  changed: boolean;
  /** The stored texts themselves, until something else is chosen; see `withNewNumbers`. */
  toSave: TaskRecipients;
}

/** The recipients of a task while its form is open, shown by `RecipientFields`. */
export function useRecipients({ maillist, sms1, sms2 }: TaskRecipients): Recipients {
  const stored = { maillist, sms1, sms2 };
  const contacts = useLoad('task contacts', listSubUsers);
  const [opened, setOpened] = useState(() => entriesOf(stored));
  const [entries, setEntries] = useState(opened);
  const [isSorted, setSorted] = useState(false);
  const known = contacts.data ?? NONE;

  if (known.length && !isSorted) {
    const sorted = tidied(withPeople(opened, known));
    setSorted(true);
    setOpened(sorted);
    // Somebody may be typing already.
    setEntries(entries === opened ? sorted : withPeople(entries, known));
  }

  const [before, now] = [recipientsOf(opened, known), recipientsOf(entries, known)];
  const changed = now.maillist !== before.maillist || now.sms1 !== before.sms1;
  return {
    contacts,
    entries,
    change: (next) => setEntries((last) => ({ ...last, ...next })),
    changed,
    toSave: changed ? now : withNewNumbers(stored, entries, known),
  };
}

const NONE: readonly never[] = [];
