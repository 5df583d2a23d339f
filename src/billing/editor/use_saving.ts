import { useState } from 'react';
import { Keyboard } from 'react-native';

import { Alert, useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { MAY_EXIST, Refused } from '@/core/server/replies';
import type { Form } from '@/core/state/forms';
import { useLoad } from '@/core/state/load';
import { useWrite } from '@/core/state/write';

import { saveInvoice, SQL_ERROR, type EditedInvoice } from '../api/invoices';
import { PROPOSITION } from '../shared/labels';
import { documentMaker } from './create_document';
import { termsOf, toSave, type DocumentDraft } from './document';

/** Saves what the form holds of the document, or makes it, and gives the number that it has or will have. */
export function useSaving(opened: EditedInvoice, { values, saved }: Pick<Form<DocumentDraft>, 'values' | 'saved'>) {
  const t = useT();
  const { toast } = useAppAlert();
  const { write, busy } = useWrite();
  const isNew = !opened.id;
  const [maker] = useState(documentMaker);
  const next = useLoad(isNew || null, maker.number);
  const title = t('Edit invoice');

  const send = async () => {
    const invoice = toSave(values, opened);
    try {
      await (isNew ? maker.create(invoice, values.lines) : saveInvoice(invoice, values.lines));
    } catch (failure) {
      throw described(failure, t('Save failed.'));
    }
  };
  const save = () => {
    const { wrong } = termsOf(values, opened);
    if (wrong.vat || wrong.discount) {
      // A field says what it cannot read once it is left.
      Keyboard.dismiss();
      return Alert.alert(title, t('Invalid amount.'));
    }
    write(send, {
      title,
      about: values.descript,
      refused: 'Save failed.',
      reasons: { NO_ITEMS: 'Add at least one line.' },
      unreachable: isNew ? MAY_EXIST : undefined,
      ended: next.reloadQuietly,
      done() {
        saved();
        const created = values.type === PROPOSITION ? 'Proposition created.' : 'Invoice created.';
        toast(t(isNew ? created : 'Invoice updated.'), { type: 'success' });
      },
      back: true,
    });
  };
  return { number: isNew ? next.data : opened.number, save, busy };
}

/** What the server's database says of a fault stands on the next line. */
function described(failure: unknown, said: string) {
  if (!(failure instanceof Refused) || !failure.message.startsWith(SQL_ERROR)) return failure;
  return new Refused(failure.message.replace(SQL_ERROR, said).trim());
}
