import { useEffect, useEffectEvent } from 'react';

import { useBillingRefresh } from '@/core/billing/billing';
import { billingChangedAt } from '@/core/billing/changes';
import { REFRESH_INTERVAL_MS } from '@/core/billing/invoice_caches';
import { useInView } from '@/core/navigation/in_view';
import type { LoadKey } from '@/core/state/current';
import { useLoad } from '@/core/state/load';

/** Whoever only passes through the menu asks for nothing. */
const STAYS = 600;
const RETRY = 60_000;

interface Known<Figures> {
  figures?: Figures;
  /** When they were asked for; 0 as long as they never were. */
  at: number;
}

interface Sources<Figures> {
  read: () => Promise<Figures>;
  /** What the device has kept, which shows until the server has answered. */
  kept?: () => Promise<Known<Figures> | undefined>;
}

/**
 * Figures that cost much to read: they are read again after half an hour, when money has moved since, and when the topic
 * "summary" asks for it. Only an answer changes them.
 */
export function useFigures<Figures>(key: LoadKey, { read, kept }: Sources<Figures>) {
  const { data, reading, failed, reloadQuietly } = useLoad<Known<Figures>>(
    key,
    async (shown) => {
      if (!shown) return (await kept?.()) ?? { at: 0 };
      const at = Date.now();
      return { at, figures: await read() };
    },
    { once: true },
  );
  const at = data?.at;
  const inView = useInView();
  // What was sent from another screen may be carried out only after the user has come back here.
  useBillingRefresh(['summary', 'invoice', 'payment', 'customer'], () => inView && reloadQuietly());
  const refresh = useEffectEvent(() => reading || reloadQuietly());
  useEffect(() => {
    if (!inView || at === undefined) return;
    let timer: ReturnType<typeof setTimeout>;
    const readIn = (ms: number) => {
      timer = setTimeout(() => {
        refresh();
        readIn(RETRY);
      }, ms);
    };
    readIn(Math.max(STAYS, freshFor(at)));
    return () => clearTimeout(timer);
  }, [at, inView]);

  return { figures: data?.figures, at, reading: reading || (at === 0 && !failed), failed, reload: reloadQuietly };
}

const freshFor = (at: number) => (at < billingChangedAt() ? 0 : at + REFRESH_INTERVAL_MS - Date.now());
