import { useState } from 'react';

import { useT } from '@/core/i18n';
import { Refused } from '@/core/server/replies';
import { useLoad } from '@/core/state/load';
import { readAgain } from '@/core/state/record_writes';

import { fmtMoney } from '../shared/money';

/**
 * What is left to pay of an invoice, which colleagues pay too: it is read when the form opens, and again by `check`, which
 * fails when it is no longer what the form shows. `read` gives nothing where the invoice is gone.
 */
export function useBalance(opened: number, read: () => Promise<number | undefined>, unit: string) {
  const t = useT();
  const reread = useLoad('balance', read);
  const [found, setFound] = useState<number>();
  const balance = found ?? reread.data ?? opened;
  const newsOf = (now: number) => `${t('This has been changed meanwhile')}. ${t('Balance')}: ${fmtMoney(now, unit)}`;
  return {
    balance,
    news: balance === opened ? undefined : newsOf(balance),
    async check() {
      const now = await readAgain(read);
      setFound(now);
      if (now !== balance) throw new Refused(newsOf(now));
      return now;
    },
  };
}
