/*
 * Presses one step on an invoice (validate, rollback or remove) while a colleague changes the same
 * invoice, then compares amounts. `agreed` gathers what the user has accepted, and `sent` what the
 * invoice came to at the colleague's turns marked `isAfter`.
 */
import { useDemoServer } from '@/core/testing';

import { dueOf } from '../../../demo_server/answers/invoicing/money';
import { getInvoiceDetail } from '../api/invoices';
import { CUSTOMER, lineOf, openOffice } from '../testing';
import { documentSteps } from './document_steps';

const office = openOffice(useDemoServer());
/** True of an invoice that a colleague has moved on and back. */
const REFUSED = /already validated|not validated|cannot be deleted/;

test('an invoice is moved on with the amount that was agreed to, and has been where that is told', async () => {
  await office.histories(async () => {
    const { by } = office;
    const { documents } = office.books();
    const step = by.any(['validate', 'rollback', 'remove'] as const);
    const document = office.invoice({ valid: step === 'rollback' });
    const { header } = (await office.calmly(() => getInvoiceDetail(document.id, CUSTOMER)))!;
    const agreed = new Set([dueOf(document)]);
    const sent: number[] = [];
    office.colleague = (isAfter) => {
      if (isAfter && documents.length) sent.push(dueOf(document));
      if (by.random() < 0.3) document.lines = [lineOf(office.next() * 100)];
      if (by.random() < 0.05) document.valid = !document.valid;
      if (by.random() < 0.05) documents.length = 0;
    };
    // One turn before the first press, so the header read above may already be out of date when
    // the step begins.
    office.colleague(false);
    const { work } = documentSteps((key) => key ?? '', header)[step];
    for (let press = 0, told = ''; press < 3 && told !== 'done' && told !== 'left'; press++) {
      // Emptied for each press, so the checks below see this press alone. `agreed` is kept: a yes
      // still counts in later presses.
      sent.length = 0;
      told = await office.press(work, {
        answer() {
          if (by.random() < 0.3) return false;
          agreed.add(dueOf(document));
          return true;
        },
        // A failure is also accepted where the invoice no longer has the state that the step
        // starts from: true for rollback, false for the other two.
        orElse: (failure) => REFUSED.test(failure) || !documents.length || document.valid !== (step === 'rollback'),
      });
      // What the server doesn't want to show can be deleted all the same.
      if (step !== 'remove' || !office.isFaulty) expect(sent.filter((due) => !agreed.has(due))).toEqual([]);
      if (told === 'done' && step === 'remove') expect(documents).toEqual([]);
      if (told === 'done' && step !== 'remove') expect(sent).not.toEqual([]);
      if (/exist/.test(told)) expect(documents).toEqual([]);
    }
  });
}, 60_000);
