import { useBillingAccess } from '@/core/billing/billing';
import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import type { Loaded } from '@/core/state/load';
import { useWrite, type WriteOptions } from '@/core/state/write';

import { deleteInvoiceById, rollbackInvoice, validateInvoice, type InvoiceHeader } from '../api/invoices';
import { shareDeliveryNote, sharePdf } from '../api/papers';
import { documentQuestions } from '../shared/document_questions';
import { rowActions } from './row_actions';

/** What can be done with each document of a list, and whether something is being done with it. */
export function useDocumentActions({ change }: Pick<Loaded<InvoiceHeader[]>, 'change'>) {
  const t = useT();
  const { canWrite } = useBillingAccess();
  const { write, running } = useWrite({ parallel: true });

  // The list is read again by itself, which may take long: until then it must not offer what has been done.
  const setValid = (id: number, valid: number) =>
    change((rows) => rows.map((row) => (row.id === id ? { ...row, valid } : row)));

  const actionsOf = (document: InvoiceHeader) => {
    const { id, number } = document;
    const run = (work: () => Promise<unknown>, options?: WriteOptions<unknown>) =>
      write(work, { key: String(id), about: number, title: t('Invoices'), refused: 'Failed', ...options });
    const ask = () => documentQuestions(t, document);
    return rowActions(document, canWrite, {
      validate: () => run(() => validateInvoice(id), { ...ask().validate, done: () => setValid(id, 1) }),
      edit: () => navigate('InvoiceEdit', { id }),
      pdf: () => run(() => sharePdf(document)),
      slip: () => run(() => shareDeliveryNote(document)),
      rollback: () => run(() => rollbackInvoice(id), { ...ask().rollback, done: () => setValid(id, 0) }),
      remove: () =>
        run(() => deleteInvoiceById(id), {
          ...ask().remove,
          done: () => change((rows) => rows.filter((row) => row.id !== id)),
        }),
    });
  };
  return { actionsOf, isBusy: ({ id }: InvoiceHeader) => running.includes(String(id)) };
}
