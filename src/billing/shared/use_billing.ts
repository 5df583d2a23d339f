import { useEffect, useEffectEvent, useRef } from 'react';

import { useBillingRefresh } from '@/core/billing/billing';
import type { BillingTopic } from '@/core/billing/changes';
import { useInView } from '@/core/navigation/in_view';
import type { LoadKey } from '@/core/state/current';
import { useLoad, type Loaded } from '@/core/state/load';
import { msSince } from '@/core/time/since';

/** What is older is read again when the user comes back to it. */
const FRESH_FOR = 15_000;

interface Rereading {
  /** Also when the user comes back to it, unless it has just been read. */
  onFocus?: boolean;
  /** After a write from another screen it waits until the user is back: for what is long to read. */
  whenSeen?: boolean;
}

/** Reads something about money, again whenever a write touches one of the topics: a screen need not do so after its own. */
export function useBillingLoad<T>(
  topics: readonly BillingTopic[],
  key: LoadKey,
  load: (shown: NoInfer<T> | undefined) => Promise<T>,
  rereading?: Rereading,
): Loaded<T> {
  const loaded = useLoad(key, load);
  useRereading(topics, loaded, rereading);
  return loaded;
}

/** The same for what a screen reads in another way, such as page by page. */
export function useRereading(
  topics: readonly BillingTopic[],
  { reading, reloadQuietly }: Pick<Loaded<unknown>, 'reading' | 'reloadQuietly'>,
  { onFocus = false, whenSeen = false }: Rereading = {},
) {
  const inView = useInView();
  const isOutdated = useRef(false);
  useBillingRefresh(topics, () => {
    if (whenSeen && !inView) isOutdated.current = true;
    else reloadQuietly();
  });

  const readAt = useRef(0);
  useEffect(() => {
    if (!reading) readAt.current = Date.now();
  }, [reading]);
  const comeBack = useEffectEvent(() => {
    const isOld = onFocus && !reading && readAt.current && msSince(readAt.current) > FRESH_FOR;
    if (isOld || isOutdated.current) reloadQuietly();
    isOutdated.current = false;
  });
  useEffect(() => {
    if (inView) comeBack();
  }, [inView]);
}
