import { useBillingAccess } from '@/core/billing/billing';
import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import type { Loaded } from '@/core/state/load';
import { useWrite, type Agree, type WriteOptions } from '@/core/state/write';

import type { InvoiceHeader } from '../api/invoices';
import { shareDeliveryNote, sharePdf } from '../api/papers';
import { documentSteps } from '../shared/document_steps';
import { rowActions } from './row_actions';

/** What can be done with each document of a list, and whether something is being done with it. */
export function useDocumentActions({ change }: Pick<Loaded<readonly InvoiceHeader[]>, 'change'>) {
  const t = useT();
  const { canWrite } = useBillingAccess();
  const { write, running } = useWrite({ parallel: true });

  // The list is read again by itself, which may take long: until then it must not offer what has been done.
  const setValid = (id: number, valid: number) =>
    change((rows) => rows.map((row) => (row.id === id ? { ...row, valid } : row)));

  const actionsOf = (document: InvoiceHeader) => {
    const { id, number } = document;
    const run = (work: (agree: Agree) => Promise<unknown>, options: WriteOptions<unknown>) =>
      write(work, { key: String(id), about: number, title: t('Invoices'), refused: 'Failed', ...options });
    const take = (step: 'validate' | 'rollback' | 'remove', done: () => void) => {
      const { work, ask } = documentSteps(t, document)[step];
      run(work, { ask, done });
    };
    const reading = { unreachable: 'Cannot contact server.' as const };
    return rowActions(document, canWrite, {
      validate: () => take('validate', () => setValid(id, 1)),
      edit: () => navigate('InvoiceEdit', { id }),
      pdf: () => run(() => sharePdf(document), reading),
      slip: () => run(() => shareDeliveryNote(document), reading),
      rollback: () => take('rollback', () => setValid(id, 0)),
      remove: () => take('remove', () => change((rows) => rows.filter((row) => row.id !== id))),
    });
  };
  return { actionsOf, isBusy: ({ id }: InvoiceHeader) => running.includes(String(id)) };
}
