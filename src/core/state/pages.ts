import { useRef, useState } from 'react';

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
  pages: number;
  /** Rows that came twice, since new ones had pushed them onto the next page. */
  doubles: number;
  hasMore: boolean;
}

interface PageOptions<Item> {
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
    const start = held.rows.length + held.doubles;
    const { rows, total } = await read({ start, limit: size, page: held.pages + 1 });
    const fresh = keyOf ? notIn(held.rows, rows, keyOf) : rows;
    return {
      rows: [...held.rows, ...fresh],
      total,
      pages: held.pages + 1,
      doubles: held.doubles + rows.length - fresh.length,
      hasMore: total === undefined ? rows.length >= size : rows.length > 0 && start + rows.length < total,
    };
  };
  const { data, change, ...first } = useLoad(key, () => readAfter({ rows: [], pages: 0, doubles: 0, hasMore: true }));
  /** What the next page continues. The list's end can be reported twice before anything is drawn. */
  const continued = useRef<Held<Item>>(undefined);
  const [next, setNext] = useState<{ after: Held<Item>; failed: boolean }>();
  const mine = next?.after === data ? next : undefined;

  const loadMore = async () => {
    if (!data?.hasMore || first.reading || continued.current === data) return;
    continued.current = data;
    setNext({ after: data, failed: false });
    const longer = await readAfter(data).catch(() => undefined);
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
        return { ...held, rows, total: held.total && held.total + rows.length - held.rows.length };
      }),
  };
}

function notIn<Item>(held: readonly Item[], rows: readonly Item[], keyOf: (item: Item) => string | number) {
  const seen = new Set(held.map(keyOf));
  return rows.filter((row) => !seen.has(keyOf(row)) && seen.add(keyOf(row)));
}
