import type { TextKey, Translate } from '@/core/i18n';
import { hasSessionEnded, Refused } from '@/core/server/replies';
import { readAgain, removeRecord } from '@/core/state/record_writes';
import { firstRead } from '@/core/state/soon';
import type { Agree, Question } from '@/core/state/write';

import {
  deleteInvoiceById,
  getInvoiceDetail,
  rollbackInvoice,
  validateInvoice,
  type InvoiceHeader,
} from '../api/invoices';
import { tellScreens } from '../api/requests';
import { fmtMoney } from './money';

type Shown = Pick<InvoiceHeader, 'id' | 'number' | 'userid' | 'customer_name' | 'due'>;

/**
 * What moves a document on. The question before it names the amount: if a colleague has changed that since it was shown,
 * the answer was given for another document, and it is asked again.
 */
export function documentSteps(t: Translate, document: Shown) {
  const { id, number, userid, customer_name } = document;
  const find = async () => {
    const found = await getInvoiceDetail(id, userid);
    // The screens still offer what can be done with it.
    if (!found) tellScreens('invoice');
    return found;
  };

  const known = () => readAgain(find);
  /** What the server doesn't want to show can be deleted all the same. */
  const ifShown = () =>
    firstRead(find()).catch((failure: unknown) => {
      if (!(failure instanceof Refused) || hasSessionEnded(failure)) throw failure;
      return null;
    });

  function step(
    read: typeof ifShown,
    send: (id: number) => Promise<unknown>,
    { text, ...question }: Question & { text: TextKey },
  ) {
    const about = (due: number | undefined) =>
      `${[number, customer_name, fmtMoney(due)].filter(Boolean).join(' · ')}\n\n${t(text)}`;
    const work = async (agree: Agree) => {
      const due = (await read())?.header.due;
      if (isOther(due, document.due)) {
        tellScreens('invoice');
        await agree({ ...question, title: t('This has been changed meanwhile'), text: about(due) });
      }
      return send(id);
    };
    return { work, ask: { ...question, text: about(document.due) } };
  }

  const removal = step(ifShown, deleteInvoiceById, {
    title: t('Delete'),
    text: 'Delete this document? This cannot be undone.',
    accept: t('Delete'),
    danger: true,
  });
  return {
    validate: step(known, validateInvoice, {
      title: t('Confirmation'),
      text: 'Confirm validation',
      accept: t('Validate'),
    }),
    rollback: step(known, rollbackInvoice, {
      title: t('Confirmation'),
      text: 'Confirm rollback the validation',
      accept: t('Rollback validation'),
      danger: true,
    }),
    remove: { ...removal, work: (agree: Agree) => removeRecord(() => removal.work(agree), find) },
  };
}

/** The list may know the amount less exactly than the document, and either not at all. */
const isOther = (due?: number, shown?: number) =>
  due !== undefined && shown !== undefined && Math.abs(due - shown) >= 1;
