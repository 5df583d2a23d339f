import type { Translate } from '@/core/i18n';

/** "4 drivers" */
export const driverCount = (total: number, t: Translate) => `${total} ${t(total === 1 ? 'driver' : 'drivers¦people')}`;
