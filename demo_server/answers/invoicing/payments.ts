import { NO_RIGHT, refused, type Answers, type Context } from '../../context';
import { dayText, onDay, readDate } from '../../world/clock';
import { nameOf, type Client } from '../../world/clients';
import { DAY } from '../../world/days';
import { DONE } from '../messaging/records';
import { pageOf } from '../page';
import { APPLIED, CANCELLED, INVOICE, ledgerOf, PENDING, REJECTED, type Payment } from './books';
import { billing, deskOf, onClient, type Desk } from './desk';
import { balanceOf, dueOf, isPaid, numbersOf, paidOf, round, settle } from './money';

const rowOf = (payment: Payment) => ({
  id: payment.id,
  userid: payment.client.id,
  customer: nameOf(payment.client),
  date: dayText(payment.at),
  amount: payment.amount,
  method: payment.method,
  invoices: payment.invoices,
  bankid: payment.bankid,
  descript: payment.descript,
  payment_type: payment.type,
  status: payment.status,
  vat: payment.vat,
  hold_vat: Number(payment.holdVat),
  hold_is: Number(payment.holdIs),
});

/** The newest first. */
function list(context: Context) {
  const { query, status, userid } = context.params;
  const wanted = query?.trim().toLowerCase() ?? '';
  const found = deskOf(context).payments.filter(
    (one) =>
      (!status || one.status === Number(status)) &&
      (!Number(userid) || one.client.id === Number(userid)) &&
      (!wanted || `${nameOf(one.client)} ${one.descript} ${one.invoices}`.toLowerCase().includes(wanted)),
  );
  found.sort((a, b) => b.at - a.at || b.id - a.id);
  const { rows, total } = pageOf(context, found);
  return { success: true, totalCount: total, rows: rows.map(rowOf) };
}

const invoicesOf = ({ documents }: Desk, payment: Pick<Payment, 'client' | 'invoices'>) => {
  const numbers = numbersOf(payment);
  return documents.filter((one) => one.client === payment.client && numbers.includes(one.number));
};

/** Whoever may not bill handles payments only while they name no invoice. */
const mayHandle = ({ bills, handlesPayments }: Desk, invoices: string) =>
  bills || (handlesPayments && !numbersOf({ invoices }).length);

/** What a form says of a payment, or why it is refused. */
function readForm(client: Client, { now, params }: Context, desk: Desk, old?: Payment) {
  const [amount, method, bankid] = [Number(params.amount), Number(params.method), Number(params.bankid) || 0];
  const day = readDate(params.date);
  const invoices = params.invoices?.trim() ?? '';
  // Whoever handles one that names none may say what it is for; only who bills applies it then.
  if (!old && !mayHandle(desk, invoices)) return '_NO_RIGHT_';
  if (!(amount > 0 && amount < Infinity)) return 'The amount must be above 0.';
  if (![1, 2, 3, 4, 5].includes(method)) return 'This payment method does not exist.';
  if (Number.isNaN(day)) return 'The date cannot be read.';
  // The phone's clock may be ahead of the server's.
  if (day > now + DAY) return 'A payment cannot lie in the future.';
  if (bankid && !desk.banks.some(({ id }) => id === bankid)) return 'This bank does not exist.';
  const numbers = numbersOf({ invoices });
  const known = invoicesOf(desk, { client, invoices }).filter(({ type }) => type === INVOICE);
  const foreign = numbers.find((number) => !known.some((one) => one.number === number));
  if (foreign) return `${nameOf(client)} has no invoice ${foreign}.`;
  return {
    amount,
    method,
    invoices,
    bankid,
    at: onDay(day, old?.at ?? now),
    descript: params.descript ?? '',
    holdVat: params.hold_vat === 'on',
    holdIs: params.hold_is === 'on',
  };
}

function create(client: Client, context: Context, desk: Desk): Payment | string {
  const form = readForm(client, context, desk);
  if (typeof form === 'string') return form;
  const { params, world } = context;
  const type = Number(params.payment_type) || 1;
  const payment: Payment = { ...form, id: world.nextId(), client, type, status: PENDING, vat: client.vat };
  ledgerOf(world).payments.push(payment);
  return payment;
}

function apply(payment: Payment, _context: Context, desk: Desk) {
  const invoices = invoicesOf(desk, payment);
  const waiting = invoices.find(({ valid }) => !valid);
  if (waiting) return refused(`Invoice ${waiting.number} is not validated yet.`);
  payment.status = APPLIED;
  settle(payment, invoices);
  return DONE;
}

function remove(payment: Payment, { world }: Context) {
  const { payments } = ledgerOf(world);
  payments.splice(payments.indexOf(payment), 1);
  return DONE;
}

/** Carried out only in one of these states. */
const onPayment =
  (states: readonly number[], work: (payment: Payment, context: Context, desk: Desk) => unknown) =>
  (context: Context) => {
    const desk = deskOf(context);
    const payment = desk.payments.find(({ id }) => id === Number(context.params.id));
    if (!payment) return refused('This payment does not exist.');
    if (!mayHandle(desk, payment.invoices)) return NO_RIGHT;
    return states.includes(payment.status) ? work(payment, context, desk) : refused('The payment’s state forbids it.');
  };

export const paymentAnswers: Answers = {
  'plug/Payments/list': list,
  'plug/Payments/unpaid_invoices': onClient('userid', (client, _context, { documents }) => {
    const open = documents.filter(
      (one) => one.client === client && one.type === INVOICE && one.valid && !isPaid(one) && dueOf(one) > 0,
    );
    const rows = open.map((one) => ({
      number: one.number,
      descript: one.descript,
      total: dueOf(one),
      remaining: round(dueOf(one) - paidOf(one)),
    }));
    return { success: true, rows };
  }),
  'plug/Payments/new': onClient('userid', (client, context, desk) => {
    const payment = create(client, context, desk);
    return typeof payment === 'string' ? refused(payment) : { success: true, msg: payment.id };
  }),
  'plug/Payments/update': onPayment([PENDING], (payment, context, desk) => {
    const form = readForm(payment.client, context, desk, payment);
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
    billing((payment, _context, { documents }) => {
      for (const document of documents)
        if (document.settled.length) document.settled = document.settled.filter((one) => one.payment !== payment);
      payment.status = CANCELLED;
      return DONE;
    }),
  ),
  'plug/Payments/delete': onPayment([PENDING, CANCELLED], remove),
  'plug/Invoices/quickpay': onClient(
    'id',
    billing((client, context, desk) => {
      const { invno = '', mode = '', notes = '', ret_is = '', ret_vat = '' } = context.params;
      const given = { invoices: invno, method: mode, descript: notes, hold_is: ret_is, hold_vat: ret_vat };
      const payment = create(client, { ...context, params: { ...context.params, ...given } }, desk);
      if (typeof payment === 'string') return refused(payment);
      const applied = apply(payment, context, desk);
      if (applied === DONE) return { success: true, msg: balanceOf(deskOf(context), client) };
      remove(payment, context);
      return applied;
    }),
  ),
};
