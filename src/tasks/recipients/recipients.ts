/**
 * Who is told about a task. It keeps addresses and phone numbers only; whose they are is found again among the
 * account's sub-users each time it is opened.
 */
import type { TaskContact, TaskFields } from '../api/tasks';

export type TaskRecipients = Pick<TaskFields, 'maillist' | 'sms1' | 'sms2'>;

export const NOBODY: TaskRecipients = { maillist: '', sms1: '', sms2: '' };

/** What the user sees of them. */
export interface Entries {
  /** Ids of sub-users. */
  people: readonly number[];
  /** Further addresses, and two fields of further numbers, as they are typed. */
  emails: string;
  sms1: string;
  sms2: string;
  bySms: boolean;
}

export const addressesIn = (typed: string) => typed.split(/[,;\s]+/).filter(Boolean);

/** People part the digits of a number by blanks. */
export const numbersIn = (...typed: string[]) =>
  typed.flatMap((numbers) => numbers.split(/[,;\n]/).map((number) => number.trim())).filter(Boolean);

/** A number is the same with and without the prefix of its country. */
const phoneKey = (number: string) => number.replace(/\D/g, '').slice(-9);

const emailKey = (address: string) => address.trim().toLowerCase();

export const isEmail = (address: string) => /^[^@\s]+@[^@\s]+\.[^@\s]+$/.test(address);

export const entriesOf = ({ maillist, sms1, sms2 }: TaskRecipients): Entries =>
  tidied({ people: [], emails: maillist, sms1, sms2, bySms: numbersIn(sms1, sms2).length > 0 });

export function tidied(entries: Entries): Entries {
  const [sms1 = '', ...others] = numbersIn(entries.sms1, entries.sms2);
  return { ...entries, emails: addressesIn(entries.emails).join('; '), sms1, sms2: others.join(', ') };
}

/** Chooses the sub-users whose addresses and numbers stand in the fields. What else is typed there stays as it is. */
export function withPeople(entries: Entries, contacts: readonly TaskContact[]): Entries {
  const emails = new Set(addressesIn(entries.emails).map(emailKey));
  const phones = new Set(numbersIn(entries.sms1, entries.sms2).map(phoneKey).filter(Boolean));
  const people = contacts.filter(({ email, phoneno }) => emails.has(emailKey(email)) || phones.has(phoneKey(phoneno)));
  const keys = people.flatMap(({ email, phoneno }) => [emailKey(email), phoneKey(phoneno)]);
  const known = new Set(keys.filter(Boolean));
  const withoutKnown = (typed: string, piece: RegExp, keyOf: (piece: string) => string) =>
    typed.replace(piece, (all, one: string) => (known.has(keyOf(one)) ? '' : all));
  const otherNumbers = (typed: string) => withoutKnown(typed, /([^,;\n]+)[,;\n]*/g, phoneKey);
  return {
    ...entries,
    people: people.map(({ id }) => id),
    emails: withoutKnown(entries.emails, /([^,;\s]+)[,;\s]*/g, emailKey),
    sms1: otherNumbers(entries.sms1),
    sms2: otherNumbers(entries.sms2),
  };
}

/** As a task keeps them: everybody once, the sub-users first, and all numbers in the first of its two texts. */
export function recipientsOf(entries: Entries, contacts: readonly TaskContact[]): TaskRecipients {
  const people = contacts.filter(({ id }) => entries.people.includes(id));
  const emails = people.map(({ email }) => email.trim()).filter(isEmail);
  const numbers = [...people.map(({ phoneno }) => phoneno.trim()), ...numbersIn(entries.sms1, entries.sms2)];
  return {
    maillist: once([...emails, ...addressesIn(entries.emails)], emailKey).join(';'),
    sms1: entries.bySms ? once(numbers, phoneKey).join(',') : '',
    sms2: '',
  };
}

/**
 * The stored texts of a task whose recipients nobody has changed, as `entries` show them. A number that is nobody's may be
 * the old one of a colleague who is told: then all that shows is saved, with his new one.
 */
export function withNewNumbers(stored: TaskRecipients, entries: Entries, contacts: readonly TaskContact[]) {
  const { sms1, sms2 } = recipientsOf(entries, contacts);
  const told = new Set(numbersIn(stored.sms1, stored.sms2).map(phoneKey));
  const isNew = numbersIn(sms1).some((number) => !told.has(phoneKey(number)));
  return entries.sms1 && isNew ? { ...stored, sms1, sms2 } : stored;
}

function once(texts: readonly string[], keyOf: (text: string) => string) {
  const seen = new Set(['']);
  return texts.filter((text) => {
    const key = keyOf(text);
    return !seen.has(key) && seen.add(key);
  });
}
