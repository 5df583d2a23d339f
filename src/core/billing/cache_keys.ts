import { storage } from '@/platform/storage';

import { registerCache } from '../state/caches';

export const CUSTOMERS = '@invoices/cache/customers/v1';
export const FINANCES = '@invoices/cache/finances/v1';
/** An earlier version wrote it. */
const PAYMENTS = '@invoices/cache/payments/v1';

registerCache(() => storage.remove(CUSTOMERS, PAYMENTS, FINANCES));
