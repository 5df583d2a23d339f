import { refused, type Answers, type Context } from '../../context';
import { dateText, dayText } from '../../world/clock';
import { nameOf } from '../../world/clients';
import { DONE } from '../messaging/records';
import { pageOf } from '../page';
import { INVOICE, ledgerOf, PROPOSITION, type BillingDocument } from './books';
import { billing, deskOf, onClient, onDocument } from './desk';
import { balanceOf, dueOf, isPaid, lastPaymentOf, paidOf, round } from './money';

export function headerOf(document: BillingDocument) {
  const { client, printed } = document;
  const last = lastPaymentOf(document);
  return {
    id: document.id,
    number: document.number,
    type: document.type,
    userid: client.id,
    customer_name: nameOf(client),
    descript: document.descript,
    vat: document.vat,
    discount: document.discount,
    discount_deposit: document.discountKind,
    unit: 'XAF',
    vat_reg: client.taxNumber,
    phone: client.phone,
    email: client.email,
    orderno: '',
    orderdate: '',
    note: '',
    ...printed,
    month: document.month,
    year: document.year,
    valid: Number(document.valid),
    paid: isPaid(document) ? 1 : 0,
    payments: paidOf(document),
    due: dueOf(document),
    pay_date: last ? dayText(last.at) : '',
    mode: last?.method ?? 0,
    autogen: Number(document.autogen),
    date: dateText(document.at),
  };
}

/** The newest first, which is the only order that is asked for. */
function list(context: Context) {
  const customer = Number(context.params.id);
  const found = deskOf(context).documents.filter(({ client }) => !customer || client.id === customer);
  const { rows, total } = pageOf(context, found.reverse());
  return { success: true, total, rows: rows.map(headerOf) };
}

export const documentAnswers: Answers = {
  'plug/Invoices/list': list,
  'plug/Invoices/validate': onDocument((document, _context, desk) => {
    if (document.type !== INVOICE) return refused('Only an invoice is validated.');
    if (document.valid) return refused('This invoice is already validated.');
    document.valid = true;
    return balanceOf(desk, document.client);
  }),
  'plug/Invoices/rollback': onDocument((document, _context, desk) => {
    if (document.type !== INVOICE || !document.valid) return refused('This invoice is not validated.');
    // Money that has arrived stays where it was booked until somebody says otherwise.
    if (document.settled.length) return refused('This invoice has payments. Reverse them first.');
    document.valid = false;
    return balanceOf(desk, document.client);
  }),
  'plug/Invoices/delete': onDocument((document, { world }) => {
    if (document.valid && document.type !== PROPOSITION) return refused('A validated document cannot be deleted.');
    const { documents } = ledgerOf(world);
    documents.splice(documents.indexOf(document), 1);
    return DONE;
  }),
  'plug/Invoices/recalc': onClient(
    'id',
    billing((client, _context, desk) => balanceOf(desk, client)),
  ),
  'plug/Invoices/flash': onClient(
    'id',
    billing((client, _context, desk) => {
      if (desk.documents.some((one) => one.client === client && one.type === INVOICE && one.valid)) return 0;
      client.opening = round(client.opening - balanceOf(desk, client));
      return 1;
    }),
  ),
};
