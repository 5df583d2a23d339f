import { useT } from '@/core/i18n';
import { Pill } from '@/kit';

import type { IotInstance } from '../api/accessories';
import { IOT_COLORS } from '../kit';

/** Whether an accessory can be reached, or is none at all. */
export function StatePill({ of: { simulated, connected } }: { of: IotInstance }) {
  const t = useT();
  if (simulated) return <Pill label={t('Simulated')} color={IOT_COLORS.simulated} />;
  return connected ? (
    <Pill label={t('Online')} color={IOT_COLORS.good} />
  ) : (
    <Pill label={t('Offline')} color={IOT_COLORS.off} />
  );
}
