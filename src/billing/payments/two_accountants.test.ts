/**
 * Two accountants record and handle the payments of one invoice, over a bad line. Whatever happens: it isn't paid twice
 * unasked, nothing that one has done is undone, and what is told holds.
 */
import { useDemoServer } from '@/core/testing';

import { APPLIED, CANCELLED, PENDING, REJECTED, type Payment } from '../../../demo_server/answers/invoicing/books';
import { listPayments, type NewPayment, type PaymentRecord } from '../api/payments';
import { paymentRecorder, recordInvoicePayment } from '../shared/record_payment';
import { CUSTOMER, lineOf, plainly, TODAY, openOffice } from '../testing';
import { paymentStep } from './payment_steps';

const office = openOffice(useDemoServer());

/**
 * What makes two payments equal here. The amount is compared at two decimals, so 300.126 and
 * 300.13 are the same.
 */
const contentOf = ({ amount, descript, method }: Pick<Payment, 'amount' | 'descript' | 'method'>) =>
  plainly(amount.toFixed(2), String(method), descript);

/**
 * The third decimal makes sure that rounding is part of every history: 300.126 has to be found
 * again as 300.13.
 */
const typed = () => ({
  amount: office.next() * 100 + 0.126,
  descript: office.by.random() < 0.5 ? `L’acompte ${office.next()}` : '',
  method: office.by.any([1, 2, 3]),
});

const asNew = (): NewPayment => ({
  ...typed(),
  userid: CUSTOMER,
  date: TODAY,
  invoices: '4101',
  bankid: 0,
  payment_type: 1,
  hold_vat: false,
  hold_is: false,
});

test('an invoice isn’t paid twice unasked, and is paid where that is told', async () => {
  await office.histories(async () => {
    const { by } = office;
    const { payments } = office.books();
    office.invoice({ valid: true, lines: [lineOf(1_000_000)] });
    let payment = asNew();
    let hasTried = false;
    const his = new Set<Payment>();
    /** What he has made of mine. */
    const handled = new Map<Payment, string>();
    // Half the time he does nothing. Otherwise he either handles a pending payment of mine or
    // records one of his own.
    office.colleague = () => {
      if (by.random() < 0.5) return;
      const mine = payments.find((one) => !his.has(one) && one.status === PENDING);
      if (mine && by.random() < 0.4) {
        if (by.random() < 0.5) mine.status = APPLIED;
        else mine.descript = `Vu ${office.next()}`;
        // The text as he left it, so that a later press that overwrites it is noticed.
        handled.set(mine, mine.descript);
        return;
      }
      // Two equal payments of two people at one moment nobody can tell apart.
      const { amount, descript, method } = hasTried || by.random() < 0.5 ? typed() : payment;
      // The record itself is kept, not its content, as only identity tells his payment from an
      // equal one of mine.
      his.add(office.payment({ amount, descript, method, status: by.any([PENDING, APPLIED]) }));
    };
    // Run once by hand, so a history can begin with a payment of his already in the books.
    office.colleague(false);

    // Made once outside the loop: all presses go through the same recorder, as repeated tries do.
    const record = paymentRecorder(CUSTOMER);
    const isForm = by.random() < 0.5;
    /** Those beside which he wants another one. */
    const known = new Set<unknown>();
    // Tries again after a failure, five times at most, until the payment is made or given up.
    for (let press = 0, told = ''; press < 5 && told !== 'done' && told !== 'left'; press++) {
      const answer = office.agreeingTo(known);
      let notApplied: unknown;
      told = await office.press(
        async (agree) => {
          // Hands on the ids of the payments found, the same ids that `known` is checked for
          // below.
          const again = (found: readonly PaymentRecord[]) => agree({ title: '', of: found.map(({ id }) => id) });
          hasTried = true;
          if (isForm) notApplied = await recordInvoicePayment(record, payment, again);
          else await record(payment, again);
        },
        { answer },
      );
      // What stands in the books without my having been asked about it; `made` is the part of it
      // that is mine.
      const unasked = payments.filter(({ id }) => !known.has(id));
      const made = unasked.filter((one) => !his.has(one));
      expect(made.length).toBeLessThan(2);
      // No other unasked payment may have the same content, not even one of his: beside an equal
      // one, mine needs a question first.
      for (const one of made) expect(unasked.filter((other) => contentOf(other) === contentOf(one))).toEqual([one]);
      // Neither his payments nor those of mine that he handled may have gone.
      expect([...his, ...handled.keys()].filter((one) => !payments.includes(one))).toEqual([]);
      for (const [one, descript] of handled) expect(one.descript).toBe(descript);
      if (told === 'done') {
        expect(made).toHaveLength(1);
        // One that he handled may have another text by now, so only an untouched one must still be
        // as typed.
        if (!handled.has(made[0]!)) expect(contentOf(made[0]!)).toBe(contentOf(payment));
        if (isForm && !notApplied) expect(made[0]!.status).toBe(APPLIED);
        // Only a bad line excuses a payment that was recorded but not applied.
        if (!office.isFaulty) expect(notApplied).toBeUndefined();
      }
      // The next press may bring other content than the one that failed.
      if (by.random() < 0.3) payment = { ...payment, ...typed() };
    }
  });
}, 60_000);

test('a payment is moved on as it was agreed to, and has been where that is told', async () => {
  await office.histories(async () => {
    const { by } = office;
    const { payments } = office.books();
    const step = by.any(['apply', 'reject', 'reverse', 'delete'] as const);
    // Reversing starts from an applied payment, the other steps from a pending one.
    const payment = office.payment({ status: step === 'reverse' ? APPLIED : PENDING });
    // The row as the page would show it. It stays as read while the colleague changes the payment
    // in the books.
    const [row] = await office.calmly(() => listPayments({ customerId: CUSTOMER }));
    // Begins with the amount in the row; each question answered with yes adds the amount of that
    // moment.
    const agreed = new Set([payment.amount]);
    const sent: number[] = [];
    // The amount is noted before he changes anything, or `sent` would hold his new amount in place
    // of the one the step met.
    office.colleague = (isAfter) => {
      if (isAfter && payments.length) sent.push(payment.amount);
      if (by.random() < 0.3) payment.amount = office.next() * 100;
      if (by.random() < 0.05) payment.status = by.any([PENDING, APPLIED, REJECTED, CANCELLED]);
      if (by.random() < 0.05) payments.length = 0;
    };
    office.colleague(false);
    const nameOf = ({ amount }: Pick<PaymentRecord, 'amount'>) => String(amount);
    // The translator gives back the key itself, so what is told can be matched as plain text
    // below.
    const { work } = paymentStep((key) => key ?? '', step, row!, { unit: 'XAF', nameOf, onNews: () => {} });
    for (let press = 0, told = ''; press < 3 && told !== 'done' && told !== 'left'; press++) {
      told = await office.press(work, {
        answer() {
          if (by.random() < 0.3) return false;
          agreed.add(payment.amount);
          return true;
        },
        orElse: () => !payments.length || payment.status !== row!.status,
      });
      // The rule of this test: no step meets an amount that the user hasn't agreed to.
      expect(sent.filter((amount) => !agreed.has(amount))).toEqual([]);
      if (told === 'done' && step === 'delete') expect(payments).toEqual([]);
      if (told === 'done' && step !== 'delete') expect(sent).not.toEqual([]);
      // Who is told that the payment doesn't exist must find the books empty.
      if (/exist/.test(told)) expect(payments).toEqual([]);
    }
  });
}, 60_000);
