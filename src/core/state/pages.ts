import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { useInView } from '../navigation/in_view';
import { report } from '../report';
import type { LoadKey } from './current';
import { isSame } from './likeness';
import { useLoad, type Loaded } from './load';

/** The page that is asked for, in the ways that servers count. */
export interface PageAsked {
  /** How many rows lie before it. */
  start: number;
  limit: number;
  /** From 1. */
  page: number;
}

export interface Page<Item> {
  rows: readonly Item[];
  /** Of all pages, where the server says it. */
  total?: number;
}

export interface Pages<Item> extends Loaded<readonly Item[]> {
  total: number | undefined;
  /** When the first page was asked for: what has changed since then may be lacking. */
  askedAt: number | undefined;
  /** Sums and counts of what was read are no more than a part. */
  hasMore: boolean;
  /** There are further pages to be had: some servers count rows that they never give. */
  goesOn: boolean;
  /** It goes on by itself: what isn't found yet may still come. */
  readingOn: boolean;
  loadingMore: boolean;
  /** The next page could not be read; `loadMore` tries again. */
  moreFailed: boolean;
  loadMore(): void;
}

interface Held<Item> extends Page<Item> {
  askedAt?: number;
  /** How many rows the server gives at once, where that is less than it is asked for. */
  size?: number;
  /** Where the server's list goes on. Rows that came twice, as new ones pushed them onto the next page, count. */
  end: number;
  hasMore: boolean;
  goesOn: boolean;
}

interface PageOptions<Item> {
  /** What is asked for at once: a shorter page is the last. */
  size: number;
  /** Tells rows apart, so that none shows twice. Left out for rows that never shift, such as those of the past. */
  keyOf?: (item: Item) => string | number;
  /** Reads on by itself, to the list's end: for sums of all rows, and searches among them. */
  whole?: boolean;
  /** See `LoadOptions`. Where the user has come further than to the second page it is so anyway. */
  once?: boolean;
}

type ReadPage<Item> = (asked: PageAsked) => Promise<Page<Item>>;

/** More would be too much for a cheap phone. */
const MOST_ROWS = 100_000;
/** After a page that could not be read. */
const AGAIN_AFTER = 10_000;

const NOTHING = { rows: [], end: 0, hasMore: true, goesOn: true };

async function readAfter<Item>(
  held: Held<Item>,
  read: ReadPage<Item>,
  options: PageOptions<Item>,
): Promise<Held<Item>> {
  const { keyOf } = options;
  const { size = options.size, askedAt = Date.now() } = held;
  const ask = (page: number) => read({ start: page * size, limit: size, page: page + 1 });
  // Once a row is deleted the end lies within a page, and some servers give whole pages only.
  const page = Math.floor(held.end / size);
  const start = page * size;
  const { rows: given, total: said = 0 } = await ask(page);
  // Rows that were deleted meanwhile have moved others up, onto the page before.
  const moved = keyOf && page > 0 && said > 0 && said < (held.total ?? 0) ? (await ask(page - 1)).rows : [];

  const news = keyOf ? notIn(held.rows, [...moved, ...given], keyOf) : given.slice(held.end - start);
  // A server that knows no further pages gives the first one for ever.
  const isStuck = page > 0 && (keyOf ? !news.length : given.every((row, at) => isSame(row, held.rows[at])));
  const rows = isStuck ? held.rows : [...held.rows, ...news];
  const end = start + given.length;
  // Some servers say 0, or count fewer than they give.
  const total = said >= rows.length ? said : undefined;
  // Some give fewer rows at once than they are asked for.
  const isLess = page === 0 && given.length > 0 && end < (total ?? 0);
  const isFull = given.length >= size || isLess;
  const hasMore = isFull && (isStuck ? rows.length : end) < (total ?? Infinity);
  return {
    rows,
    total: total ?? (hasMore ? undefined : rows.length),
    askedAt,
    size: isLess ? Math.min(size, given.length) : size,
    end,
    hasMore,
    goesOn: hasMore && !isStuck,
  };
}

/** A long list, read one page at a time. Another key or a reload begins anew, and drops a next page that is still out. */
export function usePages<Item>(key: LoadKey, read: ReadPage<Item>, options: PageOptions<Item>): Pages<Item> {
  const latest = useRef<object>(undefined);
  useEffect(() => () => void (latest.current = undefined), []);
  /** A quiet read goes as far as the user had come, who would otherwise lose their place. */
  const readUpTo = async (end: number): Promise<Held<Item>> => {
    const mine = (latest.current = {});
    let held = await readAfter(NOTHING, read, options);
    // One that another has replaced is dropped: nobody waits for its further pages.
    while (held.goesOn && held.end < end && latest.current === mine) held = await readAfter(held, read, options);
    return held;
  };
  /** What the next page continues. The list's end can be reported twice before anything is drawn. */
  const continued = useRef<Held<Item>>(undefined);
  const { data, change, ...first } = useLoad<Held<Item>>(
    key,
    (shown) => {
      if (!shown) continued.current = undefined;
      return readUpTo(shown?.end ?? 0);
    },
    // Each page is a request, and the next one would have to wait for all of them.
    { once: ({ end, size = options.size }) => options.once === true || end > 2 * size },
  );
  const [next, setNext] = useState<{ after: Held<Item>; failed: boolean }>();
  const mine = next?.after === data ? next : undefined;

  /** The user has come to the list's end while it is read again: the next page follows then. */
  const [isWanted, want] = useState(false);

  const loadMore = async () => {
    want(first.reading && data?.goesOn === true);
    if (!data?.goesOn || first.reading || continued.current === data) return;
    continued.current = data;
    setNext({ after: data, failed: false });
    const longer = await readAfter(data, read, options).catch((failure: unknown) => {
      report('next page', failure);
      return undefined;
    });
    // Taken as a change, it would have the new first page asked for once more.
    if (continued.current !== data) return setNext((last) => (last?.after === data ? undefined : last));
    if (longer) return change((held) => (held === data ? longer : held));
    continued.current = undefined;
    setNext({ after: data, failed: true });
  };

  const readingOn = data !== undefined && data.goesOn && options.whole === true && data.end < MOST_ROWS;
  const moreFailed = mine?.failed === true;
  const inView = useInView();
  const goOn = useEffectEvent(() => void loadMore());
  // On a slow line the screen before the user comes first.
  const isFree = (isWanted || (readingOn && inView)) && !first.reading;
  useEffect(() => {
    if (!isFree) return;
    const timer = setTimeout(() => goOn(), moreFailed ? AGAIN_AFTER : 0);
    return () => clearTimeout(timer);
  }, [data, isFree, moreFailed]);

  return {
    ...first,
    data: data?.rows,
    total: data?.total,
    askedAt: data?.askedAt,
    hasMore: data?.hasMore ?? false,
    goesOn: data?.goesOn ?? false,
    readingOn,
    loadingMore: mine?.failed === false || (isWanted && first.reading),
    moreFailed,
    loadMore: () => void loadMore(),
    change: (edit) =>
      change((held) => {
        const rows = edit(held.rows);
        const added = rows.length - held.rows.length;
        return { ...held, rows, end: held.end + added, total: held.total && held.total + added };
      }),
  };
}

/** The same for what no screen scrolls through: always the whole list. */
export async function readPages<Item>(read: ReadPage<Item>, options: PageOptions<Item>): Promise<readonly Item[]> {
  let held: Held<Item> = NOTHING;
  while (held.goesOn && held.end < MOST_ROWS) held = await readAfter(held, read, options);
  return held.rows;
}

/** One row of a long list. It reads no further than to that one. */
export async function findInPages<Item>(
  read: ReadPage<Item>,
  options: PageOptions<Item>,
  isIt: (row: Item) => boolean,
): Promise<Item | undefined> {
  let held: Held<Item> = NOTHING;
  let found: Item | undefined;
  while (!found && held.goesOn && held.end < MOST_ROWS) {
    held = await readAfter(held, read, options);
    found = held.rows.find(isIt);
  }
  return found;
}

/** A list that the server gives without pages, up to `most` rows: with so many there may be more. */
export const cutAt = <Of extends { data: readonly unknown[] | undefined }>(loaded: Of, most: number) => ({
  ...loaded,
  hasMore: (loaded.data?.length ?? 0) >= most,
});

/** Some servers give rows without an id: those are told apart by all that they hold. */
const nameOf = <Item>(row: Item, keyOf: (item: Item) => string | number) => keyOf(row) || JSON.stringify(row);

/** The rows that the pages before don't have. */
function notIn<Item>(held: readonly Item[], rows: readonly Item[], keyOf: (item: Item) => string | number) {
  const seen = new Set(held.map((row) => nameOf(row, keyOf)));
  return rows.filter((row) => !seen.has(nameOf(row, keyOf)) && (!keyOf(row) || seen.add(keyOf(row))));
}
