import { useEffect, useState } from 'react';

import { api } from '@/core/server/http';
import { number, rows } from '@/core/server/read';
import { useAuth } from '@/core/session/session';

const EVERY = 120_000;

/** How many alerts the account has, asked again every two minutes. A failed request keeps the account's last count. */
export function useAlertCount() {
  const accountId = useAuth().user?.accid;
  const [held, setHeld] = useState<{ accountId: number; total: number }>();

  useEffect(() => {
    if (!accountId) return;
    let current = true;
    const fetch = () =>
      countAlerts().then(
        (total) => current && setHeld({ accountId, total }),
        () => {},
      );
    fetch();
    const timer = setInterval(fetch, EVERY);
    return () => {
      current = false;
      clearInterval(timer);
    };
  }, [accountId]);

  return held && held.accountId === accountId ? held.total : 0;
}

async function countAlerts() {
  const { data } = await api.get('', { params: { sys: 'GetAlertsInfos' } });
  return rows(data).reduce((sum, row) => sum + number(row.total), 0);
}
