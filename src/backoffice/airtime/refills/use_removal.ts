import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { fewNames } from '@/core/state/effects';
import type { Loaded } from '@/core/state/load';
import { useWrite } from '@/core/state/write';

import { deleteRefills, type AirtimeRefill } from '../../api/airtime/refills';
import { statusLook, vehicleName } from '../look';

/** Takes refills out of a customer's queue, once the user has confirmed it. */
export function useRemoval(
  customer: { id: number; label: string },
  queue: Loaded<readonly AirtimeRefill[]>,
  onEnd: () => void,
) {
  const t = useT();
  const { write, busy } = useWrite();
  const title = t('Airtime');

  const remove = (refills: readonly AirtimeRefill[]) => {
    const question = `${refills.length} ${t('refill(s) will leave the queue without being executed.')}`;
    // Some may have been ticked under another filter, and not show now.
    const stateOf = (refill: AirtimeRefill) => t(statusLook(refill).label);
    const named = [...new Set(refills.map(stateOf))].map((state) => {
      const those = refills.filter((refill) => stateOf(refill) === state);
      return `${state}: ${fewNames(those.map(vehicleName))}`;
    });
    const text = [customer.label, question, ...named].join('\n\n');
    const ids = refills.map(({ id }) => id);
    write(() => deleteRefills(ids, customer.id), {
      ask: { title: t('Remove from the queue'), text, accept: t('Remove'), danger: true },
      title,
      refused: 'Failed',
      ended: queue.reloadQuietly,
      done(removed) {
        onEnd();
        queue.change((rows) => rows.filter(({ id }) => !removed.includes(id)));
        if (!removed.length) Alert.alert(title, t('Nothing was removed.'));
      },
    });
  };
  return { remove, busy };
}
