import { formatCacheAge } from '@/core/billing/invoice_caches';
import { useT } from '@/core/i18n';
import { useEachSecond } from '@/core/time/each_second';
import { Text } from '@/kit';

/** When the figures below were read, and whether they are being read again. */
export function Age({ at, reading }: { at: number; reading: boolean }) {
  const t = useT();
  const age = useEachSecond(() => formatCacheAge(at));
  return (
    <Text variant="caption" tone="quiet">
      {[t('Updated {0}').replace('{0}', age), reading && t('refreshing…')].filter(Boolean).join(' · ')}
    </Text>
  );
}
