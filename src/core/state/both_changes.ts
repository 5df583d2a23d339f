/** How it goes together when two people have changed the same field. */
type Items = readonly unknown[];

/** A way in which a field holds a list. */
interface ListForm {
  /** Nothing where the value is none of this form. */
  read: (value: unknown) => Items | undefined;
  write: (items: Items) => unknown;
  /** A single item may be all that the field can hold. */
  mayBeOne?: boolean;
}

const FORMS: readonly ListForm[] = [
  {
    read: (value) => (Array.isArray(value) && value.every((item) => typeof item !== 'object') ? value : undefined),
    write: (items) => items,
  },
  // Ids as the server writes them: "3,5,".
  {
    read: (value) => (typeof value === 'string' && /^(\d+,)*$/.test(value) ? piecesOf(value) : undefined),
    write: (items) => items.map((item) => `${item},`).join(''),
  },
  // Addresses as people type them.
  {
    read(value) {
      const pieces = typeof value === 'string' ? piecesOf(value) : undefined;
      return pieces?.every((piece) => /^[^\s@]+@[^\s@]+$/.test(piece)) ? pieces : undefined;
    },
    write: (items) => items.join(', '),
    mayBeOne: true,
  },
];

const piecesOf = (text: string) =>
  text
    .split(/[,;\r\n]/)
    .map((piece) => piece.trim())
    .filter(Boolean);

/**
 * The user's own choice; of a list of names, ids or addresses, what each has added and taken away, and of a list of flags,
 * each flag by itself.
 */
export function bothChanges(mine: unknown, was: unknown, theirs: unknown): unknown {
  for (const { read, write, mayBeOne } of FORMS) {
    const [own, before, others] = [read(mine), read(was), read(theirs)];
    if (!own || !before || !others) continue;
    const isList = !mayBeOne || Math.max(own.length, before.length, others.length) > 1;
    return isList ? write(bothLists(own, before, others)) : mine;
  }
  return mine;
}

function bothLists(mine: Items, was: Items, theirs: Items): Items {
  const hasFlags = [mine, was, theirs].some((items) => items.some((item) => typeof item === 'boolean'));
  if (hasFlags) return mine.map((flag, place) => (flag === was[place] ? (theirs[place] ?? flag) : flag));
  const removed = was.filter((item) => !mine.includes(item));
  const added = mine.filter((item) => !was.includes(item) && !theirs.includes(item));
  return [...theirs.filter((item) => !removed.includes(item)), ...added];
}
