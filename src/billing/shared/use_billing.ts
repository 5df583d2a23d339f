import { useEffect, useEffectEvent, useRef } from 'react';

import { useBillingRefresh, type BillingTopic } from '@/core/billing/billing';
import { useInView } from '@/core/navigation/in_view';
import type { LoadKey } from '@/core/state/current';
import { useLoad, type Loaded } from '@/core/state/load';

/** What is older is read again when the user comes back to it. */
const FRESH_FOR = 15_000;

/**
 * Reads something about money, again whenever a write touches one of the topics: a screen need not do so after its own.
 * With `onFocus` also when the user comes back to it, unless that has just happened. With `whenSeen` it waits until then
 * after a write from another screen: for what is long to read.
 */
export function useBillingLoad<T>(
  topics: readonly BillingTopic[],
  key: LoadKey,
  load: () => Promise<T>,
  { onFocus = false, whenSeen = false } = {},
): Loaded<T> {
  const loaded = useLoad(key, load);
  const { reading, reloadQuietly } = loaded;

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
    const isOld = onFocus && !reading && readAt.current && Date.now() - readAt.current > FRESH_FOR;
    if (isOld || isOutdated.current) reloadQuietly();
    isOutdated.current = false;
  });
  useEffect(() => {
    if (inView) comeBack();
  }, [inView]);
  return loaded;
}
