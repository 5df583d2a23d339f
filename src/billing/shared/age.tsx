import { formatCacheAge } from '@/core/billing/invoice_caches';
import { fill, useT } from '@/core/i18n';
import { useEachSecond } from '@/core/time/each_second';
import { OldNotice, Text } from '@/kit';

interface AgeProps {
  /** Missing or 0 as long as nothing was read. */
  at?: number;
  reading: boolean;
  failed?: Error;
  reload: () => void;
}

/** When the figures below were read, whether they are being read again, and why they could not be. */
export function Age({ at, reading, failed, reload }: AgeProps) {
  const t = useT();
  const age = useEachSecond(() => (at ? formatCacheAge(at) : ''));
  return (
    <>
      {age ? (
        <Text variant="caption" tone="quiet">
          {[fill(t('Updated {0}'), age), reading && t('refreshing…')].filter(Boolean).join(' · ')}
        </Text>
      ) : null}
      {failed && !reading ? <OldNotice failed={failed} onRetry={reload} /> : null}
    </>
  );
}
