import { NO_RIGHT, refused, type Answers, type Context } from '../../context';
import { dayText } from '../../world/clock';
import { nameOf } from '../../world/clients';
import { DONE } from '../messaging/records';
import { pageOf } from '../page';
import { INVOICE, type BillingDocument, type Payment } from './books';
import { deskOf } from './desk';
import { beforeTax, IS_RATE, lastPaymentOf, paidOf, round } from './money';

/** Which part of the turnover: declared to the State, of persons without VAT, or still to declare. */
const FILTERS: Record<string, (document: BillingDocument) => boolean> = {
  fiscal: ({ declared, vat }) => vat > 0 && declared,
  private: ({ vat }) => vat === 0,
  hidden: ({ declared, vat }) => vat > 0 && !declared,
};

/** Invoices that were paid in the period, or issued in it when the declarations are asked for. */
function list(context: Context) {
  const { banks, documents } = deskOf(context);
  const { date1 = '', date2 = '9999', filter = '', modes, query = '', viewtype } = context.params;
  const methods = modes?.split(',').map(Number);
  const fits = FILTERS[filter] ?? (() => true);
  const wanted = query.trim().toLowerCase();
  const names = new Map(banks.map(({ id, name }) => [id, name]));
  const found: { document: BillingDocument; last: Payment }[] = [];
  for (const document of documents) {
    const last = lastPaymentOf(document);
    if (!last || document.type !== INVOICE || !fits(document)) continue;
    const day = dayText(viewtype === 'declarations' ? document.at : last.at);
    if (day < date1 || day > date2) continue;
    if (methods && !methods[last.method - 1]) continue;
    if (wanted && !`${document.number} ${nameOf(document.client)}`.toLowerCase().includes(wanted)) continue;
    found.push({ document, last });
  }
  found.sort((a, b) => b.last.at - a.last.at || b.document.id - a.document.id);
  const { rows, total } = pageOf(context, found);
  return { success: true, total, rows: rows.map(({ document, last }) => rowOf(document, last, names)) };
}

function rowOf(document: BillingDocument, last: Payment, bankNames: ReadonlyMap<number, string>) {
  const { client, declared, settled, vat } = document;
  const ht = round(beforeTax(document));
  const row = { tva_recue: 0, tva_ret: 0, is_recue: 0, is_ret: 0 };
  for (const { amount, heldIs, heldVat, payment } of settled) {
    const paidHt = amount / (1 + vat);
    row.tva_ret += heldVat;
    row.tva_recue += paidHt * vat - heldVat;
    row.is_ret += heldIs;
    // Persons owe none.
    if (vat && !payment.holdIs) row.is_recue += paidHt * IS_RATE;
  }
  return {
    id: document.id,
    number: document.number,
    date: dayText(document.at),
    cmpname: nameOf(client),
    ht_full: ht,
    ht_fisc: declared ? ht : 0,
    vat,
    dotax: Number(declared),
    tva_recue: round(row.tva_recue),
    tva_ret: round(row.tva_ret),
    is_recue: round(row.is_recue),
    is_ret: round(row.is_ret),
    payments: paidOf(document),
    mode: last.method,
    pay_date: dayText(last.at),
    pay_bank: bankNames.get(last.bankid) ?? '',
  };
}

export const financeAnswers: Answers = {
  'plug/Finances/list': list,
  /** `list` is an invoice's number and whether its VAT is declared. */
  'plug/Finances/update': (context) => {
    const { bills, documents } = deskOf(context);
    if (!bills) return NO_RIGHT;
    const [number, declared] = (context.params.list ?? '').split(',').map(Number);
    const document = documents.find((one) => one.number === number && one.type === INVOICE);
    if (!document) return refused('This invoice does not exist.');
    if (!document.vat) return refused('This invoice carries no VAT.');
    document.declared = declared === 1;
    return DONE;
  },
};
