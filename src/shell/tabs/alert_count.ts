import { askAlarmKinds } from '@/core/server/housekeeping';
import { number, rows } from '@/core/server/read';
import { accepted, answered } from '@/core/server/replies';
import { useAuth } from '@/core/session/session';
import { useLoad } from '@/core/state/load';
import { usePoll } from '@/core/state/poll';

const EVERY = 120_000;

/** How many alerts the account has, asked every two minutes while the tabs show. A failure keeps the last count. */
export function useAlertCount(isShown: boolean) {
  const accountId = useAuth().user?.accid;
  const count = useLoad((isShown && accountId) || null, countAlerts);
  usePoll(count, EVERY, !isShown);
  return count.data ?? 0;
}

async function countAlerts() {
  const reply = accepted(answered(await askAlarmKinds()));
  const totals = rows(reply).map((row) => number(row.total));
  return totals.filter((total) => Number.isSafeInteger(total) && total > 0).reduce((sum, total) => sum + total, 0);
}
