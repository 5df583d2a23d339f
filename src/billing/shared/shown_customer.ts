import { useBillingAccess } from '@/core/billing/billing';
import { useAuth } from '@/core/session/session_context';
import { useLoad } from '@/core/state/load';

import { customerDisplayName, findCustomer } from '../api/customers';
import type { BillingRoutes } from '../route_params';

type Params = BillingRoutes['InvoicesList'];

/**
 * Whose papers a page shows: the customer of its route, or id 0 where it has none. Those who bill nobody see their own,
 * whatever the route says. `label` is what a header calls him.
 */
export function useShownCustomer({ customerId = 0, customerName = '', currency = '' }: Params = {}) {
  const { isReadOnly, ownAccountId } = useBillingAccess();
  const { user } = useAuth();
  // A link tells no more than his id.
  const isUnnamed = !isReadOnly && customerId > 0 && !customerName;
  const { data: found } = useLoad(isUnnamed ? customerId : null, () => findCustomer(customerId, ''), { once: Boolean });
  const [id, name] = isReadOnly
    ? [ownAccountId, user?.company || user?.username || '']
    : [customerId, found ? customerDisplayName(found) : customerName];
  return { id, name, currency: currency || found?.currency || '', label: name || `#${id}` };
}
