/** Who is told of changed billing records. Apart from `billing.ts`, as the first page needs no more. */
import { report } from '../report';

export type BillingTopic = 'invoice' | 'payment' | 'customer' | 'bank' | 'product' | 'cyclic' | 'summary';

/** By topic: see `useBillingRefresh`. */
export const billingListeners = new Map<string, Set<() => void>>();

let changedAt = 0;
/** When records were last changed from here. What was asked for before then may no longer hold. */
export const billingChangedAt = () => changedAt;

/** Tells the open screens which billing records have changed. "summary" only asks for the figures to be read again. */
export function emitBilling(...topics: BillingTopic[]) {
  if (topics.some((topic) => topic !== 'summary')) changedAt = Date.now();
  const touched = new Set(topics.flatMap((topic) => [...(billingListeners.get(topic) ?? [])]));
  for (const listener of touched) {
    try {
      listener();
    } catch (failure) {
      // One screen's mistake must not keep the others from refreshing.
      report('billing refresh', failure);
    }
  }
}
