import { useRef, useState } from 'react';

import { report } from '../report';
import type { LoadKey } from './current';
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
  hasMore: boolean;
  loadingMore: boolean;
  /** The next page could not be read; `loadMore` tries again. */
  moreFailed: boolean;
  loadMore(): void;
}

interface Held<Item> extends Page<Item> {
  /** Where the server's list goes on. Rows that came twice, as new ones pushed them onto the next page, count. */
  end: number;
  hasMore: boolean;
}

interface PageOptions<Item> {
  /** What the server gives at once: a shorter page is the last. */
  size: number;
  /** Tells rows apart, so that none shows twice. Left out for rows that never shift, such as those of the past. */
  keyOf?: (item: Item) => string | number;
}

/** A long list, read one page at a time. Another key or a reload begins anew, and drops a next page that is still out. */
export function usePages<Item>(
  key: LoadKey,
  read: (asked: PageAsked) => Promise<Page<Item>>,
  { size, keyOf }: PageOptions<NoInfer<Item>>,
): Pages<Item> {
  const readAfter = async (held: Held<Item>): Promise<Held<Item>> => {
    // Once a row is deleted the end lies within a page, and some servers give whole pages only.
    const page = Math.floor(held.end / size);
    const start = page * size;
    const { rows, total } = await read({ start, limit: size, page: page + 1 });
    const end = start + rows.length;
    const hasMore = rows.length >= size && end < (total ?? Infinity);
    return {
      rows: [...held.rows, ...(keyOf ? notIn(held.rows, rows, keyOf) : rows.slice(held.end - start))],
      total: total ?? (hasMore ? undefined : end),
      end,
      hasMore,
    };
  };
  /** A quiet read goes as far as the user had come, who would otherwise lose their place. */
  const readUpTo = async (end: number, held: Held<Item>): Promise<Held<Item>> => {
    const longer = await readAfter(held);
    return longer.hasMore && longer.end < end ? readUpTo(end, longer) : longer;
  };
  const { data, change, ...first } = useLoad<Held<Item>>(key, (shown) =>
    readUpTo(shown?.end ?? 0, { rows: [], end: 0, hasMore: true }),
  );
  /** What the next page continues. The list's end can be reported twice before anything is drawn. */
  const continued = useRef<Held<Item>>(undefined);
  const [next, setNext] = useState<{ after: Held<Item>; failed: boolean }>();
  const mine = next?.after === data ? next : undefined;

  const loadMore = async () => {
    if (!data?.hasMore || first.reading || continued.current === data) return;
    continued.current = data;
    setNext({ after: data, failed: false });
    const longer = await readAfter(data).catch((failure: unknown) => {
      report('next page', failure);
      return undefined;
    });
    if (continued.current !== data) return;
    if (longer) return change((held) => (held === data ? longer : held));
    continued.current = undefined;
    setNext({ after: data, failed: true });
  };

  return {
    ...first,
    data: data?.rows,
    total: data?.total,
    hasMore: data?.hasMore ?? false,
    loadingMore: mine?.failed === false,
    moreFailed: mine?.failed === true,
    loadMore: () => void loadMore(),
    change: (edit) =>
      change((held) => {
        const rows = edit(held.rows);
        const added = rows.length - held.rows.length;
        return { ...held, rows, end: held.end + added, total: held.total && held.total + added };
      }),
  };
}

function notIn<Item>(held: readonly Item[], rows: readonly Item[], keyOf: (item: Item) => string | number) {
  const seen = new Set(held.map(keyOf));
  return rows.filter((row) => !seen.has(keyOf(row)) && seen.add(keyOf(row)));
}
