import type { Translate } from '@/core/i18n';
import { MAY_BE_DONE } from '@/core/server/replies';
import type { Question } from '@/core/state/write';

import type { InvoiceHeader } from '../api/invoices';
import { fmtMoney } from './money';

/** What is told of a document before it is validated, set back or deleted, and without an answer. */
export function documentQuestions(
  t: Translate,
  { number, customer_name, due }: Pick<InvoiceHeader, 'number' | 'customer_name' | 'due'>,
) {
  const name = [number, customer_name, fmtMoney(due)].filter(Boolean).join(' · ');
  const named = (question: string) => `${name}\n\n${t(question)}`;
  const asked = (question: Question) => ({ ask: question, unreachable: MAY_BE_DONE });
  return {
    validate: asked({ title: t('Confirmation'), text: named('Confirm validation'), accept: t('Validate') }),
    rollback: asked({
      title: t('Confirmation'),
      text: named('Confirm rollback the validation'),
      accept: t('Rollback validation'),
      danger: true,
    }),
    remove: asked({
      title: t('Delete'),
      text: named('Delete this document? This cannot be undone.'),
      accept: t('Delete'),
      danger: true,
    }),
  };
}
