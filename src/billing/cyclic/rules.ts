import { fill, type TextKey, type Translate } from '@/core/i18n';

import type { CyclicSetting } from '../api/products';

const PERIODS: Readonly<Record<number, TextKey>> = { 1: 'Monthly', 3: 'Quarterly', 6: 'Half-yearly', 12: 'Yearly' };

/** How often a subscription is billed, by the months between two bills. */
export function periodLabel(months: number, t: Translate) {
  if (months <= 0) return t('No subscription');
  const known = PERIODS[months];
  return known ? t(known) : fill(t('Every {0} months'), months);
}

/** What devices cost in a month; one that is switched off is billed as long as it has a subscription. */
export const monthlyCost = (devices: readonly CyclicSetting[]) =>
  devices.reduce(
    (sum, { subscription_price: price, bill_period: months }) => sum + (price > 0 && months > 0 ? price / months : 0),
    0,
  );
