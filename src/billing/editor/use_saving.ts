import { StackActions, useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { Keyboard } from 'react-native';

import { Alert, useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { Refused } from '@/core/server/replies';
import type { Form } from '@/core/state/forms';
import { useLoad } from '@/core/state/load';
import { soon } from '@/core/state/soon';
import { agreeToUndo, useWrite, type Agree } from '@/core/state/write';

import { listInvoices, SQL_ERROR, type InvoiceDocument } from '../api/invoices';
import { PROPOSITION } from '../shared/labels';
import { fmtMoney } from '../shared/money';
import { doubtText, percentText } from '../shared/vat';
import { documentChanger } from './change_document';
import { agreeToConversion, agreeToSecond } from './conversion';
import { documentMaker } from './create_document';
import { termsOf, toSave, type DocumentDraft, type OpenedDocument } from './document';

/**
 * Saves what the form holds of the document, or makes it, and gives the number that it has or will have. `theirs` is what
 * a colleague has made of it, while the user looks at that.
 */
export function useSaving(document: OpenedDocument, { values, saved }: Pick<Form<DocumentDraft>, 'values' | 'saved'>) {
  const { invoice: opened, sourceId } = document;
  const t = useT();
  const { toast } = useAppAlert();
  const navigation = useNavigation();
  const { write, busy } = useWrite();
  const isNew = !opened.id;
  const [maker] = useState(documentMaker);
  const [change] = useState(() => documentChanger(document));
  const [theirs, setTheirs] = useState<InvoiceDocument>();
  const next = useLoad(isNew || null, maker.number);
  const title = t('Edit invoice');

  const make = async (agree: Agree) => {
    const invoice = toSave(values, opened);
    const { lines } = values;
    await maker.create(invoice, lines, (left) =>
      sourceId ? agreeToConversion(t, agree, document, values.type) : agreeToSecond(t, agree, { invoice, lines }, left),
    );
  };
  /** Back at its source, which looks as before, one would make it once more. */
  const findMade = async () => {
    const number = await maker.number();
    return (await listInvoices(opened.userid)).find((one) => one.number === number)?.id;
  };
  const send = async (agree: Agree) => {
    const decide = (found: InvoiceDocument) =>
      agree({
        title: t('This has been changed meanwhile'),
        text: `${t('Line items')} (${found.lines.length}) · ${t('Total (TTC)')}: ${fmtMoney(found.totals.ttc, opened.unit)}`,
        accept: t('Save'),
        danger: true,
        decline: t('View'),
        onDecline: () => setTheirs(found),
        of: found.lines,
      });
    const undo = agreeToUndo(agree, t, [values.descript, opened.number].filter(Boolean).join(' · '));
    try {
      await (isNew ? make(agree) : change(values, { decide, undo }));
    } catch (failure) {
      throw described(failure, t('Save failed.'));
    }
    return sourceId ? soon(findMade()) : undefined;
  };
  const save = () => {
    const { terms, wrong, doubtful } = termsOf(values, opened);
    const refused = [wrong.vat && t('VAT'), wrong.discount && t('Discount')].filter(Boolean);
    if (refused.length) {
      // A field says what it cannot read once it is left.
      Keyboard.dismiss();
      return Alert.alert(title, `${refused.join(', ')}: ${t('Invalid amount.')}`);
    }
    const doubts = [
      doubtful.vat && `${t('VAT')}: ${doubtText(terms.vat)}`,
      doubtful.discount && `${t('Discount')}: ${percentText(terms.discount)}%`,
    ].filter(Boolean);
    let madeId: number | undefined;
    write(send, {
      title,
      ask: doubts.length ? { title, text: `${doubts.join('\n')}\n\n${t('Confirm?')}`, accept: t('Save') } : undefined,
      about: values.descript,
      refused: 'Save failed.',
      reasons: { NO_ITEMS: 'Add at least one line.' },
      unreachable: isNew ? MAY_EXIST : undefined,
      ended: next.reloadQuietly,
      done(id) {
        madeId = id;
        saved();
        const created = values.type === PROPOSITION ? 'Proposition created.' : 'Invoice created.';
        toast(t(isNew ? created : 'Invoice updated.'), { type: 'success' });
      },
      back: () =>
        madeId ? navigation.dispatch(StackActions.popTo('InvoiceDetail', { id: madeId })) : navigation.goBack(),
    });
  };
  return { number: isNew ? next.data : opened.number, save, busy, theirs, closeTheirs: () => setTheirs(undefined) };
}

/** What the server's database says of a fault stands on the next line. */
function described(failure: unknown, said: string) {
  if (!(failure instanceof Refused) || !failure.message.startsWith(SQL_ERROR)) return failure;
  return new Refused(failure.message.replace(SQL_ERROR, said).trim());
}
