import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import type { Loaded } from '@/core/state/load';
import { useWrite } from '@/core/state/write';

import { deleteRefills, type AirtimeRefill } from '../../api/airtime/refills';
import { vehicleName } from '../look';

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
    const called = refills.length === 1 ? refills.map(vehicleName).join() : customer.label;
    const question = `${refills.length} ${t('refill(s) will leave the queue without being executed.')}`;
    const ids = refills.map(({ id }) => id);
    write(() => deleteRefills(ids, customer.id), {
      ask: { title: t('Remove from the queue'), text: `${called}\n\n${question}`, accept: t('Remove'), danger: true },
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
