import { NO_RIGHT, refused, type Answers, type Context } from '../../context';
import { dayText, midnight, readDate } from '../../world/clock';
import { nameOf, type Client } from '../../world/clients';
import { DONE } from '../messaging/records';
import { pageOf } from '../page';
import { APPLIED, booksOf, CANCELLED, INVOICE, ledgerOf, PENDING, REJECTED, type Desk, type Payment } from './books';
import { onClient } from './documents';
import { balanceOf, dueOf, isPaid, numbersOf, paidOf, round, settle } from './money';

const rowOf = (payment: Payment) => ({
  ...{ id: payment.id, userid: payment.client.id, customer: nameOf(payment.client), date: dayText(payment.at) },
  ...{ amount: payment.amount, method: payment.method, invoices: payment.invoices, bankid: payment.bankid },
  ...{ descript: payment.descript, payment_type: payment.type, status: payment.status, vat: payment.vat },
  ...{ hold_vat: Number(payment.holdVat), hold_is: Number(payment.holdIs) },
});

/** The newest first. */
function list(context: Context) {
  const { payment_type: type, query, status, userid } = context.params;
  const wanted = query?.trim().toLowerCase() ?? '';
  const found = booksOf(context).payments.filter(
    (one) =>
      (!status || one.status === Number(status)) &&
      (!Number(userid) || one.client.id === Number(userid)) &&
      (!Number(type) || one.type === Number(type)) &&
      (!wanted || `${nameOf(one.client)} ${one.descript} ${one.invoices}`.toLowerCase().includes(wanted)),
  );
  found.sort((a, b) => b.at - a.at || b.id - a.id);
  const { rows, total } = pageOf(context, found);
  return { success: true, totalCount: total, rows: rows.map(rowOf) };
}

function unpaid(context: Context) {
  const { clients, documents } = booksOf(context);
  const client = clients.find(({ id }) => id === Number(context.params.userid));
  if (!client) return refused('This customer does not exist.');
  const open = documents.filter(
    (one) => one.client === client && one.type === INVOICE && one.valid && !isPaid(one) && dueOf(one) > 0,
  );
  const rows = open.map((one) => ({
    ...{ number: one.number, descript: one.descript, total: dueOf(one), remaining: round(dueOf(one) - paidOf(one)) },
  }));
  return { success: true, rows };
}

const invoicesOf = ({ documents }: Desk, payment: Pick<Payment, 'client' | 'invoices'>) => {
  const numbers = numbersOf(payment);
  return documents.filter((one) => one.client === payment.client && numbers.includes(one.number));
};

/** What a form says of a payment, or why it is refused. */
function readForm({ now, params }: Context, desk: Desk, client: Client) {
  const [amount, method, bankid] = [params.amount, params.method ?? params.mode, params.bankid].map(Number);
  const at = readDate(params.date);
  const invoices = params.invoices?.trim() ?? '';
  if (!Number.isFinite(amount) || !amount || amount < 0) return 'The amount must be above 0.';
  if (![1, 2, 3, 4, 5].includes(method ?? 0)) return 'This payment method does not exist.';
  if (Number.isNaN(at)) return 'The date cannot be read.';
  // The phone's clock may be ahead of the server's.
  if (at > midnight(now, 2)) return 'A payment cannot lie in the future.';
  if (bankid && !desk.banks.some(({ id }) => id === bankid)) return 'This bank does not exist.';
  const numbers = numbersOf({ invoices });
  const known = invoicesOf(desk, { client, invoices }).filter(({ type }) => type === INVOICE);
  const foreign = numbers.find((number) => !known.some((one) => one.number === number));
  if (foreign) return `${nameOf(client)} has no invoice ${foreign}.`;
  return {
    ...{ amount, method: method ?? 0, at, invoices, bankid: bankid || 0, descript: params.descript ?? '' },
    ...{ holdVat: params.hold_vat === 'on', holdIs: params.hold_is === 'on' },
  };
}

/** Whoever may not bill handles payments only while they name no invoice. */
const mayHandle = ({ bills, handlesPayments }: Desk, invoices: string) =>
  bills || (handlesPayments && !numbersOf({ invoices }).length);

function create(context: Context, desk: Desk, client?: Client): Payment | string {
  if (!client) return 'This customer does not exist.';
  const form = readForm(context, desk, client);
  if (typeof form === 'string') return form;
  const { params, world } = context;
  const type = Number(params.payment_type) || 1;
  const payment: Payment = { ...form, id: world.nextId(), client, type, status: PENDING, vat: client.vat };
  ledgerOf(world).payments.push(payment);
  return payment;
}

function apply(payment: Payment, desk: Desk) {
  const invoices = invoicesOf(desk, payment);
  const waiting = invoices.find(({ valid }) => !valid);
  if (waiting) return refused(`Invoice ${waiting.number} is not validated yet.`);
  payment.status = APPLIED;
  settle(payment, invoices);
  return DONE;
}

/** Carried out only in one of these states. */
const onPayment =
  (states: readonly number[], work: (payment: Payment, desk: Desk, context: Context) => unknown) =>
  (context: Context) => {
    const desk = booksOf(context);
    const payment = desk.payments.find(({ id }) => id === Number(context.params.id));
    if (!desk.handlesPayments) return NO_RIGHT;
    if (!payment) return refused('This payment does not exist.');
    if (!mayHandle(desk, payment.invoices)) return NO_RIGHT;
    return states.includes(payment.status) ? work(payment, desk, context) : refused('The payment’s state forbids it.');
  };

const billing = (work: (payment: Payment, desk: Desk) => unknown) => (payment: Payment, desk: Desk) =>
  desk.bills ? work(payment, desk) : NO_RIGHT;

export const paymentAnswers: Answers = {
  'plug/Payments/list': list,
  'plug/Payments/unpaid_invoices': unpaid,
  'plug/Payments/new': (context) => {
    const desk = booksOf(context);
    if (!mayHandle(desk, context.params.invoices ?? '')) return NO_RIGHT;
    const payment = create(
      context,
      desk,
      desk.clients.find(({ id }) => id === Number(context.params.userid)),
    );
    return typeof payment === 'string' ? refused(payment) : { success: true, msg: payment.id };
  },
  'plug/Payments/update': onPayment([PENDING], (payment, desk, context) => {
    const form = readForm(context, desk, payment.client);
    if (typeof form === 'string') return refused(form);
    Object.assign(payment, form, { vat: Number(context.params.vat) || 0 });
    return DONE;
  }),
  'plug/Payments/apply': onPayment([PENDING], billing(apply)),
  'plug/Payments/reject': onPayment([PENDING], (payment) => {
    payment.status = REJECTED;
    return DONE;
  }),
  'plug/Payments/reverse': onPayment(
    [APPLIED],
    billing((payment, { documents }) => {
      for (const document of documents)
        if (document.settled.length) document.settled = document.settled.filter((one) => one.payment !== payment);
      payment.status = CANCELLED;
      return DONE;
    }),
  ),
  'plug/Payments/delete': onPayment([PENDING, CANCELLED], (payment, _desk, { world }) => {
    const { payments } = ledgerOf(world);
    payments.splice(payments.indexOf(payment), 1);
    return DONE;
  }),
  'plug/Invoices/quickpay': onClient((client, context, desk) => {
    const { invno = '', notes = '', ret_is: hold_is = '', ret_vat: hold_vat = '' } = context.params;
    const params = { ...context.params, invoices: invno, descript: notes, hold_is, hold_vat };
    const payment = create({ ...context, params }, desk, client);
    if (typeof payment === 'string') return refused(payment);
    const now = booksOf(context);
    const applied = apply(payment, now);
    return applied === DONE ? { success: true, msg: balanceOf(now, client) } : applied;
  }),
};
