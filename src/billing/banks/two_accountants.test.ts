/** Two accountants book in one bank's ledger, over a bad line: nothing stands there twice unasked, and what is told holds. */
import { recordMaker, removeRecord } from '@/core/state/record_writes';
import { useDemoServer } from '@/core/testing';

import type { Movement } from '../../../demo_server/answers/banking/movements';
import {
  deleteBankOperation,
  listBankOperations,
  updateBankOperation,
  type BankOperation,
  type EditedOperation,
} from '../api/banks';
import { plainly, TODAY, openOffice } from '../testing';
import { bookOperation, findOperation, newOperations } from './stored_operations';

const office = openOffice(useDemoServer());
const BANK = 51;

const typed = () => ({
  amount: office.next() * 100 + 0.126,
  label: `Chèque d’essai ${office.next()}`,
  description: '',
});
type Typed = ReturnType<typeof typed>;
const contentOf = ({ amount, label, description }: Typed) => plainly(amount.toFixed(2), label, description);

function book(given: Typed): Movement {
  const movement = { ...given, id: 900 + office.next(), from: 0, to: BANK, at: Date.now(), valueDay: '' };
  office.movements().push(movement);
  return movement;
}

const operationOf = ({ amount, label, description }: Typed): EditedOperation => ({
  bankid: BANK,
  trans_date: TODAY,
  value_date: '',
  check_label: label,
  description,
  credit: amount,
  debit: 0,
});

test('an operation isn’t booked twice unasked, and stands there as it was typed last', async () => {
  await office.histories(async () => {
    const { by } = office;
    const movements = office.movements();
    let mine = typed();
    let hasTried = false;
    const his = new Map<Movement, string>();
    office.colleague = () => {
      if (by.random() < 0.5) return;
      // Two equal ones of two people at one moment nobody can tell apart.
      const one = book(hasTried || by.random() < 0.5 ? typed() : mine);
      his.set(one, contentOf(one));
    };
    const today = { bankid: BANK, date1: TODAY, date2: TODAY };
    const listed = by.random() < 0.5 ? await office.calmly(() => listBankOperations(today)) : undefined;
    office.colleague(false);
    const make = recordMaker<BankOperation>(() => newOperations(BANK), listed);
    /** Those beside which he wants another one. */
    const known = new Set<unknown>();
    for (let press = 0, told = ''; press < 5 && told !== 'done' && told !== 'left'; press++) {
      const answer = office.agreeingTo(known);
      told = await office.press(
        (agree) => {
          const create = (operation: EditedOperation) => {
            hasTried = true;
            return bookOperation(operation, (found) => agree({ title: '', of: found.map(({ id }) => id) }));
          };
          return make(operationOf(mine), create, updateBankOperation);
        },
        { answer },
      );
      const unasked = movements.filter(({ id }) => !known.has(id));
      const made = unasked.filter((one) => !his.has(one)).map(contentOf);
      expect(made.length).toBeLessThan(2);
      if (made.length) expect(unasked.filter((one) => his.get(one) === made[0])).toEqual([]);
      if (told === 'done') expect(made).toEqual([contentOf(mine)]);
      for (const [one, content] of his) expect(movements.includes(one) && contentOf(one)).toBe(content);
      if (by.random() < 0.3) mine = typed();
    }
  });
}, 60_000);

test('an operation is gone where that is told', async () => {
  await office.histories(async () => {
    const { by } = office;
    const movements = office.movements();
    const one = book(typed());
    const [row] = await office.calmly(() => listBankOperations({ bankid: BANK, date1: '', date2: '' }));
    office.colleague = () => {
      if (by.random() < 0.2) one.at -= 3 * 86_400_000;
      else if (by.random() < 0.1) movements.length = 0;
    };
    office.colleague(false);
    const remove = () => deleteBankOperation(one.id, BANK);
    for (let press = 0, told = ''; press < 3 && told !== 'done' && told !== 'left'; press++) {
      told = await office.press(() => removeRecord(remove, () => findOperation(BANK, row!)), {
        orElse: () => !movements.length,
      });
      if (told === 'done') expect(movements).toEqual([]);
    }
  });
}, 60_000);
