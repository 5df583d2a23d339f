import { fill, type Translate } from '@/core/i18n';

/** How long ago something was, from whole days: "3 weeks ago". */
export function daysAgo(days: number, t: Translate) {
  if (days <= 0) return t('Today');
  if (days === 1) return t('Yesterday');
  if (days < 7) return fill(t('{0} days ago'), days);
  if (days < 30) return fill(t('{0} weeks ago'), Math.floor(days / 7));
  if (days < 365) return fill(t('{0} months ago'), Math.floor(days / 30));
  return fill(t('{0} years ago'), Math.floor(days / 365));
}
