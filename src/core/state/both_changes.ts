/** How it goes together when two people have changed the same field. */
type Items = readonly unknown[];

interface BothChanges {
  mine: unknown;
  /** As it was when the user began, and what he has sent since without an answer: it may have arrived or not. */
  before: readonly unknown[];
  /** Servers leave out what has been emptied. */
  theirs: unknown;
  /** A text that holds a list. Its look alone doesn't tell: a login or a password may look like an address. */
  isListText: boolean;
}

/**
 * The user's own choice; of a list of names, ids or addresses, what each has added and taken away, and of a list of flags,
 * each flag by itself.
 */
export function bothChanges({ mine, before, isListText, ...other }: BothChanges): unknown {
  const theirs = other.theirs ?? (isList(mine) ? [] : isListText ? '' : undefined);
  const all = [mine, theirs, ...before];
  if (all.every(isList)) return bothLists(all);
  if (!isListText || !all.every((value) => typeof value === 'string')) return mine;
  const items = bothLists(all.map(piecesOf));
  // Ids are written with a comma after each: "3,5,". Servers may have left the last one out; the form doesn't.
  const written = [mine, ...before, theirs].find(Boolean) ?? '';
  return /^(\d+,)+$/.test(String(written)) ? items.map((id) => `${id},`).join('') : items.join(', ');
}

const isList = (value: unknown): value is Items =>
  Array.isArray(value) && value.every((item) => typeof item !== 'object');

const piecesOf = (text: string) =>
  text
    .split(/[,;\r\n]/)
    .map((piece) => piece.trim())
    .filter(Boolean);

function bothLists(all: readonly Items[]): Items {
  const [mine = [], theirs = [], ...before] = all;
  const hasFlags = all.some((items) => items.some((item) => typeof item === 'boolean'));
  if (hasFlags) {
    const isChanged = (flag: unknown, place: number) => before.some((flags) => flags[place] !== flag);
    return mine.map((flag, place) => (isChanged(flag, place) ? flag : (theirs[place] ?? flag)));
  }
  const removed = before.flat().filter((item) => !mine.includes(item));
  const added = mine.filter((item) => !theirs.includes(item) && before.some((items) => !items.includes(item)));
  return [...theirs.filter((item) => !removed.includes(item)), ...added];
}
